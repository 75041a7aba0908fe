/*
 * Shows the state of one app's tasks below its table row, with buttons that open a dialog for each
 * thing to view or change. The details come from `useMiniAppDetails`; until they are there, a
 * loader or an offer to retry takes the place of the panel. A confirmed change closes its dialog,
 * is sent, and on success has the details loaded afresh. Redeploying and deleting load the
 * account's list of apps instead. What was typed or chosen in the endpoint and group dialogs is
 * kept beside the details, so that it is there when the dialog opens again.
 */
import type { CSSObject } from "@emotion/react";
import { hideModal, openGenericModal } from "app/_actions/modalActions";
import { getPlatformApps } from "app/_actions/platformActions";
import Loader from "app/_components/elements/Loader";
import Button from "app/_components/FormElements/Button";
import LoadFailed from "app/_components/Lists/LoadFailed";
import { useSending } from "app/_helpers/hooks";
import { mergeList } from "app/_helpers/othersChanges";
import { tellFailure } from "app/_helpers/tellFailure";
import { useAppDispatch } from "app/_reducers/store";
import { settings } from "app/settings";
import type { GroupHit } from "app/types/lookup";
import type { PlatformAccount } from "app/types/platform";
import type { ReactNode } from "react";
import DeployDialog from "../Components/DeployDialog";
import DockerDetails from "../Components/DockerDetails";
import EndpointForm from "../Components/EndpointForm";
import GroupSelection from "../Components/GroupSelection";
import MiniAppInfo from "../Components/MiniAppInfo";
import RoomsInfo, { type RoomKind } from "../Components/RoomsInfo";
import { displayOf, groupsOf } from "../Utils/miniAppDetails";
import type { MiniAppRow } from "../Utils/miniAppRow";
import { sendChange } from "../Utils/sendChange";
import { useMiniAppDetails } from "../Utils/useMiniAppDetails";
import DatabaseInfoController from "./DatabaseInfoController";

const filled: CSSObject = { margin: 0 };
const plain: CSSObject = {
  ...filled,
  background: "var(--paper)",
  color: "var(--theme-ink-a)",
  boxShadow: "inset 0 0 0 1px var(--field-edge)",
};
/**
 * The later `color` replaces the one from `plain`; the rest of the look is shared.
 */
const deleting: CSSObject = { ...plain, color: "#d92b27" };

/** The panel of a lower row would open below the edge of the table. */
const bringIntoView = (content: HTMLElement | null) => content?.parentElement?.scrollIntoView({ block: "nearest" });

interface Props {
  row: MiniAppRow;
  account_id: PlatformAccount["platform_account_id"];
}

