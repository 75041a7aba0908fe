import { memberOf, routes } from "../http.ts";

/** The phones that get a member's push messages. */
export const devices = routes((app) => {
  app.post("/user_devices", (c) => {
    const member = memberOf(c);
    const { uuid, device_token, ...about } = c.get("body");
    c.get("service").organisation.devices.set(String(uuid), {
      uuid: String(uuid),
      device_token: String(device_token),
      user_id: member.user_id,
      about,
    });
    return c.json({});
  });

  /** Needs no keys, because the session may have ended a moment ago: the id of the device is enough. */
  app.delete("/unregister/1/user_devices/1", (c) => {
    c.get("service").organisation.devices.delete(String(c.get("body").uuid));
    return c.json({});
  });
});
