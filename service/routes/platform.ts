/*
 * Keeps an organisation's cloud accounts and mini apps in memory and imitates the slow work of a
 * cloud. Requests pass through a chain of checks, from the member's rights to the account in the
 * path and then to the app within that account, before a record is read or changed. Starting or
 * stopping an app merely notes the wanted state and the time; the progress that the client sees is
 * worked out from the clock at each look. Records hold group ids, which are turned into full
 * groups when an app is sent.
 */
import type { MiniApp, MiniAppDetails, MiniAppRooms, MiniAppTaskSummary } from "../../app/types/platform.ts";
import { databaseFor } from "../data/miniApps.ts";
import { chat, type RoomPlan, room } from "../data/roomBuilder.ts";
import { allow, memberOf, numberOf, pageOf, type Request, refuse, routes } from "../http.ts";
import { addToRoom } from "../membership.ts";
import { nextId } from "../organisation.ts";
import { presentGroup } from "../present/people.ts";
import type { MemberRecord, MiniAppRecord } from "../records.ts";
import { hasLevel } from "../rights.ts";
import { keepFile } from "../uploads.ts";

/** Seconds until a container runs, or has stopped. */
const taskTime = 30;

function administrator(c: Request): MemberRecord {
  const member = memberOf(c);
  allow(hasLevel(member, "app"));
  return member;
}

/**
 * The rights are checked before the look-up, so a member without them is refused in the same way
 * whether or not the account exists.
 */
function accountOf(c: Request): number {
  administrator(c);
  const account = numberOf(c, "account");
  allow(c.get("service").organisation.platformAccounts.has(account));
  return account;
}

/**
 * Comparing the account refuses two cases at once: an unknown app, where the left side is
 * undefined, and an app that belongs to another account than the one in the path.
 */
function appOf(c: Request): MiniAppRecord {
  const account = accountOf(c);
  const app = c.get("service").organisation.miniApps.get(numberOf(c, "app"));
  allow(app?.platform_account_id === account);
  return app;
}

/**
 * Ids of groups that no longer exist are dropped: with ids 1 and 99 and no group 99, one group is
 * sent. The metadata is spread into a new object, so the record keeps its own without the groups.
 */
function present(c: Request, { platform_app_id, app_name, type, status, metadata, groups }: MiniAppRecord): MiniApp {
  const all = c.get("service").organisation.groups;
  const permitted = groups.flatMap((id) => all.get(id) ?? []).map(presentGroup);
  return { platform_app_id, app_name, type, status, metadata: { ...metadata, groups: permitted } };
}

/**
 * A tasksSince of 0 means that the app was never started, and there is no summary. Until 30
 * seconds have passed, the running count is the opposite of the wanted one, which works because
 * tasks is 0 or 1. After a start at 1000, the answer at 1010 is 0 running and 1 pending, and at
 * 1030 it is 1 and 0. While stopping, 0 - 1 would be negative, so pending is held at 0.
 */
function tasksOf(c: Request, { tasks, tasksSince, app_name }: MiniAppRecord): MiniAppTaskSummary | undefined {
  if (!tasksSince) return undefined;
  const isSettled = c.get("service").clock.now() >= tasksSince + taskTime;
  const runningCount = isSettled ? tasks : 1 - tasks;
  const lastEvent = isSettled
    ? `(service ${app_name}) has reached a steady state.`
    : `(service ${app_name}) has ${tasks ? "started" : "begun to stop"} 1 task.`;
  return { desiredCount: tasks, pendingCount: Math.max(0, tasks - runningCount), runningCount, lastEvent };
}

/** Makes the rooms that were ordered with the app. The member who creates the app administers them. */
function openRooms(c: Request, name: string, sent: Record<string, unknown>): MiniAppRooms {
  const service = c.get("service");
  const { rooms, folders } = service.organisation;
  const { user_id } = memberOf(c);
  const outline = { members: [], admins: [user_id] };
  // Pairs each kind of room with the form field that orders it. The plans are functions, so that a
  // room is built and given an id only once its flag has been found.
  const makers: Record<keyof MiniAppRooms, [flag: string, make: (id: number) => RoomPlan]> = {
    training: [
      "wants_training",
      (id) => room(id, `${name} Training`, `How to use ${name}.`, { ...outline, folders: [[6, "Lessons"]] }),
    ],
    help_desk: [
      "wants_support",
      (id) =>
        room(id, `${name} Support`, `Help with ${name}.`, {
          ...outline,
          loop_type: "help_desk",
          folders: [[7, "Tickets"]],
        }),
    ],
    chat: ["wants_chat", (id) => chat(id, `${name} Chat`, [], { admins: new Set([user_id]) })],
  };
  const opened: MiniAppRooms = {};
  for (const [kind, [flag, make]] of Object.entries(makers)) {
    if (sent[flag] !== "1") continue;
    // Each room is stored before the loop goes on, because the next id is drawn from the same map.
    const plan = make(nextId(rooms));
    rooms.set(plan.room.loop_id, plan.room);
    for (const folder of plan.folders) folders.set(folder.folder_id, folder);
    addToRoom(service, memberOf(c), plan.room, [user_id]);
    opened[kind as keyof MiniAppRooms] = plan.room.loop_id;
  }
  return opened;
}