/** An app's details, and what administrators can do with it. Dialogs show the details of the time when they open. */
export default function MiniAppsDetails({ row, account_id }: Props) {
  const dispatch = useAppDispatch();
  const { known, hasFailed, refresh, keep, ask } = useMiniAppDetails(row, account_id);
  // For app 7 of account 3, the subject "apps" gives `/apps/3/platform/7.json`. A query has to be
  // added behind this.
  const pathOf = (subject: string) => `/${subject}/${account_id}/platform/${row.id}.json`;

  // Needs no `refresh`: the new list brings a new row, and with it the details are loaded again.
  // This hook has to stay above the early returns, as hooks must run in the same order at each
  // render.
  const redeploying = useSending(async () => {
    const isStarted = await sendChange(pathOf("process_app_creation"), { method: "PUT" });
    if (isStarted) await dispatch(getPlatformApps(account_id));
  });

  // Has to come before the loader, since `known` is undefined in both cases and a failure would
  // look like endless loading.
  if (hasFailed) return <LoadFailed retry={refresh} />;
  if (!known) return <Loader loading width={100} />;

  const { details, endpoint, groups } = known;
  const { tasks } = details;
  // The loaded metadata goes last, so where both have a field, such as the MySQL record, it wins
  // over the row from the list.
  const app = { ...row, ...details.metadata };
  const { id, name, status } = app;

  const open = (title: string, body: ReactNode) => dispatch(openGenericModal({ title, body, showButton: false }));
  // The dialog closes before the answer is there; a failure shows up as a toast. Only a success
  // refreshes, which drops `known` with all kept input, so after a refusal the input is still
  // there.
  const change = async (subject: string, options: RequestInit, query = "") => {
    dispatch(hideModal());
    if (await sendChange(pathOf(subject) + query, options)) refresh();
  };

  // The number of tasks travels in the query, not in a body: `?task_count=0` or `?task_count=1`.
  const confirmDeploy = (taskCount: 0 | 1) => change("deploy_service", { method: "PUT" }, `?task_count=${taskCount}`);
  const confirmEndpoint = (typed: string) => {
    if (!typed) return dispatch(hideModal());
    // The typed path is kept: if it is refused, the dialog shows it again, whatever was loaded meanwhile.
    keep({ endpoint: typed });
    // Blanks around the path are cut off only for sending; the kept text stays as typed.
    return change("set_app_endpoint", { method: "POST", body: JSON.stringify({ app_endpoint: typed.trim() }) });
  };
  // Sends the whole list of groups, not just the difference. The groups are therefore read anew
  // first, and the choice is merged with what the dialog started from and what is present now.
  // `details` is still that of the render which opened the dialog, and so serves as the starting
  // point.
  const confirmGroupPermissions = async (chosen: GroupHit[]) => {
    keep({ groups: chosen });
    const present = await ask().catch(tellFailure);
    // Without the present groups nothing is sent. The dialog is not closed here, as that happens
    // in `change`.
    if (!present) return;
    const groupsIn = ({ metadata }: typeof details) => groupsOf(metadata.groups);
    // Numbers make an id given as text equal to the same id given as a number: "12" and 12 are one
    // group.
    const idOf = ({ group_id }: GroupHit) => Number(group_id);
    const group_ids = mergeList(chosen, groupsIn(details), groupsIn(present), idOf).map(idOf);
    return change("add_mini_app_permission", { method: "POST", body: JSON.stringify({ group_ids }) });
  };
  // Does not go through `change`, whose refresh would ask for the details of an app that is gone.
  // The list is loaded instead.
  const confirmDelete = async () => {
    dispatch(hideModal());
    if (await sendChange(pathOf("apps"), { method: "DELETE" })) await dispatch(getPlatformApps(account_id));
  };
  // Returns the handler for a press instead of acting at once. Room 5 leads to `/rooms/5/chat` if
  // its kind is "chat", and to `/loops/5/posts` otherwise.
  const navigateToRoom = (roomId: number | string, kind: RoomKind) => () => {
    dispatch(hideModal());
    const path = kind === "chat" ? `/rooms/${roomId}/chat` : `/loops/${roomId}/posts`;
    ZELTO.appRouter.navigate(path, { trigger: true });
  };

  const deployMiniApp = () =>
    open(`Deploy ${name}`, <DeployDialog status={status} tasks={tasks} deploy={confirmDeploy} />);
  const setAppEndpoint = () =>
    open(
      "",
      <EndpointForm endpoint={endpoint} onChange={(typed) => keep({ endpoint: typed })} confirm={confirmEndpoint} />,
    );
  const setGroupsForApp = () =>
    open(
      "",
      <GroupSelection
        groups={groups}
        onChange={(chosen) => keep({ groups: chosen })}
        confirm={confirmGroupPermissions}
      />,
    );
  const deleteMiniApp = () =>
    open(
      `Delete ${name}`,
      <>
        <div>Are you sure you would like to delete {name} ?</div>
        <Button type="delete" onClick={confirmDelete}>
          Confirm Delete
        </Button>
      </>,
    );
  const viewDatabaseInfo = () => open("Database Information", <DatabaseInfoController databases={app} />);
  const viewDockerInfo = (ecr_url: string) => open("Docker", <DockerDetails info={{ ecr_url }} />);
  const viewRoomsInfo = () => open("Rooms", <RoomsInfo rooms={app.rooms ?? {}} action={navigateToRoom} />);
  // `appInfo` is fixed at opening, while `readPresent` asks the service at each call, so the
  // dialog can compare the two.
  const viewAppInfo = () =>
    open(
      "MiniApp Display Details",
      <MiniAppInfo
        appName={name}
        account_id={account_id}
        mini_app_id={id}
        appInfo={displayOf(details)}
        refresh={refresh}
        readPresent={async () => displayOf(await ask())}
      />,
    );
  const viewDocs = () => {
    const body = (
      <iframe
        src={settings.miniAppDocs}
        title="Documentation"
        style={{ width: "100%", height: "calc(100vh - 200px)", border: 0 }}
      />
    );
    const wrapperStyle = { width: "100%" };
    dispatch(openGenericModal({ title: "Documentation", body, wrapperStyle, showButton: false }, true));
  };

  const action = (label: string, act: () => void, styles = plain) => (
    <Button type="button" onClick={act} styles={styles}>
      {label}
    </Button>
  );
  const { ecr_url, initial_build_error } = app;
  // The ref function is defined outside the component and so stays the same. React calls it when
  // this element appears, after the loader has gone, and not at every render; an open panel does
  // not scroll again when its state changes.
  return (
    <div ref={bringIntoView}>
      {status === "error" && initial_build_error && (
        <div className="platform-failure">
          <span className="platform-failure-text">
            Error in deployment [{initial_build_error}] check your aws configuration and attempt to redeploy.
          </span>
          <Button
            type="button"
            onClick={() => redeploying.send()}
            showLoader={redeploying.isSending}
            styles={{ ...plain, width: "auto" }}
          >
            Redeploy
          </Button>
        </div>
      )}
      <p>Tasks Running: {tasks?.runningCount || 0}</p>
      <p>Latest Event: {tasks?.lastEvent || "No recent Events"}</p>
      {tasks && tasks.desiredCount !== tasks.runningCount && <p role="status">Processing Deployment...</p>}
      <div className="platform-actions">
        <div>
          {(app.mysql_database_info || app.postgresql_database_info) &&
            action("Database Credentials", viewDatabaseInfo)}
          {ecr_url && action("Docker Details", () => viewDockerInfo(ecr_url))}
          {app.room_count !== 0 && action("Rooms", viewRoomsInfo)}
          {action("MiniApp Display Details", viewAppInfo)}
          {action("MiniApp Tracking Docs", viewDocs)}
        </div>
        <div>
          {status === "ready" && action("Deploy MiniApp", deployMiniApp, filled)}
          {action("Set MiniApp Endpoint", setAppEndpoint)}
          {action("Group Permissions", setGroupsForApp)}
          {action("Delete MiniApp", deleteMiniApp, deleting)}
        </div>
      </div>
    </div>
  );
}
