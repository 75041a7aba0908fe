/*
 * Builds the member groups: six with names or marks of their own, then one for each crew in each
 * place.
 */
import type { GroupRecord } from "../records.ts";

const group = (group_id: number, group_name: string, marks: Partial<GroupRecord> = {}): GroupRecord => ({
  group_id,
  group_name,
  system_group: 0,
  external_managed: 0,
  ...marks,
});

const places = ["Oslo", "Lyon", "São Paulo", "Bergen", "Porto", "Turin", "Leeds"];
const crews = ["Drivers", "Fitters", "First aid", "Works council", "Shift leads"];

/** More groups than the 30 that fit on a page. */
export function createGroups(): GroupRecord[] {
  // Five crews in seven places give 35 names, crew by crew, so the ids run from 7, "Drivers Oslo",
  // to 41, "Shift leads Leeds".
  const crewsByPlace = crews.flatMap((crew) => places.map((place) => `${crew} ${place}`));
  return [
    group(1, "Everybody", { system_group: 1 }),
    group(2, "Sales, East"),
    group(3, "R&D"),
    group(4, "Night shift"),
    group(5, "external", { system_group: 1 }),
    group(6, "Directory group", { external_managed: 1 }),
    ...crewsByPlace.map((name, index) => group(7 + index, name)),
  ];
}
