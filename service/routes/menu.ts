import { memberOf, routes } from "../http.ts";
import { presentMenu } from "../present/menu.ts";

export const menu = routes((app) => {
  app.get("/menu", (c) => c.json({ menu: presentMenu(c.get("service").organisation, memberOf(c)) }));
});
