import { openGenericModal } from "app/_actions/modalActions";
import { t } from "app/_helpers/translator";
import type { Thunk } from "app/_reducers/store";
import type { FormTypeName } from "app/types/forms";
import type { RoomFlags } from "app/types/roomCreator";

/** What owners or members may do in a room with these options and kinds of posts. */
export function rightsOf(kind: "owner" | "member", options: RoomFlags, types: FormTypeName[]): string[] {
  const { prohibit_comments, only_admin_can_create_posts, request_loop } = options;
  const lines: [string, unknown][] =
    kind === "owner"
      ? [
          ["edit_room_details_settings", true],
          ["view_room_analytics", true],
          ["comment_on_posts", !prohibit_comments],
          ["view_all_posts", request_loop],
          ["view_tickets_in_room", types.includes("help_desk")],
          ["view_metrics_tickets_in_room", types.includes("help_desk")],
          ["view_members_training_progress", types.includes("training")],
        ]
      : [
          ["create_edit_delete_posts", !only_admin_can_create_posts],
          ["comment_on_posts", !prohibit_comments],
          ["view_only_own_posts", request_loop],
          ["only_view_content", prohibit_comments && only_admin_can_create_posts],
        ];
  return lines.filter(([, holds]) => holds).map(([key]) => key);
}

export const openRights = (kind: "owner" | "member", options: RoomFlags, types: FormTypeName[]): Thunk =>
  openGenericModal({
    title: t(kind === "owner" ? "owners_can" : "members_can"),
    body: (
      <ul style={{ textAlign: "left" }}>
        {rightsOf(kind, options, types).map((key) => (
          <li key={key}>{t(key)}</li>
        ))}
      </ul>
    ),
  });
