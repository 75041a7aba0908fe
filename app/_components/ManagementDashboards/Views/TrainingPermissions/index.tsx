/*
 * Lets the user pick a training room and then manage what groups may do with it. The set-up step
 * requests the rooms, and nothing is drawn until it reports that it is done. After that the slice
 * decides between a failure notice with a retry and the two lists. Filtering requests the rooms
 * again with the typed text, and a click on a room requests its permissions. The second list
 * appears once the slice holds a room id.
 */
import { getTrainingList, getTrainingPermissions } from "app/_actions/trainingPermissionsActions";
import Icon from "app/_components/elements/Icon";
import LoadFailed from "app/_components/Lists/LoadFailed";
import { useSetUp } from "app/_helpers/hooks";
import { t } from "app/_helpers/translator";
import { flags } from "app/_helpers/y/platform";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import { type KeyboardEvent, useRef, useState } from "react";
import { DashboardSubHeader, ListSearchable } from "../../Components/DashboardComponents";
import { InfoTip } from "./InfoTip";
import PermissionList from "./PermissionList";
import "app/_css/training/permissions.css";

/** Which groups may assign or join a training room. */
export default function TrainingPermissions() {
  const dispatch = useAppDispatch();
  const isSetUp = useSetUp(() => getTrainingList());
  // The failure notice needs both conditions: initialLoad is still set and no room list is
  // loading. While the list loads, Lists is shown with its loader.
  const { initialLoad, listLoading, refusal } = useAppSelector((state) => state.trainingPermissionsDashboard);
  // Stands after the hooks, since React needs the same hooks in the same order on each render.
  if (!isSetUp) return null;
  return (
    <div className="training-permissions-container">
      <DashboardSubHeader icon={<Icon name="plus" />} label={t("training_permissions")} />
      <div className="training-permissions-body">
        {initialLoad && !listLoading.training ? (
          <LoadFailed retry={() => dispatch(getTrainingList())} refusal={refusal} />
        ) : (
          <Lists />
        )}
      </div>
    </div>
  );
}

function Lists() {
  const dispatch = useAppDispatch();
  const { training, roomId, listLoading } = useAppSelector((state) => state.trainingPermissionsDashboard);
  const field = useRef<HTMLInputElement>(null);
  // A copy of what the field holds, as the input itself is uncontrolled. Typing only updates this
  // copy; the rooms are requested on Enter or by the icon.
  const [nameLike, setNameLike] = useState("");

  // Resets the copy, the field and the list, because none of them follows the others. The list
  // gets an explicit argument, since nameLike still holds the old text until the next render.
  const clear = () => {
    setNameLike("");
    if (field.current) field.current.value = "";
    dispatch(getTrainingList(""));
  };
  const filter = () => dispatch(getTrainingList(nameLike));
  const filterOnEnter = (event: KeyboardEvent) => {
    // An Enter that only confirms a composition, as when typing Japanese, must not start a search.
    if (event.key !== "Enter" || event.nativeEvent.isComposing) return;
    event.preventDefault();
    filter();
  };
  // Compared with undefined, so that an id of 0 would also count as a chosen room, as it does
  // where PermissionList is drawn. In the phone app the class is there before a room is chosen.
  const isInRow = roomId !== undefined || flags.isNative;

  return (
    <div className={`training-permissions-list-container ${isInRow ? "is-row" : ""}`}>
      <ListSearchable
        label="Training"
        info={
          <InfoTip of="Training">
            Select a training/skill room below to select who can assign this room to others or select who can join each
            room
          </InfoTip>
        }
        items={training}
        selected={roomId}
        loading={listLoading.training}
        onClick={(id) => () => dispatch(getTrainingPermissions(id))}
        propRef={field}
        filterValue={nameLike}
        onInputChange={({ target }) => setNameLike(target.value)}
        onKeyPress={filterOnEnter}
        onFilterClick={(icon) => (icon === "clear" ? clear : filter)}
      />
      {roomId !== undefined && <PermissionList roomId={roomId} />}
    </div>
  );
}
