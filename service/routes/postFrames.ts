import { html, raw } from "hono/html";
import { routes } from "../http.ts";

/**
 * The script of a frame that shows pasted code in a post. The page around the frame sends the code, gets the frame's
 * size, and opens the links in it.
 */
const script = `
  const id = location.pathname.split("/").pop();
  const tell = (message) => parent.postMessage({ id, ...message }, "*");
  const tellSize = () => {
    const { scrollWidth: width } = document.documentElement;
    tell({ action: "size", width, height: document.body.offsetHeight });
  };
  addEventListener("message", ({ source, data }) => {
    if (source !== parent || data?.id !== id) return;
    const code = document.createRange().createContextualFragment(data.content.replace("<htmlcode>", ""));
    document.body.replaceChildren(code);
    new ResizeObserver(tellSize).observe(document.body);
  });
  addEventListener("click", (event) => {
    const link = event.target.closest("a[href]");
    if (!link) return;
    event.preventDefault();
    tell({ action: "openLink", href: link.href, target: "_system" });
  });
  tell({ action: "ready" });
`;

export const postFrames = routes((app) => {
  app.get("/:app/views/iframe/:frame", (c) =>
    c.html(html`<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8">
    <title>Post</title>
    <style>
      body { display: flow-root; margin: 0; color: #26292d; font: 16px/1.6 system-ui, sans-serif; }
    </style>
  </head>
  <body>
    <script>${raw(script)}</script>
  </body>
</html>`),
  );
});
