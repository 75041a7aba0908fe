/*
 * Lists the permissions that groups hold on one room, and lets the user remove them or add new
 * ones. Rows and groups come from the trainingPermissionsDashboard slice, while the room id from
 * the parent serves only to add. Adding opens a confirm dialog whose fields write into plain
 * variables of that click, and the confirm function reads them when it runs. Removing goes
 * straight from a row to the store, without a dialog.
 */
import { openModal } from "app/_actions/modalActions";
import { addTrainingPermission, removeTrainingPermission } from "app/_actions/trainingPermissionsActions";
import Icon from "app/_components/elements/Icon";
import { passFocus } from "app/_helpers/passFocus";
import { t } from "app/_helpers/translator";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import type { TrainingPermission, TrainingRole } from "app/types/training";
import { CheckBox, ListGeneric } from "../../Components/DashboardComponents";
import { InfoTip } from "./InfoTip";

/**
 * The order here is the order of the check boxes and also of the roles that are sent. A new role
 * needs its translation key here before the dialog offers it.
 */
const roles: [role: TrainingRole, phrase: string][] = [
  ["assign_training", "can_assign"],
  ["join_training", "can_join"],
];

function PermissionRow({ permission }: { permission: TrainingPermission }) {
  const dispatch = useAppDispatch();
  const { group_name } = permission.permission_info;
  // For a role that is not in the table, the empty array leaves phrase undefined, so the row shows
  // an empty role cell instead of throwing.
  const [, phrase] = roles.find(([role]) => role === permission.role) ?? [];
  // Includes the group's name, so that a screen reader can tell the remove buttons of different
  // rows apart.
  const remove = `${t("remove")} ${group_name}`;
  return (
    <div className="genericControllableItem">
      <span className="training-permissions-group" title={group_name}>
        {group_name}
      </span>
      <span className="training-permissions-role">{phrase && t(phrase)}</span>
      <button
        type="button"
        className="iconButton"
        title={t("remove")}
        aria-label={remove}
        onClick={({ currentTarget }) => {
          // Comes before the dispatch, while the button still stands in its section. Once the
          // store drops the permission, the row and its button are gone.
          passFocus(currentTarget, "section");
          dispatch(removeTrainingPermission(permission));
        }}
      >
        <Icon name="xmark" />
      </button>
    </div>
  );
}

/** What groups may do with the chosen room. */
export default function PermissionList({ roomId }: { roomId: number }) {
  const dispatch = useAppDispatch();
  const { permissions, groups, listLoading } = useAppSelector((state) => state.trainingPermissionsDashboard);

  const add = () => {
    // These are variables and not state, so picking and ticking draw nothing anew. Each click on
    // the add button makes a fresh pair, shared by the confirm function and the body below.
    let groupId = "";
    const ticked = new Set<TrainingRole>();
    const confirm = () => {
      // Follows the order of the table and not that of the ticks: ticking join_training first and
      // assign_training second still gives assign_training, join_training.
      const chosen = roles.map(([role]) => role).filter((role) => ticked.has(role));
      // A falsy groupId stops the dispatch, which keeps a permission without a group from being
      // requested.
      if (groupId) dispatch(addTrainingPermission({ roomId, groupId, roles: chosen }));
    };
    // Built once per click, so an open dialog keeps the groups known at that moment. The select
    // and the check boxes keep their own display, as no redraw would bring them a new value.
    const body = (
      <div className="training-permissions-dialog">
        <select
          aria-label="Select a Group"
          defaultValue=""
          onChange={({ target }) => {
            groupId = target.value;
          }}
        >
          <option value="" disabled>
            Select a Group
          </option>
          {groups.map(({ group_id, group_name }) => (
            <option key={group_id} value={group_id}>
              {group_name}
            </option>
          ))}
        </select>
        <div className="checkboxstuff">
          {roles.map(([role, phrase]) => (
            <CheckBox
              key={role}
              label={t(phrase)}
              handleChange={({ target }) => {
                // The set starts empty just as CheckBox does, and follows target.checked, so the
                // two agree after each change.
                if (target.checked) ticked.add(role);
                else ticked.delete(role);
              }}
            />
          ))}
        </div>
      </div>
    );
    dispatch(
      openModal("CONFIRM", {
        title: "Select Group & Permission Level",
        buttonText: t("confirm"),
        buttonFunc: confirm,
        body,
      }),
    );
  };

  return (
    <ListGeneric
      label="Manage Permissions"
      info={
        <InfoTip of="Manage Permissions">
          <span>
            <b>Assign</b> = If user has direct reports, they can now select and assign this room to them via the Assign
            Training Page
          </span>
          <span>
            <b>Join</b> = Users can now add this room to their training plan by clicking Add Courses on the My Training
            page
          </span>
        </InfoTip>
      }
      loading={listLoading.permissions}
      items={permissions.map((permission) => <PermissionRow key={permission.permission_id} permission={permission} />)}
      showExtraTop
      extraTop={
        <button type="button" className="button training-permissions-add" onClick={add}>
          + Add New
        </button>
      }
    />
  );
}
