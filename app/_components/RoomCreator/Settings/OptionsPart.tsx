import CheckBoxSimple from "app/_components/FormElements/CheckBoxSimple";
import Container from "app/_components/FormElements/Container";
import { t } from "app/_helpers/translator";
import type { FormTypeName } from "app/types/forms";
import type { EditedMeta, EditedOptions, RoomFlag, RoomFlags } from "app/types/roomCreator";
import type { ReactNode } from "react";
import { Heading, Page } from "../Components/layout";
import AutoArchiveOptions from "./AutoArchiveOptions";
import PostListAndRouteOptions from "./PostListAndRouteOptions";

const adminFlags: [RoomFlag, string][] = [
  ["dont_allow_home_feed_removal", "loop_option_home_feed"],
  ["users_can_leave_voluntarily", "loop_option_leave"],
];

const roomFlags: [RoomFlag, string][] = [
  ["auto_subscribe", "loop_option_auto_sub_all"],
  ["default_hide_from_home", "loop_option_default_hide_from_home"],
  ["loop_post_sort", "loop_option_sort_alpha"],
  ["only_admin_can_create_posts", "loop_option_only_owners_create"],
  ["prohibit_comments", "loop_option_prohibit_comments"],
  ["request_loop", "loop_option_request_loop"],
  ["wiki_room", "loop_option_wiki_room"],
];

/** The flags that are saved as numbers. All others are saved as truth values. */
const numeric = new Set<RoomFlag>([...adminFlags.map(([key]) => key), "loop_post_sort"]);

interface FlagsProps {
  flags: [RoomFlag, string][];
  options: RoomFlags;
  update: (changes: RoomFlags) => void;
}

/** One box for each flag that the room has. */
const FlagBoxes = ({ flags, options, update }: FlagsProps) =>
  flags
    .filter(([key]) => key in options)
    .map(([key, label]) => (
      <CheckBoxSimple
        key={key}
        label={t(label)}
        checked={options[key] !== "default" && Boolean(options[key])}
        handleChange={(checked) => update({ [key]: numeric.has(key) ? Number(checked) : checked })}
      />
    ));

function Group({ title, children }: { title: string; children: ReactNode }) {
  return (
    <div>
      <Heading style={{ marginBottom: 8 }}>{t(title)}</Heading>
      <Container styles={{ marginBottom: 0, padding: "var(--space-3) var(--space-4)" }}>{children}</Container>
    </div>
  );
}

export interface OptionsPartProps {
  options: EditedOptions;
  uniqueFormTypeNames: FormTypeName[];
  updateRoomOptions: (changes: RoomFlags) => void;
  updateMetaOptions: (changes: EditedMeta) => void;
}

/** The third page: how the room behaves. */
export default function OptionsPart(props: OptionsPartProps) {
  const { options, uniqueFormTypeNames, updateRoomOptions, updateMetaOptions } = props;
  const { meta = {} } = options;
  return (
    <Page>
      {ZELTO.userSettingsUtils.isAppAdmin() && (
        <Group title="admin_options">
          <FlagBoxes flags={adminFlags} options={options} update={updateRoomOptions} />
        </Group>
      )}
      <Group title="room_options">
        <FlagBoxes flags={roomFlags} options={options} update={updateRoomOptions} />
      </Group>
      <Group title="auto_archive_options">
        <AutoArchiveOptions archive={meta.auto_archive} updateMetaOptions={updateMetaOptions} />
      </Group>
      <Group title="pl_and_d_options">
        <PostListAndRouteOptions
          meta={meta}
          uniqueFormTypeNames={uniqueFormTypeNames}
          updateMetaOptions={updateMetaOptions}
        />
      </Group>
    </Page>
  );
}
