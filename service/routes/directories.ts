/*
 * Answers requests for lists of rooms and of one room's members. The handlers copy records out of
 * the organisation's maps, filter them by rights and by the typed text, and pass the array to
 * answerRooms or answerMembers. Those two sort it, take one page and turn that page into rows.
 * Filtering has to come before paging, because a filter applied to a finished page would leave
 * gaps in it.
 */
import type { ListAnswer } from "../../app/types/lists.ts";
import { allow, memberOf, pageOf, type Request, routes } from "../http.ts";
import { shownNameOf } from "../present/people.ts";
import { presentMemberRow, presentRoomRow } from "../present/rows.ts";
import type { MemberRecord, RoomRecord } from "../records.ts";
import { maySee } from "../rights.ts";
import { isNamed, typedText } from "./lookup.ts";
import { roomOf } from "./rooms.ts";

type Choice = (room: RoomRecord, isMember: boolean) => boolean;

const isChat = ({ visibility }: RoomRecord) => visibility === "realtime";

/** The rooms that the parameter "my" asks for. Without it the value is 1. */
const choices: Record<string, Choice> = {
  "0": ({ visibility }) => visibility === "public",
  "1": (room, isMember) => isMember && !isChat(room),
  "4": (room, isMember) => isMember && isChat(room),
  "-1": (room) => !isChat(room),
};

/** The name by which a member is sorted, without signs at its beginning. */
const sortedName = (member: MemberRecord) => shownNameOf(member).replace(/^[^\p{L}\p{N}]+/u, "");

/**
 * Sorts the given array in place, so a caller that still needs the old order has to pass a copy.
 */
export function answerRooms(c: Request, rooms: RoomRecord[]): ListAnswer {
  const { organisation, clock } = c.get("service");
  const page = pageOf(
    c,
    rooms.sort((one, other) => one.name.localeCompare(other.name)),
  );
  return { t: clock.now(), posts: page.map((room) => presentRoomRow(organisation, memberOf(c), room)) };
}

export function answerMembers(c: Request, members: MemberRecord[]): ListAnswer {
  const { organisation, clock } = c.get("service");
  const page = pageOf(
    c,
    members.sort((one, other) => sortedName(one).localeCompare(sortedName(other))),
  );
  return { t: clock.now(), posts: page.map((member) => presentMemberRow(organisation, memberOf(c), member)) };
}

/** Lists of rooms and members, as rows like those of posts. */
export const directories = routes((app) => {
  for (const path of ["/loops", "/loops/1/chat"]) {
    app.get(path, (c) => {
      const { organisation } = c.get("service");
      const member = memberOf(c);
      const typed = typedText(c).trim().toLowerCase();
      // An absent or empty "my" counts as "1", while a value without an entry, such as "2",
      // chooses no room and gives an empty list.
      const isChosen = choices[c.req.query("my") || "1"] ?? (() => false);
      // Spreading the map's values makes a new array, which answerRooms may then sort. Empty typed
      // text is part of every name, so it leaves no room out.
      const rooms = [...organisation.rooms.values()].filter(
        (room) =>
          room.visibility !== "private_posts" &&
          isChosen(room, room.members.has(member.user_id)) &&
          room.name.toLowerCase().includes(typed) &&
          maySee(organisation, member, room),
      );
      return c.json(answerRooms(c, rooms));
    });
  }

  app.get("/loops/:room/members", (c) => {
    const { organisation } = c.get("service");
    const room = roomOf(c);
    // Without this check the list would tell who belongs to a room that the asker may not see.
    allow(maySee(organisation, memberOf(c), room));
    const typed = typedText(c).trim().toLowerCase();
    const members = [...organisation.members.values()].filter(
      (member) => room.members.has(member.user_id) && isNamed(member, typed),
    );
    return c.json(answerMembers(c, members));
  });
});
