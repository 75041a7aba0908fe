import type { TrainingPermission } from "../../app/types/training.ts";
import { allow, memberOf, type Request, routes } from "../http.ts";
import { nextId, type Organisation } from "../organisation.ts";
import { presentRoom } from "../present/rooms.ts";
import type { TrainingPermissionRecord } from "../records.ts";
import { hasLevel } from "../rights.ts";
import { holdWords, wordsOf } from "../searchText.ts";
import { coursesOf } from "../training.ts";

const present = ({ groups }: Organisation, permission: TrainingPermissionRecord): TrainingPermission => ({
  ...permission,
  permission_info: { group_name: groups.get(permission.permission_type_id)?.group_name ?? "" },
});

function organisationOf(c: Request): Organisation {
  allow(hasLevel(memberOf(c), "app"));
  return c.get("service").organisation;
}

/** The groups that may assign or join a training room. */
export const trainingPermissions = routes((app) => {
  app.get("/groups", (c) => {
    allow(hasLevel(memberOf(c), "team"));
    return c.json({ groups: [...c.get("service").organisation.groups.values()] });
  });

  app.get("/loops", async (c, next) => {
    const { filter, name_like = "" } = c.req.query();
    if (filter !== "training_events") return next();
    const organisation = organisationOf(c);
    const rooms = coursesOf(organisation)
      .map(({ room }) => room)
      .filter(({ name }) => holdWords([name], wordsOf(name_like)))
      .sort((one, other) => one.name.localeCompare(other.name, "en", { numeric: true }));
    return c.json({ loops: rooms.map((room) => presentRoom(organisation, memberOf(c), room)) });
  });

  app.get("/permissions", (c) => {
    const organisation = organisationOf(c);
    const { role = "", role_id } = c.req.query();
    const roles = role.split(",");
    const permissions = [...organisation.trainingPermissions.values()].filter(
      (permission) => permission.role_id === Number(role_id) && roles.includes(permission.role),
    );
    return c.json({ permissions: permissions.map((permission) => present(organisation, permission)) });
  });

  /** Adds a permission. One that the group has already is returned as it is. */
  app.post("/permissions", (c) => {
    const organisation = organisationOf(c);
    const { trainingPermissions, groups, rooms } = organisation;
    const { permission_type_id, role, role_id } = c.get("body");
    const group = groups.get(Number(permission_type_id));
    const room = rooms.get(Number(role_id));
    allow(group && room && (role === "assign_training" || role === "join_training"));
    const held = [...trainingPermissions.values()].find(
      (one) => one.permission_type_id === group.group_id && one.role === role && one.role_id === room.loop_id,
    );
    const permission: TrainingPermissionRecord = held ?? {
      permission_id: nextId(trainingPermissions),
      permission_type: "group",
      permission_type_id: group.group_id,
      role,
      role_id: room.loop_id,
    };
    trainingPermissions.set(permission.permission_id, permission);
    return c.json({ new_permission: present(organisation, permission) });
  });

  app.delete("/permissions", (c) => {
    const { trainingPermissions } = organisationOf(c);
    allow(trainingPermissions.delete(Number(c.get("body").permission_id)));
    return c.json({});
  });
});
