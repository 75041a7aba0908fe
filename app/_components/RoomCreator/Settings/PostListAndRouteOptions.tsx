import Select from "app/_components/FormElements/Select";
import { t } from "app/_helpers/translator";
import type { FormTypeName } from "app/types/forms";
import type { EditedMeta } from "app/types/roomCreator";
import type { RoomPostList, RoomTab } from "app/types/rooms";
import {
  getAllPossibleRoomEntryTabAndListForFormTypes,
  getDefaultRoomEntryTabAndListForFormTypes,
} from "../Utils/RoomCreatorHelper";

interface ChoiceProps<Key extends string> {
  label: string;
  name: string;
  keys: Key[];
  chosen?: Key | 0;
  onChoose: (key: Key) => void;
}

/** If the stored choice is not offered any more, the first entry shows. */
function Choice<Key extends string>({ label, name, keys, chosen, onChoose }: ChoiceProps<Key>) {
  return (
    <Select
      label={label}
      placeholder={label}
      name={name}
      options={keys.map((key) => ({ key, value: key, label: t(`${key}_select`) }))}
      value={keys.find((key) => key === chosen) ?? keys[0]}
      onChange={(event) => onChoose(event.target.value as Key)}
    />
  );
}

interface Props {
  meta: EditedMeta;
  uniqueFormTypeNames: FormTypeName[];
  updateMetaOptions: (changes: EditedMeta) => void;
}

/** The list and the tab with which the room opens. Those that its folders suggest are shown, but not saved. */
export default function PostListAndRouteOptions({ meta, uniqueFormTypeNames, updateMetaOptions }: Props) {
  const offered = getAllPossibleRoomEntryTabAndListForFormTypes(uniqueFormTypeNames);
  const byFolders = getDefaultRoomEntryTabAndListForFormTypes(uniqueFormTypeNames);
  return (
    <>
      <Choice<RoomPostList>
        label="Post List Display"
        name="postListDefault"
        keys={offered.postListDefaultOptions}
        chosen={meta.postListRoute || byFolders.postListDefault}
        onChoose={(postListRoute) => updateMetaOptions({ postListRoute })}
      />
      <Choice<RoomTab>
        label="Default Room Tab"
        name="roomEntryTab"
        keys={offered.roomTabDefaultOptions}
        chosen={meta.roomTab || byFolders.roomTabDefault}
        onChoose={(roomTab) => updateMetaOptions({ roomTab })}
      />
    </>
  );
}
