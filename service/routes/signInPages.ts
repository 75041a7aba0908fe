import { html } from "hono/html";
import { accountOf } from "../accounts.ts";
import { type Request, routes } from "../http.ts";
import { startSession } from "./session.ts";

const page = (title: string, content: unknown) => html`<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8">
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <title>${title}</title>
    <style>
      body { max-width: 320px; margin: 15vh auto; padding: 0 16px; color: #26292d; font: 16px/1.5 system-ui, sans-serif; }
      form { display: grid; gap: 12px; }
      input, button { box-sizing: border-box; width: 100%; min-height: 44px; padding: 0 12px; border: 1px solid #c9ced4; border-radius: 5px; font: inherit; }
      button { border: 0; background: #26292d; color: #fff; font-weight: 600; }
    </style>
  </head>
  <body>
    <h1>${title}</h1>
    ${content}
  </body>
</html>`;

/** Only pages of the client itself get their members back. */
function ownPage(c: Request, address: string): string {
  const page = URL.canParse(address) ? new URL(address) : undefined;
  return page?.host === new URL(c.req.url).host ? page.href : "/";
}

/**
 * Sends the keys to the client: to a phone app by a link, to the desktop app in its own address, to a page as cookies.
 */
function handBack(c: Request, back: string, from: string, keys: { session_key: string; shared_key: string }) {
  const query = new URLSearchParams({ ...keys, zelMainUrl: new URL(c.req.url).host }).toString().replaceAll("+", "%20");
  if (back === "reloaddesktop") return c.redirect(`/?${query}`);
  if (/^[a-z]\w*$/i.test(back)) return c.redirect(`${back}://?${query}`);
  for (const [name, value] of Object.entries(keys)) {
    c.header("Set-Cookie", `${name}=${encodeURIComponent(value)}; path=/`, { append: true });
  }
  return c.redirect(ownPage(c, from));
}

/** Plays the part of an organisation's identity provider. It asks for the password if the client has sent none. */
function signIn(c: Request, fields: Record<string, unknown>) {
  const { username = "", password = "", tmpnativebackloadurl = "", from = c.req.header("referer") ?? "" } = fields;
  const member = accountOf(c.get("service").organisation, username);
  if (member?.status === "active" && member.password === password) {
    return handBack(c, String(tmpnativebackloadurl), String(from), startSession(c, member));
  }
  return c.html(
    page(
      "Identity provider",
      html`<form method="post" action="/login">
      <input name="username" value="${String(username)}" aria-label="User name" required>
      <input name="password" type="password" aria-label="Password" placeholder="Password" required autofocus>
      <input name="tmpnativebackloadurl" type="hidden" value="${String(tmpnativebackloadurl)}">
      <input name="from" type="hidden" value="${String(from)}">
      <button>Sign in</button>
    </form>`,
    ),
  );
}

/** Pages for signing in that are not part of the client. */
export const signInPages = routes((app) => {
  app.get("/login.html", (c) => signIn(c, c.req.query()));
  app.post("/login", (c) => signIn(c, c.get("body")));
  app.get("/utils/terms.html", (c) =>
    c.html(page("Terms", html`<p>This is a demo service. Whoever joins agrees to enjoy it.</p>`)),
  );
});
