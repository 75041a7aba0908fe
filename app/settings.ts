/**
 * Values that belong to the maker and not to an organisation. Each can be set when the client is built
 * (`VITE_…` in the environment or in a file `.env.local`); without it the client uses the origin it came from,
 * which is what the local service expects.
 */
const built = import.meta.env;

export const settings = {
  /** Finds an organisation's app, signs up new ones, frames the maker's plug-ins. */
  pluginService: built.VITE_PLUGIN_SERVICE ?? location.origin,
  /** Public pictures: placeholders, the welcome logos. */
  contentHost: built.VITE_CONTENT_HOST ?? location.origin,
  /** Tells the service that a sign-in comes from the app. */
  nativeMarker: built.VITE_NATIVE_MARKER ?? "local-app-marker-1",
  /** Names the client when it asks who checks a password, or for a new one. */
  apiKey: built.VITE_API_KEY ?? "localkey1",
  /** The terms that a new member agrees to. */
  termsPage: built.VITE_TERMS_PAGE ?? `${location.origin}/utils/terms.html`,
  /** The page that explains how to build mini apps. */
  miniAppDocs: built.VITE_MINI_APP_DOCS ?? `${location.origin}/utils/mini-apps.html`,
  /** Apps of the Orvik edition: their members sign in with an employee id. */
  orvikAppIds: String(built.VITE_ORVIK_APP_IDS ?? "4242,4243")
    .split(",")
    .map(Number),
  /** The app that shows its members a picture when they have answered an event. */
  answerPicturesApp: Number(built.VITE_ANSWER_PICTURES_APP ?? 4243),
  /** Apps whose older menu leads to the catalogue of all trainings. */
  trainingCatalogueApps: String(built.VITE_TRAINING_CATALOGUE_APPS ?? "4242,4243")
    .split(",")
    .map(Number),
  /** The app in which every member finds the pencil of the older menu. */
  openMenuEditorApp: Number(built.VITE_OPEN_MENU_EDITOR_APP ?? 4243),
  supportEmail: built.VITE_SUPPORT_EMAIL ?? "support@brevanta.example",
  supportPhone: built.VITE_SUPPORT_PHONE ?? "+1 555 0100",
  developmentHost: built.VITE_DEVELOPMENT_HOST ?? "dev.brevanta.example",
  cookieDomain: built.VITE_COOKIE_DOMAIN ?? ".brevanta.example",

  /** Phone apps whose address does not follow from their bundle identifier. */
  fixedAppAddresses: {
    [built.VITE_CUSTOMER_BUNDLE ?? "com.customer.app"]: built.VITE_CUSTOMER_ADDRESS ?? "https://app.customer.example",
    "com.zelto.zel2": built.VITE_DEVELOPMENT_ADDRESS ?? "https://dev.brevanta.example",
  } as Record<string, string>,

  /** The account from which phones with Android get their push messages. */
  pushSenderId: built.VITE_PUSH_SENDER_ID ?? "",

  /** The page that loads the application in the shells. */
  shellStartPage: built.VITE_SHELL_START_PAGE ?? "index.html",

  windowsProductId: built.VITE_WINDOWS_PRODUCT_ID ?? "",
  macAppId: built.VITE_MAC_APP_ID ?? "",
  macStoreHost: built.VITE_MAC_STORE_HOST ?? "apps.apple.com",
};
