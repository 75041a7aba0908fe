/*
 * Gives tests HTTP routes under one path to steer and inspect a running service. Most handlers
 * read a JSON body, change the shared service in place and answer with JSON, so a change affects
 * whatever request comes next. A reset puts most of that state back and drops the open sockets.
 * One route goes the other way and feeds a request into the service's own answering function, and
 * errors from the handlers end in one common handler.
 */
import { Hono } from "hono";
import { type Answer, type Env, refuse } from "./http.ts";
import { MetricsQueue } from "./metricsQueue.ts";
import type { MemberRecord } from "./records.ts";
import type { Rule } from "./rules.ts";
import type { Service } from "./service.ts";

/** Settings that tests ask for by name. */
const namedSettings: Record<string, Record<string, unknown>> = {
  "two-step": { hide_password_field: 1 },
  tray: { new_search_active: 1 },
  "session-only": { prefer_session_storage: 1 },
  idle: { auto_logout: 1 },
  offers: {
    prompt_desktopapp: 1,
    app_name_under_icon: "Acme",
    mobile_info: {
      apple_native_link: "combrevantaacme:/",
      itunes_app_link: "https://apps.apple.com/app/acme",
      android_native_link: "combrevantaacme:/",
      android_app_link: "https://play.google.com/store/apps/details?id=acme",
    },
  },
  orvik: { zelp_id: 4242 },
  invite: { invite_tool_active: 1 },
};

/**
 * A text is looked up among the named settings, and an unknown name is refused with 400. An object
 * is taken as it is, and nothing at all becomes an empty object, so a reset without settings
 * leaves no changes behind.
 */
const settingsOf = (asked: unknown): Record<string, unknown> =>
  typeof asked === "string"
    ? (namedSettings[asked] ?? refuse(400, `No settings are named ${asked}`))
    : ((asked as never) ?? {});