/** Cloud accounts, and the organisation's own applications in them. */
export const platform = routes((app) => {
  app.get("/accounts/1/platform", (c) => {
    administrator(c);
    return c.json({ accounts: pageOf(c, [...c.get("service").organisation.platformAccounts.values()]) });
  });

  app.post("/verify_aws/1/platform", (c) => {
    administrator(c);
    const { key, secret } = c.get("body");
    if (key !== "GOOD" || secret !== "GOOD") {
      // Wrong keys are an ordinary answer here, with the reason in it, and not a refusal.
      return c.json({ verified: false, domains: [], error: "The security token <key> is invalid." });
    }
    const domains = ["acme-apps.com", "acme-tools.com"].map((name) => ({ key: name, label: name, value: name }));
    return c.json({ verified: true, domains });
  });

  app.post("/accounts/1/platform", (c) => {
    administrator(c);
    const { key, secret, name, domain } = c.get("body");
    // The keys are tested again, since nothing records that they were verified before. A domain
    // must be given, but only the name is kept with the account.
    if (key !== "GOOD" || secret !== "GOOD" || !name || !domain) refuse(400, "The account could not be created.");
    const { platformAccounts } = c.get("service").organisation;
    const platform_account_id = nextId(platformAccounts);
    platformAccounts.set(platform_account_id, { platform_account_id, account_name: String(name) });
    return c.json({});
  });

  app.get("/apps/:account/platform", (c) => {
    const account = accountOf(c);
    const all = [...c.get("service").organisation.miniApps.values()];
    const apps = all.filter((each) => each.platform_account_id === account);
    // The page is cut out first, so groups are looked up just for the apps that are sent.
    return c.json({ apps: pageOf(c, apps).map((each) => present(c, each)) });
  });

  app.post("/apps/:account/platform", (c) => {
    const platform_account_id = accountOf(c);
    const { miniApps } = c.get("service").organisation;
    const sent = c.get("body");
    const app_name = String(sent.app_name ?? "");
    if (!app_name.trim()) refuse(400, "An app needs a name.");
    const zip = sent.zip_frontend;
    // The archive is demanded for this one type, and "SITE.ZIP" passes because case is ignored.
    // The error goes back in a normal answer, with file_error beside the general text.
    if (sent.type === "zip_frontend" && !(zip instanceof File && /\.zip$/i.test(zip.name))) {
      return c.json({ file_error: "The file is no zip archive.", error: "The app could not be created." });
    }
    const platform_app_id = nextId(miniApps);
    // The rooms are opened while the record is being built, after the checks above, so a rejected
    // app leaves no rooms behind. An unordered database adds no key, as spreading false yields
    // nothing.
    miniApps.set(platform_app_id, {
      platform_app_id,
      platform_account_id,
      app_name,
      type: String(sent.type),
      status: "creating",
      groups: [],
      metadata: {
        ...(sent.wants_mysql === "1" && { mysql_database_info: databaseFor(app_name, "mysql") }),
        ...(sent.wants_postgresql === "1" && { postgresql_database_info: databaseFor(app_name, "postgresql") }),
        rooms: openRooms(c, app_name, sent),
      },
      tasks: 0,
      tasksSince: 0,
    });
    return c.json({});
  });

  app.get("/apps/:account/platform/:app", (c) => {
    const found = appOf(c);
    const details: MiniAppDetails = {
      ...present(c, found),
      tasks: tasksOf(c, found),
      plugin_details: found.display ? [{ custom_config_code: found.display }] : [],
    };
    return c.json({ app: details });
  });

  // Removes the app's record alone; the rooms opened with it stay in the organisation.
  app.delete("/apps/:account/platform/:app", (c) => {
    const { platform_app_id } = appOf(c);
    c.get("service").organisation.miniApps.delete(Number(platform_app_id));
    return c.json({});
  });

  app.put("/deploy_service/:account/platform/:app", (c) => {
    const found = appOf(c);
    const tasks = c.req.query("task_count") === "1" ? 1 : 0;
    // The time is set only on a change. Otherwise repeating the request during a start would begin
    // the 30 seconds anew and put off the steady state.
    if (tasks !== found.tasks) Object.assign(found, { tasks, tasksSince: c.get("service").clock.now() });
    return c.json({});
  });

  app.put("/process_app_creation/:account/platform/:app", (c) => {
    Object.assign(appOf(c), { status: "processing" });
    return c.json({});
  });

  app.post("/set_app_endpoint/:account/platform/:app", (c) => {
    const { metadata } = appOf(c);
    // Leaves exactly one slash in front: "shop" and "//shop" both become "/shop", and an empty
    // value becomes "/".
    const path = String(c.get("body").app_endpoint ?? "").replace(/^\/*/, "/");
    metadata.app_url = `https://apps.acme-apps.com${path}`;
    return c.json({});
  });

  app.post("/add_mini_app_permission/:account/platform/:app", (c) => {
    const { group_ids } = c.get("body");
    if (!Array.isArray(group_ids)) refuse(400, "The groups are missing.");
    // Replaces the whole list, so the client must send the groups that are to stay as well. An
    // empty list takes the permission from all groups.
    appOf(c).groups = group_ids.map(Number);
    return c.json({});
  });

  app.post("/miniapp_information/:account/platform/:app", (c) => {
    const found = appOf(c);
    const { title, iconUrl, screenType, icon } = c.get("body");
    const { organisation } = c.get("service");
    // The app's id in the file name keeps equal names of different apps apart: "icon.png" for app
    // 3 is filed as "pics/apps/3-icon.png". Without an upload this is false, and the address that
    // was sent is used.
    const uploaded =
      icon instanceof File &&
      `${new URL(c.req.url).origin}/cdn/${keepFile(organisation, `pics/apps/${found.platform_app_id}-${icon.name}`, icon)}`;
    found.display = { title: String(title), iconUrl: uploaded || String(iconUrl), screenType: String(screenType) };
    return c.json({});
  });
});
