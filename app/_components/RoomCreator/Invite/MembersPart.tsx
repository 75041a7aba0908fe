/*
 * Draws a picker for owners and one for members, each with an info button. A selection goes up
 * under the key of its list and is not passed back to the picker.
 */
import UserGroupSelect from "app/_components/Pickers/Async/UserGroupSelect";
import { t } from "app/_helpers/translator";
import type { PickedEntry } from "app/types/roomCreator";
import InfoIcon from "../Components/InfoIcon";
import { Heading, Note, Page, SoftLabel } from "../Components/layout";

/**
 * The key names the list to update, kind is what infoModal takes, and label is a translation key.
 * Without "as const" these would be plain strings, which the handlers' types refuse.
 */
const kinds = [
  { key: "admins", kind: "owner", label: "owners" },
  { key: "members", kind: "member", label: "members" },
] as const;

export interface MembersPartProps {
  updateMembers: (key: "admins" | "members", selection: PickedEntry[]) => void;
  /**
   * Returns the press handler, so calling it while drawing opens nothing yet.
   */
  infoModal: (kind: "owner" | "member") => () => void;
}

/** The last page: who owns the room, and who else is invited. The fields start empty each time. */
export default function MembersPart({ updateMembers, infoModal }: MembersPartProps) {
  return (
    <Page>
      <Heading>Invite</Heading>
      <Note>{t("room_creator_invite_blurb")}</Note>
      {kinds.map(({ key, kind, label }) => (
        <section key={key} aria-label={t(label)}>
          <SoftLabel>
            {t(label)}
            <InfoIcon label={t(label)} onClick={infoModal(kind)} />
          </SoftLabel>
          <UserGroupSelect multiple onChange={(selection) => updateMembers(key, selection)} />
        </section>
      ))}
    </Page>
  );
}
