import { openModaliFrame } from "app/_actions/modalActions";
import { openAddress } from "app/_helpers/addresses";
import { requestOrThrow } from "app/_helpers/request";
import { decodeURIComponentSafe } from "app/_helpers/y/format";
import { DESKTOP, flags } from "app/_helpers/y/platform";
import { getCookie, getSharedKey } from "app/_helpers/y/session";
import { settings } from "app/settings";
import { escapeRegExp } from "es-toolkit";
import jQuery from "jquery";
import type { CSSProperties } from "react";
import { defaults, pick, uniqueId } from "underscore";

/** The settings that plug-in code gives for its link. Missing ones are added to the same record. */
interface Options {
  /** The ids of links that the service makes are "pl" and a number. */
  id: string;
  title: string;
  /** The plug-in's page. */
  url: string;
  /** An address that opens in place of the app. */
  href?: string;
  iconUrl?: string;
  iconFa?: string;
  /** Key of the menu's entry under which the link should be. */
  parent?: string;
  style: string;
  onClick: (rest: string) => void;
  /** The actions that the plug-in's page may ask for, beyond those that are open to every page. */
  bridgeAllowed: string[];
  route: string;
  /** The address that members see. */
  routeAlias: string;
  /** Key of the menu's entry. */
  uid: string;
  /** 1: the page is told the member's key. */
  sendSession: 0 | 1;
  /** 1: the page gets the parameters of the address that is shown. */
  deepLink: 0 | 1;
  screenType: string;
  /** "system": away from desktops the page opens in the system's browser. */
  mobileType: string;
  /** The position of the dialog in which a phone shows the page. */
  mobilePosition?: CSSProperties["position"];
}

const iconStyle = (address?: string) =>
  address ? `background-image: url(${address});background-position:0;background-size:25px;` : "";

/** The address that members see if the plug-in names none. The title may have any character, so some are encoded. */
const addressOf = (id: string, title: string) =>
  `${id}/${title.replace(/[\s\\]/g, "-").replace(/[%?#]/g, encodeURIComponent)}`;

/** The parameters behind "#" and "?" of the address that is shown. In the shells both parts are behind "#". */
function shownParameters(): [name: string, value: string][] {
  const { hash, search } = location;
  const pieces = [hash, search].flatMap((part) =>
    part
      .slice(part.indexOf("?") + 1)
      .replace(/[?#]/g, "")
      .split("&"),
  );
  return pieces.flatMap((piece) => {
    const [name, value] = piece.split("=");
    return name && value ? [[decodeURIComponentSafe(name), decodeURIComponentSafe(value)]] : [];
  });
}

/**
 * The address of the plug-in's page. Added parameters replace those of the same name. They are encoded, because keys
 * hold characters with a meaning in addresses.
 */
function pageAddress({ url, deepLink, sendSession }: Options): string {
  const parameters = deepLink ? shownParameters() : [];
  if (sendSession) parameters.push(["shared_key", String(getCookie("shared_key"))]);
  if (parameters.length === 0 || !URL.canParse(url, location.href)) return url;
  const page = new URL(url, location.href);
  for (const [name, value] of parameters) page.searchParams.set(name, value);
  return page.href;
}

function openPage(options: Options): void {
  const address = pageAddress(options);
  const isForSystem = options.mobileType === "system" && flags.device !== DESKTOP;
  switch (isForSystem ? "system" : options.screenType) {
    case "system":
      openAddress(address, "_system");
      break;
    case "replace":
      openAddress(options.url, "_self");
      break;
    case "external":
      openAddress(address);
      break;
    case "modal":
      ZELTO.store.dispatch(openModaliFrame(address, options));
      break;
    case "wide":
      ZELTO.appRouter.setTitle(options.title);
      ZELTO.wideScreenView.openView(address);
      break;
    case "full":
      ZELTO.fullScreenView.openView(address);
      break;
  }
}

function open(options: Options, rest: string): void {
  const { id, url, href, screenType, onClick } = options;
  // The count of clicks is not important enough to wait for it or to report its failure.
  requestOrThrow(`/pluginlink/${id.replace("pl", "")}/track.json`, { method: "PUT" }).catch(() => {});
  ZELTO.tweens.navSelectMoveTo(jQuery(document.getElementById(id) ?? []));
  if (flags.device === DESKTOP || screenType === "wide") {
    ZELTO.tweens.navCollapse();
    ZELTO.tweens.onList();
  }
  // When the app is opened by this address, it needs the home page behind the plug-in's dialog or window.
  if (ZELTO.appRouter.initial && screenType !== "wide") {
    ZELTO.appRouter.moveToLoop(0);
    ZELTO.routeTweens.step("homeEnter");
  }
  jQuery("#postListLoading").hide();
  onClick(rest);
  if (href) openAddress(href, "_self");
  if (url) openPage(options);
}

/**
 * A plug-in's place in the app: an entry in the menu, an address, and a page that opens there. Plug-in code makes them
 * while the client starts, and again when the plug-ins have changed.
 */
export class PluginNavLink {
  constructor(options: Partial<Options> = {}) {
    this.doSetup(options);
  }

  doSetup(given: Partial<Options>): void {
    given.id ??= `pplug${uniqueId("plug")}`;
    if (!given.title) return;
    const { id, title, iconUrl } = given;
    const options: Options = defaults(given, {
      url: "",
      style: iconStyle(iconUrl),
      onClick: () => {},
      bridgeAllowed: [],
      route: `/routeLink${id}/0/plugins/0`,
      routeAlias: addressOf(id, title),
      uid: id,
      sendSession: 0,
      deepLink: 0,
      screenType: "wide",
      mobileType: "",
    });
    this.addToMenu(options);
    this.addAddress(options);
    const entry = { bridgeAllowed: options.bridgeAllowed, load: (rest: string) => open(options, rest) };
    ZELTO.plugins = { ...ZELTO.plugins, [`routeLink${id}`]: entry };
  }

  private addToMenu(options: Options): void {
    const { id, uid, title, iconUrl, routeAlias } = options;
    const { defaultItems, myPlugins } = ZELTO.appView.navView;
    const shown = pick(options, "title", "uid", "style", "id", "parent", "iconFa");
    const entry = { ...shown, type: "plugin", href: routeAlias } as const;
    defaultItems.push(entry);
    myPlugins.push(uid);
    ZELTO.navPlugins[uid] = { ...entry, icon: iconUrl, name: title, key: id };
  }

  private addAddress({ id, title, route, routeAlias, deepLink }: Options): void {
    if (!routeAlias) return;
    const { appRouter } = ZELTO;
    if (routeAlias === addressOf(id, title)) {
      // A title is no pattern: "Hours (new)" means its parentheses.
      appRouter.registerAlias(new RegExp(`^${escapeRegExp(routeAlias)}${deepLink ? "(\\?.*)?" : ""}$`), route);
      return;
    }
    appRouter.registerAlias(routeAlias, route);
    if (deepLink) appRouter.registerAlias(`${routeAlias}(?*querystring)`, route);
  }

  /** Opens the plug-in that is called "zelSDK". */
  navigate(): void {
    ZELTO.appRouter.navigate("/zelSDK/0/plugins/0", { trigger: true });
  }

  /** Shows the maker's documentation for people who write plug-ins. */
  load(): void {
    const page = `${settings.pluginService}/plugincore/index.php/plugins/zelto_sdk/documentation`;
    ZELTO.wideScreenView.openView(`${page}${location.hash.slice(1)}?${getSharedKey()}`);
  }
}

declare global {
  interface Zelto {
    PluginNavLink: typeof PluginNavLink;
  }
}
