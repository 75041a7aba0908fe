/** An app in which an e-mail address is registered. */
export interface AppSite {
  app_name: string;
  /** Host without scheme. */
  domain_name: string;
}

/** The server that checks a password: the app itself, or the organisation's own identity provider. */
export interface AuthServer {
  type?: string;
  /** If there is a `webViewCapable`, with any value, the provider's page works in a window inside the phone app. */
  settings?: Record<string, unknown>;
}

export interface SessionKeys {
  session_key: string;
  shared_key: string;
}

/**
 * The keys after a switch to another member or back. The first switch also sends the original keys, for the way back.
 */
export interface SwitchedSession extends SessionKeys {
  original_shared_key?: string;
  original_session_key?: string;
  original_user_id?: number | string;
}

/** The answer to a sign-in. A refusal has the same status as a success, with the service's words in `params`. */
export interface SignInAnswer {
  auth_info?: Partial<SessionKeys> & { redirect_url?: string };
  auth_servers?: AuthServer[];
  params?: { error_msg?: string };
}

/** How a person who was found by employee id or e-mail address can sign in. */
export type AccountState = "unclaimedUser" | "ssoUser" | "localUser" | "userNotFound";
