import { html } from "hono/html";
import { routes } from "../http.ts";

/** Pages that the service draws itself, for visitors without the client. */
export const pages = routes((app) => {
  /**
   * The page that the client opens while the service is overloaded. It sends the member back and counts the attempts.
   */
  app.get("/error", (c) => {
    const next = `/su?retry=${(Number.parseInt(c.req.query("retry") ?? "", 10) || 0) + 1}`;
    return c.html(html`<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8">
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <meta http-equiv="refresh" content="10; url=${next}">
    <title>One moment, please</title>
    <style>
      body { display: grid; min-height: 100vh; margin: 0; place-content: center; color: #26292d; text-align: center; text-wrap: balance; font: 16px/1.5 system-ui, sans-serif; }
      h1 { margin: 0 0 8px; font-size: 24px; }
      a { color: #1a6fa3; }
    </style>
  </head>
  <body>
    <h1>One moment, please</h1>
    <p>The service is busy. We will try again in a few seconds.<br><a href="${next}">Try now</a></p>
  </body>
</html>`);
  });

  app.get("/utils/mini-apps.html", (c) =>
    c.html(html`<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8">
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <title>Mini apps</title>
    <style>body { max-width: 40em; margin: 24px; color: #26292d; font: 16px/1.5 system-ui, sans-serif; }</style>
  </head>
  <body>
    <h1>Mini apps</h1>
    <p>A mini app is an application of your own that runs in your organisation's cloud account.</p>
  </body>
</html>`),
  );
});
