import type { LoopListFolders } from "../../app/types/collection.ts";
import type { MenuUpdate } from "../../app/types/menu.ts";
import { plugins } from "../data/plugins.ts";
import { allow, memberOf, refuse, routes } from "../http.ts";
import { applyMenuUpdates } from "../menuEdits.ts";
import { foldersOf } from "../organisation.ts";
import { presentMenu } from "../present/menu.ts";
import { hasLevel, maySee } from "../rights.ts";

/** The left menu, and the parts that the member arranges. */
export const menu = routes((app) => {
  app.get("/menu", (c) => c.json({ menu: presentMenu(c.get("service").organisation, memberOf(c)) }));

  /** Saves an administrator's changes of everybody's menu. */
  app.put("/menu", (c) => {
    allow(hasLevel(memberOf(c), "app"));
    const { organisation, sockets } = c.get("service");
    const { updates = {} } = c.get("body") as { updates?: Record<string, MenuUpdate> };
    organisation.menu =
      applyMenuUpdates(organisation.menu, Object.values(updates)) ?? refuse(400, "This is no menu any more.");
    setTimeout(() => sockets.send("all", "menuInfoUpdated"));
    return c.json({});
  });

  /** Saves the order of the older menu, for everybody or for the member alone. */
  app.put("/side_menu/:any/member_settings", (c) => {
    const member = memberOf(c);
    const { organisation } = c.get("service");
    const { global_settings, settings } = c.get("body") as { global_settings?: string; settings?: string };
    if (global_settings === undefined) member.menu_settings = settings;
    else {
      allow(hasLevel(member, "super"));
      organisation.olderMenu = JSON.parse(global_settings);
    }
    return c.json({});
  });

  /** The rooms in a collection of the menu, without those that the member may not see. */
  app.get("/looplist/:any/folders", (c) => {
    const { organisation } = c.get("service");
    const member = memberOf(c);
    const rooms = (c.req.query("loop_ids") ?? "")
      .split(",")
      .map((id) => organisation.rooms.get(Number(id)))
      .filter((room) => room !== undefined)
      .filter((room) => maySee(organisation, member, room));
    const answer: LoopListFolders = {
      rooms: rooms.map(({ loop_id, name, loop_icon }) => ({ loop_id, name, loop_icon })),
      folders: Object.fromEntries(
        rooms.map((room) => [
          room.loop_id,
          foldersOf(organisation, room).map(({ folder_id, name }) => ({ folder_id, name })),
        ]),
      ),
    };
    return c.json(answer);
  });

  app.get("/plugins", (c) => {
    memberOf(c);
    return c.json({ plugins });
  });

  /** Counts that a plug-in was opened. */
  app.put("/pluginlink/:plugin/track", (c) => {
    memberOf(c);
    return c.json({});
  });

  /** Stores that a plug-in's tour was seen. */
  app.put("/save_data/0/plugins/:plugin", (c) => {
    memberOf(c);
    return c.json({});
  });

  /** Sets or removes the star of an entry. */
  app.put("/favorites/:any/menu", (c) => {
    const { menu } = memberOf(c);
    const { linkKey } = c.get("body");
    allow(typeof linkKey === "string");
    menu.favorites = menu.favorites.includes(linkKey)
      ? menu.favorites.filter((key) => key !== linkKey)
      : [...menu.favorites, linkKey];
    return c.json({});
  });

  app.put("/category/:any/menu", (c) => {
    const { categoryKey, update } = c.get("body") as { categoryKey: string; update?: { expand?: unknown } };
    allow(Object.hasOwn(c.get("service").organisation.menu.categories_info, categoryKey));
    memberOf(c).menu.expand[categoryKey] = update?.expand ? 1 : 0;
    return c.json({});
  });
});
