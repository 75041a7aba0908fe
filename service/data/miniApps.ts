/*
 * Supplies the starting data of the mini apps and of the two accounts that they belong to. The
 * apps are written as short plans, one list for each account, and turned into full records whose
 * ids follow from their place in the list. Helpers derive image and database details from an app's
 * name, so that these agree with each other.
 */
import type { MiniAppDatabaseInfo, MiniAppMetadata, PlatformAccount } from "../../app/types/platform.ts";
import type { MiniAppRecord } from "../records.ts";

export const createPlatformAccounts = (): PlatformAccount[] => [
  { platform_account_id: 1, account_name: "Main" },
  { platform_account_id: 2, account_name: "Spare" },
];

const registry = "471100000042.dkr.ecr.us-east-1.amazonaws.example";

/**
 * A run of other characters becomes one hyphen, so "Shift planner" gives "shift-planner". A symbol
 * at either end would leave a hyphen there.
 */
const slugOf = (name: string) => name.toLowerCase().replace(/[^a-z0-9]+/g, "-");

export function databaseFor(name: string, kind: "mysql" | "postgresql"): MiniAppDatabaseInfo {
  // The slug serves as host and user name, while the database name has underscores instead of
  // hyphens: "shift-planner" becomes "shift_planner". The same name always gives the same details.
  const slug = slugOf(name);
  return {
    database_url: `${slug}.${kind}.acme.test`,
    database_port: kind === "mysql" ? 3306 : 5432,
    username: `${slug}-app`,
    password: `demo-${kind}-${slug}`,
    database_name: slug.replaceAll("-", "_"),
  };
}

/** The data that an app has once it was built for the first time. */
export const imageFor = (name: string): MiniAppMetadata => ({
  ecr_url: `${registry}/acme/${slugOf(name)}`,
  ecr_image_url: `${registry}/acme/${slugOf(name)}:latest`,
});

/**
 * Wrapped in its key so that a plan can spread it next to the image data.
 */
const mysql = (name: string) => ({ mysql_database_info: databaseFor(name, "mysql") });

type Plan = [name: string, type: string, status: string, groups: number[], metadata?: MiniAppMetadata];

/**
 * The order decides the ids: "Shift planner" is 4101 and "Tool lending" 4103. Add new apps at the
 * end, or the ids of those after them change.
 */
const main: Plan[] = [
  [
    "Shift planner",
    "php",
    "ready",
    [2, 3, 4, 7],
    {
      ...imageFor("Shift planner"),
      ...mysql("Shift planner"),
      postgresql_database_info: databaseFor("Shift planner", "postgresql"),
      app_url: "https://apps.acme-apps.com/shift-planner",
      rooms: { help_desk: 15, training: 210, chat: 29 },
    },
  ],
  ["Visitor badges", "zip_frontend", "creating", [], { rooms: { training: 210 } }],
  ["Tool lending", "zip_frontend", "processing", [4], { ...mysql("Tool lending"), rooms: { help_desk: 15, chat: 29 } }],
  [
    "Canteen menu and orders",
    "php",
    "error",
    [1],
    { ...mysql("Canteen"), initial_build_error: "The domain has no hosted zone" },
  ],
  ["Old parking permits", "php", "deleted", []],
  [
    "Machine log",
    "php",
    "ready",
    [8, 9],
    { ...imageFor("Machine log"), ...mysql("Machine log"), rooms: { help_desk: 15, training: 210, chat: 29 } },
  ],
  ["Suggestions", "zip_frontend", "ready", [1], { ...imageFor("Suggestions"), rooms: { chat: 29 } }],
  ["Site map", "zip_frontend", "ready", [2, 3, 4, 7, 8], imageFor("Site map")],
  ["Lost property", "php", "ready", [1], { ...imageFor("Lost property"), ...mysql("Lost property") }],
  ["Energy meter", "php", "ready", [3], { ...imageFor("Energy meter"), ...mysql("Energy meter") }],
  ["Bike pool", "zip_frontend", "ready", [], imageFor("Bike pool")],
];

const spare: Plan[] = [["Try-out", "php", "ready", [3], imageFor("Try-out")]];

/**
 * A plan without metadata, such as "Old parking permits", gets an empty object. The groups and
 * metadata are still those of the plan itself, so the caller has to clone the result before
 * anybody changes it.
 */
const recordsOf = (account: number, firstId: number, plans: Plan[]): MiniAppRecord[] =>
  plans.map(([app_name, type, status, groups, metadata = {}], index) => ({
    platform_app_id: firstId + index,
    platform_account_id: account,
    app_name,
    type,
    status,
    groups,
    metadata,
    tasks: 0,
    tasksSince: 0,
  }));

/** Every call makes new records, because members change them. */
export const createMiniApps = (): MiniAppRecord[] =>
  structuredClone([...recordsOf(1, 4101, main), ...recordsOf(2, 4201, spare)]);
