/*
 * Draws the settings page as titled groups of flags, archive fields and post list options. Flags
 * go up through updateRoomOptions, and what belongs to meta goes through updateMetaOptions. The
 * page keeps no state, so a box changes only when new options come in.
 */
import CheckBoxSimple from "app/_components/FormElements/CheckBoxSimple";
import Container from "app/_components/FormElements/Container";
import { t } from "app/_helpers/translator";
import type { FormTypeName } from "app/types/forms";
import type { EditedMeta, EditedOptions, RoomFlag, RoomFlags } from "app/types/roomCreator";
import type { ReactNode } from "react";
import { Heading, Page } from "../Components/layout";
import { adminSwitches, roomSwitches } from "../Utils/switches";
import AutoArchiveOptions from "./AutoArchiveOptions";
import PostListAndRouteOptions from "./PostListAndRouteOptions";

/** The flags that are saved as numbers. All others are saved as truth values. */
const numeric = new Set<RoomFlag>([...adminSwitches.map(([key]) => key), "loop_post_sort"]);

/**
 * A flag that is absent from options gets no box, while one that is present but false gets an
 * empty box. The value "default" would count as true, being a text, so it is tested for and shown
 * as empty. Ticking loop_post_sort sends 1 and unticking it sends 0; a flag outside the numeric
 * set sends true or false.
 */
interface FlagsProps {
  switches: typeof roomSwitches;
  options: RoomFlags;
  update: (changes: RoomFlags) => void;
}

/** One box for each flag that the room has. */
const FlagBoxes = ({ switches, options, update }: FlagsProps) =>
  switches
    .filter(([key]) => key in options)
    .map(([key, label]) => (
      <CheckBoxSimple
        key={key}
        label={t(label)}
        checked={options[key] !== "default" && Boolean(options[key])}
        handleChange={(checked) => update({ [key]: numeric.has(key) ? Number(checked) : checked })}
      />
    ));

/**
 * The title is a translation key, not the text to show.
 */
function Group({ title, children }: { title: string; children: ReactNode }) {
  return (
    <div>
      <Heading style={{ marginBottom: 8 }}>{t(title)}</Heading>
      <Container styles={{ marginBottom: 0, padding: "var(--space-3) var(--space-4)" }}>{children}</Container>
    </div>
  );
}

export interface OptionsPartProps {
  /**
   * Holds the flags and, beside them, meta with the settings that are not simple switches.
   */
  options: EditedOptions;
  uniqueFormTypeNames: FormTypeName[];
  updateRoomOptions: (changes: RoomFlags) => void;
  /**
   * Takes only the part of meta that changed, such as an object with just auto_archive.
   */
  updateMetaOptions: (changes: EditedMeta) => void;
}

/** The third page: how the room behaves. */
export default function OptionsPart(props: OptionsPartProps) {
  const { options, uniqueFormTypeNames, updateRoomOptions, updateMetaOptions } = props;
  // A room without meta gets an empty object, so auto_archive is undefined and AutoArchiveOptions
  // uses its own default.
  const { meta = {} } = options;
  return (
    <Page>
      {ZELTO.userSettingsUtils.isAppAdmin() && (
        <Group title="admin_options">
          <FlagBoxes switches={adminSwitches} options={options} update={updateRoomOptions} />
        </Group>
      )}
      <Group title="room_options">
        <FlagBoxes switches={roomSwitches} options={options} update={updateRoomOptions} />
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
