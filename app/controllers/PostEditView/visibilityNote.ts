import type { Loop } from "app/types/rooms";

type Note = [phrase: string, values?: Record<string, unknown>];

/** Who will be able to read a post of this room. Outside members are not told of each other. */
export function visibilityNote(room: Partial<Loop>, isOutsideMember: boolean): Note {
  const { name: loop_name, total_members = 0, visibility, request_loop } = room;
  const external = isOutsideMember ? 0 : Number(room.external_members ?? 0);
  if (request_loop) return ["visible_request_loop"];
  if (total_members === 1) return ["visible_only_you"];
  if (visibility === "public") {
    return external
      ? ["visible_public_loop_members", { loop_name, smart_count: external }]
      : ["visible_public_loop", { loop_name }];
  }
  return external
    ? ["visible_members_with_external", { loop_name, smart_count: total_members - external, ext_count: external }]
    : ["visible_only_members", { loop_name, smart_count: total_members }];
}