/** Operations by which tests control the service. No keys are needed: it listens on this machine only. */
export function testSwitches(service: Service, answer: Answer): Hono<Env> {
  const app = new Hono<Env>().basePath("/__test");
  // These four can be held on to because a reset clears or sets them in place. The organisation,
  // the metrics and the outbox are replaced by a reset and must be read from the service each
  // time.
  const { rules, log, clock, sessions } = service;

  // Accepts an alias, or an id as a number or a text: 12 and "12" find the same member. An alias
  // has to match exactly, including its case.
  const find = (who: unknown): MemberRecord => {
    const isAsked = (member: MemberRecord) => member.alias === who || member.user_id === Number(who);
    return [...service.organisation.members.values()].find(isAsked) ?? refuse(400, `Nobody is called ${who}`);
  };
  // An empty body counts as an empty object, so routes whose values are all optional can be called
  // without one.
  const readJson = async (request: Request) => JSON.parse((await request.text()) || "{}");

  app.post("/reset", async (c) => {
    const { now, settings } = await readJson(c.req.raw);
    service.reset({ now, settings: settingsOf(settings) });
    // A browser that was closed may still count as connected, and its member as online.
    service.sockets.setDown(true);
    // Opens the service again at once, which also ends a down state that an earlier test left. The
    // reset above has already cleared the sessions, so a page that reconnects with its old keys is
    // turned away.
    service.sockets.setDown(false);
    return c.json({});
  });

  app.post("/session", async (c) => {
    const { user } = await readJson(c.req.raw);
    const { shared_key, session_key } = sessions.start(find(user));
    return c.json({ shared_key, session_key });
  });

  app.post("/end-sessions", async (c) => {
    const { user } = await readJson(c.req.raw);
    // Open sockets stay connected, since keys are only checked during the handshake.
    sessions.endAllOf(find(user));
    return c.json({});
  });

  app.post("/clock", async (c) => {
    clock.set(await readJson(c.req.raw));
    return c.json({ now: clock.now() });
  });

  app.post("/settings", async (c) => {
    Object.assign(service.settingsPatch, settingsOf(await readJson(c.req.raw)));
    return c.json({});
  });

  app.post("/rules", async (c) => c.json({ id: rules.add((await readJson(c.req.raw)) as Rule) }));
  app.delete("/rules", (c) => {
    rules.clear();
    return c.json({});
  });
  app.post("/release", async (c) => {
    const { hold } = await readJson(c.req.raw);
    const released = await rules.release(hold);
    // Releasing nothing is an error, so a test with a wrong name, or one that releases too early,
    // fails here and does not go on unnoticed.
    return released > 0 ? c.json({ released }) : refuse(400, `Nothing was held as ${hold}`);
  });

  app.get("/log", (c) => c.json(log.list(c.req.query("path"), Number(c.req.query("since") ?? 0))));
  app.get("/outbox", (c) => c.json(service.outbox));

  app.post("/socket", async (c) => {
    const { to, event, payload, disconnect, down } = await readJson(c.req.raw);
    // The parts are optional and run in this order, so one call can send an event and then cut the
    // connection. The value false for "down" has a meaning of its own, hence the comparison with
    // undefined.
    if (event) service.sockets.send(to === "all" ? "all" : find(to), event, payload);
    if (disconnect !== undefined) service.sockets.disconnect(find(disconnect));
    if (down !== undefined) service.sockets.setDown(down);
    return c.json({});
  });

  app.post("/publish", async (c) => {
    const { field, args = {}, value } = await readJson(c.req.raw);
    service.subscriptions.publish(field, args, value);
    return c.json({});
  });

  app.post("/echo", async (c) => {
    // Without an order the setting becomes undefined again, and the quicker of the two comes
    // first.
    service.echo = (await readJson(c.req.raw)).order;
    return c.json({});
  });

  app.post("/holes", async (c) => {
    service.holes = (await readJson(c.req.raw)).seed;
    return c.json({});
  });

  /** Sets how often the engagement figures are still being compiled when the client asks. */
  app.post("/pending", async (c) => {
    service.metrics = new MetricsQueue((await readJson(c.req.raw)).answers);
    return c.json({});
  });

  /** Sends a request as another member, with all its effects. */
  app.post("/as", async (c) => {
    const { user, method = "GET", path, body } = await readJson(c.req.raw);
    const session = sessions.start(find(user));
    // The path is resolved against the address of this request, so "/x" stays on the same host. A
    // body needs a method other than GET, because a GET request with a body cannot be constructed.
    const response = await answer(
      new Request(new URL(path, c.req.url), {
        method,
        headers: { yv: "4", "x-zelto-shared-key": session.shared_key, "x-zelto-session-key": session.session_key },
        body: body === undefined ? undefined : JSON.stringify(body),
      }),
    );
    // Ends only the session made for this request; other sessions of the member go on.
    sessions.end(session);
    return c.json({ status: response.status, answer: await response.json() });
  });

  /** Changes a record without telling any client. */
  app.post("/data", async (c) => {
    const { kind, id, patch } = await readJson(c.req.raw);
    // The kind is the name of a map in the organisation, such as "posts". Its keys are compared
    // strictly, so a numeric id must be sent as a number: 5 finds a post, "5" does not.
    const records = (service.organisation as unknown as Record<string, unknown>)[kind];
    const record = records instanceof Map ? records.get(id) : undefined;
    if (!record) refuse(400, `No ${kind} ${id}`);
    // Replaces whole properties: a patch with "values" drops the stored values that it does not
    // repeat.
    Object.assign(record, patch);
    return c.json({});
  });

  app.post("/cookies", async (c) => {
    for (const [name, value] of Object.entries(await readJson(c.req.raw))) {
      // Each cookie needs a header of its own; without appending, the last would replace the
      // others. Encoding keeps session keys intact: "ab+%s=" is sent as "ab%2B%25s%3D".
      c.header("Set-Cookie", `${name}=${encodeURIComponent(String(value))}; path=/`, { append: true });
    }
    return c.json({});
  });

  // Errors that bring their own response, as Hono's HTTPException does, are answered with it.
  // Others, such as a body that is not valid JSON, give status 500 with their message.
  app.onError((error) =>
    "getResponse" in error
      ? (error.getResponse as () => Response)()
      : Response.json({ error: error.message }, { status: 500 }),
  );
  return app;
}
