import type { Form } from "app/types/forms";
import type { EditedFolder, RoomInfo } from "app/types/roomCreator";
import type { RoomTemplate } from "app/types/rooms";
import type { UserSettings } from "app/types/userSettings";
import { temporaryId } from "./folders";

const templateIconMap: Record<string, string> = {
  Discussion: "comments",
  Training: "graduation-cap",
  Policy: "book",
  "Event Scheduling": "calendar-check",
  "Non-RSVP Events": "calendar-days",
  "Help Desk": "headset",
  "Video Library": "film",
  Task: "list-check",
  Announcements: "bullhorn",
  "Document Library": "book",
  "Group Tasks": "people-group",
  "Audience Targeting": "bullseye",
};

export const getTemplateIcon = (name: string): string =>
  Object.hasOwn(templateIconMap, name) ? (templateIconMap[name] ?? "") : "shapes";

/** The entry of the member who makes the room, and owns it. */
export const ownEntry = (member: Partial<UserSettings>) => {
  const { alias, display_user_name, email, first_name, last_name, profile_post_id, user_avatar_src, user_id } = member;
  return {
    alias,
    display_user_name,
    email,
    first_name,
    highlights: [],
    last_name,
    profile_post_id_i: profile_post_id,
    type: "users",
    user_avatar_src_t: user_avatar_src,
    user_id,
    _id: `users_${user_id}`,
  };
};

/** The values are taken over as they are, even where the names of template and room say the opposite. */
const parseTemplateOptions = ({ room_options: options = {} }: RoomTemplate) => ({
  only_admin_can_create_posts: options.loopEditAdminOnly ?? 0,
  dont_allow_home_feed_removal: options.loopEditAllowHomeFeedRemoval ?? 0,
  auto_subscribe: options.loopEditAutoSubscribe,
  subscribed_to_loop: options.loopEditAutoSubscribe,
  prohibit_comments: options.loopEditProhibitComments,
  loop_post_sort: options.loopEditSort,
  users_can_leave_voluntarily: options.loopEditUnLeavable,
  wiki_room: options.loopEditWikiRoom,
  request_loop: options.requestLoop,
});

type TemplateFolder = NonNullable<RoomTemplate["folders"]>[number];

/** A folder whose form is gone is left out: nobody could post there. */
function folderTemplate({ form_id, form, folder_name }: TemplateFolder, forms: Form[]): EditedFolder[] {
  const found = forms.find((one) => (form_id ? one.form_id === form_id : one.form_type_name === form));
  if (!found) return [];
  const folder = { description: "", subscribe_to_folder: 1, wiki: 0, folder_id: temporaryId() };
  return [{ ...folder, form_id: found.form_id, name: folder_name || found.name }];
}

/** The record of a new room. */
export function roomInfoTemplater(
  template: RoomTemplate,
  member: Partial<UserSettings>,
  { forms }: { forms: Form[] },
): RoomInfo {
  const record = {
    admins: [ownEntry(member)],
    can_loop_notify: 1,
    contains_events: 0,
    default_hide_from_home: 0,
    description: "",
    external_members: 0,
    is_admin: 1,
    is_member: 1,
    loop_icon: "",
    members: "",
    meta: { auto_archive: { days: 60, folders: [], status: "inactive" as const } },
    name: "",
    pinned: 1,
    total_members: 1,
    unread: 0,
    visibility: "private",
    ...parseTemplateOptions(template),
    loop_type: template.name,
    folders: (template.folders ?? []).flatMap((folder) => folderTemplate(folder, forms)),
  };
  return record;
}
