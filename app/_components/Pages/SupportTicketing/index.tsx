import { settings } from "app/settings";

/** Where a member turns when the app itself gives trouble. */
export default function SupportTicketing() {
  return (
    <>
      <p>Have a question, issue, or request about {ZELTO.appSettings?.app_name}?</p>
      <p>
        Write to <a href={`mailto:${settings.supportEmail}`}>{settings.supportEmail}</a>
      </p>
    </>
  );
}
