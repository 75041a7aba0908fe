/*
 * Draws rows as in a list of chat members, to show the profile icon with its online mark. The
 * stylesheet is imported for its effect alone, as the rows use its class names.
 */
import ProfileIcon from "app/_components/elements/ProfileIcon";
import "app/_css/client-main/modals.css";

/**
 * The id 12 comes twice, as a number and as text, while the online list holds the number. React
 * turns keys into text, so both would clash as keys; the rows use the names instead, which must
 * differ.
 */
const members = [
  { user_id: 12, display_user_name: "Ann Lee", user_avatar_src: "pics/members/12.png" },
  { user_id: 18, display_user_name: "Jane Doe", user_avatar_src: "" },
  { user_id: "12", display_user_name: "Ann Lee, her id as text", user_avatar_src: "pics/members/12.png" },
];

/** Members of a chat, one of them online. */
export default function PresenceBench() {
  return (
    <div className="membersListModalScroll" style={{ maxWidth: 300, padding: 16 }}>
      {members.map((member) => (
        <div key={member.display_user_name} className="membersListModalItem">
          <ProfileIcon
            className="membersListItemAvatar"
            userInfo={member}
            onlineMembers={{ members: [{ user_id: 12 }], onlineRooms: [] }}
          />
          <span className="membersListItemUsername">{member.display_user_name}</span>
          <span className="membersListItemBadge remove">Remove</span>
          <span className="membersListItemBadge">Member</span>
        </div>
      ))}
    </div>
  );
}
