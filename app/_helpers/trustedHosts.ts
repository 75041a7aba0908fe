import { storedMainDomain } from "app/_helpers/y/session";
import { settings } from "app/settings";

export function hostOf(address: string | undefined | null | false): string | undefined {
  if (!address) return undefined;
  try {
    return new URL(/^[a-z]+:\/\//i.test(address) ? address : `https://${address}`).host;
  } catch {
    return undefined;
  }
}

/**
 * Whether an address is on a host that may see the member's session keys. All others get the same request without them.
 */
export function mayCarryKeys(address: string): boolean {
  if (!/^[a-z]+:/i.test(address)) return true;
  const app = window.ZELTO?.appSettings;
  const trusted = [
    storedMainDomain(),
    app?.domain_name,
    app?.graphql_server,
    app?.realtime_server,
    ...(app?.trusted_plugin_servers ?? []),
    settings.pluginService,
  ];
  const host = hostOf(address);
  return host !== undefined && trusted.some((each) => hostOf(each) === host);
}

export function withoutKeys(headers: Record<string, string>): Record<string, string> {
  const { "x-zelto-shared-key": _shared, "x-zelto-session-key": _session, ...others } = headers;
  return others;
}
