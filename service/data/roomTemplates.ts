/*
 * Provides the list of templates from which a new room can be started. Each entry names its
 * folders and the options in which it differs from common defaults. Names are not unique, since
 * "Discussion" occurs twice with different folders, so a name alone does not identify a template.
 * Each call builds new objects.
 */
import type { RoomTemplate } from "../../app/types/rooms.ts";

/**
 * The given options are spread over the defaults: "Help Desk" changes only requestLoop to 1 and
 * keeps the rest. An option without a default, such as loopEditAdminOnly, is absent from templates
 * that do not set it, so absent has to be read as not set. Folders may be undefined, as in "Empty
 * room".
 */
const template = (
  name: string,
  description: string,
  folders: RoomTemplate["folders"],
  room_options: RoomTemplate["room_options"] = {},
): RoomTemplate => ({
  name,
  description,
  folders,
  room_options: {
    loopEditAutoSubscribe: 0,
    loopEditProhibitComments: 0,
    loopEditSort: 0,
    loopEditUnLeavable: 1,
    loopEditWikiRoom: 0,
    requestLoop: 0,
    ...room_options,
  },
});

/** The templates for new rooms. */
export const createRoomTemplates = (): RoomTemplate[] => [
  template("Discussion", "Talk about a project, a team or an idea.", [{ form: "discussion", folder_name: "General" }]),
  template("Training", "Lessons in order, with tests and approval.", [{ form: "training" }]),
  template("Policy", "Rules that every member reads and accepts.", [{ form: "policy" }]),
  template("Event Scheduling", "Invite members and see who is attending.", [{ form: "event" }]),
  template("Non-RSVP Events", "Dates to know about. Nobody has to reply.", [{ form: "event_vo" }]),
  template("Help Desk", "Members write tickets, your team answers them.", [{ form: "help_desk" }], { requestLoop: 1 }),
  template("Video Library", "Films to watch, sorted into folders.", [{ form: "discussion", folder_name: "Films" }], {
    loopEditSort: 1,
  }),
  template("Task", "Work with a due date, a priority and somebody who does it.", [{ form_id: 4, form: "task" }]),
  template("Announcements", "Only owners write. Everybody reads.", [{ form: "discussion", folder_name: "News" }], {
    loopEditAdminOnly: 1,
    loopEditAutoSubscribe: 1,
    loopEditProhibitComments: 1,
  }),
  template("Document Library", "Files that everybody can find again.", [
    { form: "discussion", folder_name: "Documents" },
  ]),
  // This template has both an id and a type of form: the id counts.
  template("Group Tasks", "Work for several people at once.", [{ form_id: 5, form: "task" }]),
  template("Audience Targeting", "News for those whom it concerns.", [{ form: "targeted" }]),
  template("Discussion", "A second template of the same name.", [{ form: "discussion", folder_name: "Second" }]),
  template("Empty room", "Without any folder: add your own.", undefined),
];
