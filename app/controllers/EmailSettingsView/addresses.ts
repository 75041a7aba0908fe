import { looselyEqual } from "app/_helpers/looselyEqual";
import type { EmailAddress, EmailSettings } from "app/types/people";

type Settings = Partial<EmailSettings>;

export const isShown = ({ show_on_profile = [] }: Settings, { email_id }: EmailAddress): boolean =>
  show_on_profile.some((id) => looselyEqual(id, email_id));

/** The addresses that are shown on the member's page, in the order of the settings. */
export const shownAddresses = (settings: Settings): string[] =>
  (settings.addresses ?? []).filter((address) => isShown(settings, address)).map(({ email }) => email);

export const withPrimary = (settings: Settings, email_primary: string): Settings => ({ ...settings, email_primary });

/** The settings after an address was shown on the member's page, or hidden if it was shown before. */
export function withShown(settings: Settings, email: string): Settings {
  const { addresses = [], show_on_profile = [] } = settings;
  const address = addresses.find((each) => each.email === email);
  if (!address) return settings;
  const { email_id } = address;
  const others = show_on_profile.filter((id) => !looselyEqual(id, email_id));
  return { ...settings, show_on_profile: isShown(settings, address) ? others : [...others, email_id] };
}
