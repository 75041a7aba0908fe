/*
 * Serves one fixed page that plays the part of a plug-in inside the app. Its script reads the
 * title, the week and the plug-in from the address, makes a button for each entry of a table of
 * requests, and posts the chosen entry as a message to the window that holds or opened the page.
 * The plug-in's id is added to each message last. Traffic the other way is limited to one kind of
 * answer, the device information, which is shown as JSON below the buttons.
 */
import { routes } from "../http.ts";

/** A page with a button for each request that a framed page can make to the app. */
const page = `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8">
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <title>Plug-in</title>
    <style>
      body { max-width: 720px; margin: 0 auto; padding: 32px 24px; color: #26292d; font: 16px/1.5 system-ui, sans-serif; }
      h1 { margin: 0 0 4px; font-size: 24px; }
      h2 { margin: 32px 0 12px; font-size: 16px; }
      p { margin: 0; color: #5d646b; }
      #requests { display: grid; grid-template-columns: repeat(auto-fill, minmax(200px, 1fr)); gap: 8px; }
      button { min-height: 40px; padding: 8px 12px; border: 1px solid #dfe2e6; border-radius: 6px; background: #fff; color: inherit; font: inherit; font-size: 14px; text-align: left; cursor: pointer; }
      button:hover { background: #f5f6f8; }
      output { display: block; min-height: 24px; margin-top: 16px; overflow-wrap: anywhere; font-size: 14px; }
    </style>
  </head>
  <body>
    <h1></h1>
    <p></p>
    <h2>What this page can ask of the app</h2>
    <div id="requests"></div>
    <output></output>
    <script>
      const query = new URLSearchParams(location.search);
      const title = query.get("title") ?? "Plug-in";
      const week = query.get("week");
      const app = parent === window ? opener : parent;
      const file = (text) => ({ action: "openSystemFile", arraybuffer: new TextEncoder().encode(text).buffer });
      const requests = {
        "Make this page 400 pixels high": { action: "heightChange", id: "wideScreenIFrame", height: 400 },
        "Remember the second tab": { action: "changeHash", value: "tab2" },
        "Go to the sales room": { action: "changeUrl", url: "/loops/12/posts" },
        "Which device is this?": { action: "getDeviceInfo" },
        "Open the terms outside": { action: "openInAppBrowser", href: "/utils/terms.html" },
        "Open them, signed in": { action: "openInAppBrowser", href: "/utils/terms.html?page=2", addAuthParams: true },
        "Write to Ann": {
          action: "privateMessages.loadInMember",
          sendingTo: [{ user_id: 12, display_user_name: "Ann Lee", alias: "ann", user_avatar_src: "pics/members/12.png" }],
          title: "My hours",
          body: "Could you look at my hours?",
        },
        "Make a room": { action: "openRoomEditor", value: "Project" },
        "Show a post": { action: "openModalPost", value: 345 },
        "This lesson is done": { action: "triggerTrainingComplete" },
        "Open a text": { ...file("38 hours"), type: "text/plain", file_name: "hours.txt" },
        "Open a page": { ...file("<h1>38 hours</h1>"), type: "text/html", file_name: "hours.html" },
        "Put a title above": {
          action: "headerUpdate",
          show: [{ selector: "#altSubHeader", html: "<b>" + title + "</b> of this week" }],
          hide: [{ selector: "#headerIcon" }],
        },
      };
      document.title = document.querySelector("h1").textContent = title;
      document.querySelector("p").textContent = week ? "Week " + week : "There is nothing to do this week.";
      for (const [label, message] of Object.entries(requests)) {
        const button = document.createElement("button");
        button.type = "button";
        button.textContent = label;
        button.onclick = () => app?.postMessage({ ...message, plugin: query.get("plugin") }, "*");
        document.getElementById("requests").append(button);
      }
      onmessage = ({ data }) => {
        if (data.return === "deviceInfo") document.querySelector("output").textContent = JSON.stringify(data.value);
      };
    </script>
  </body>
</html>`;

/** The page of the demo organisation's plug-ins. */
export const pluginPage = routes((app) => {
  // The text goes out unchanged, whatever the query, because the browser's script reads the query
  // itself. The page is a template literal: a backtick or a dollar sign with a brace in its script
  // would be taken as TypeScript, which is why the script joins texts with plus signs. A page
  // opened on its own, with neither a parent nor an opener, still shows its buttons, but a click
  // then sends nothing. Supporting a further request takes just a new entry in the table, with the
  // button's label as its key.
  app.get("/plugin-page.html", (c) => c.html(page));
});
