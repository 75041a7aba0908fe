import { plugins } from "../data/plugins.ts";
import { memberOf, routes } from "../http.ts";
import { presentForm } from "../present/forms.ts";
import { presentPerson } from "../present/people.ts";
import { presentFolder, presentRoom } from "../present/rooms.ts";

/** What the signed-in shell starts with. */
export const start = routes((app) => {
  app.get("/views", (c) => {
    const { organisation } = c.get("service");
    const member = memberOf(c);
    const rooms = [...organisation.rooms.values()].filter((room) => room.members.has(member.user_id));
    const roomIds = new Set(rooms.map((room) => room.loop_id));
    const people = (ids: Iterable<number>) =>
      [...ids].flatMap((id) => {
        const person = organisation.members.get(id);
        return person ? [presentPerson(person)] : [];
      });
    return c.json({
      client_settings: JSON.stringify(member.client_settings),
      loops: rooms.map((room) => presentRoom(organisation, member, room)),
      folders: [...organisation.folders.values()]
        .filter((folder) => roomIds.has(folder.loop_id))
        .map((folder) => presentFolder(organisation, member, folder)),
      forms: [...organisation.forms.values()].map((form) => presentForm(organisation, form)),
      managers: people(member.managed),
      direct_report_user_ids: [...member.direct_reports],
      plugins,
      is_external_user: member.external_user === 1,
    });
  });
});
