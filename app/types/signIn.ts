/** An app that an e-mail address belongs to. */
export interface AppSite {
  app_name: string;
  /** Host without scheme. */
  domain_name: string;
}

/** Who checks a password: the app itself, or the organisation's own identity provider. */
export interface AuthServer {
  type?: string;
  /** `webViewCapable`, whatever its value: the provider's page works in a window inside the phone app. */
  settings?: Record<string, unknown>;
}

export interface SessionKeys {
  session_key: string;
  shared_key: string;
}

/** Of the member acted as, or the own one again. The first switch tells how to return. */
export interface SwitchedSession extends SessionKeys {
  original_shared_key?: string;
  original_session_key?: string;
  original_user_id?: number | string;
}

/** A refused sign-in is an answer like any other, with the service's words in `params`. */
export interface SignInAnswer {
  auth_info?: Partial<SessionKeys> & { redirect_url?: string };
  auth_servers?: AuthServer[];
  params?: { error_msg?: string };
}

/** How somebody found by his employee id or e-mail address gets in. */
export type AccountState = "unclaimedUser" | "ssoUser" | "localUser" | "userNotFound";
