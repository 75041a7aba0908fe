/*
 * Lays out the page for cloud accounts and their apps, with all its data from the `platform` state
 * of the store. A loader stands in for the whole page while `loading` is set. Picking an account
 * dispatches its id, and once the id is not empty the tools and the table for its apps appear. New
 * accounts and apps are made in dialogs, whose forms have the lists loaded again themselves.
 */
import { openGenericModal } from "app/_actions/modalActions";
import { getPlatformApps, pickPlatformAccount } from "app/_actions/platformActions";
import Icon from "app/_components/elements/Icon";
import Loader from "app/_components/elements/Loader";
import IconButton from "app/_components/FormElements/IconButton";
import Label from "app/_components/FormElements/Label";
import Select from "app/_components/FormElements/Select";
import HeaderBar from "app/_components/RightPanelElements/HeaderBar";
import { t } from "app/_helpers/translator";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import AccountForm from "./AccountForm";
import MiniAppForm from "./MiniAppForm";
import MiniAppsTable from "./MiniAppsTable";
import "app/_css/admin/platform.css";

const addIcon = "circle-plus";

/** Here administrators register cloud accounts, and run the organisation's own applications in them. */
export default function PlatformDashboard() {
  const { loading, pickedAccountId } = useAppSelector((state) => state.platform);
  if (loading) return <Loader loading />;
  return (
    <div className="platform">
      <HeaderBar title="MiniApp Management" icon={<Icon name="cubes" />} styles={{ minWidth: 0 }} />
      <div className="platform-content">
        <AccountRow />
        {pickedAccountId !== "" && <Apps />}
      </div>
    </div>
  );
}

/**
 * Reads the store itself and so needs no props. The picked id is not kept here: the select shows
 * what the store holds, and a choice only takes effect through the dispatch.
 */
function AccountRow() {
  const dispatch = useAppDispatch();
  const { accounts, pickedAccountId } = useAppSelector((state) => state.platform);
  const addAccount = () =>
    dispatch(openGenericModal({ title: "New Account", showButton: false, body: <AccountForm /> }));
  return (
    <div className="platform-row">
      <Label htmlFor="platformAccount" styles={{ margin: 0 }}>
        Select Account
      </Label>
      <Select
        id="platformAccount"
        placeholder="Select Account"
        value={pickedAccountId}
        options={accounts.map(({ platform_account_id, account_name }) => ({
          key: platform_account_id,
          value: platform_account_id,
          label: account_name,
        }))}
        onChange={({ target }) => dispatch(pickPlatformAccount(target.value))}
        style={{ flex: 1, minWidth: 0, margin: 0 }}
      />
      <IconButton icon={addIcon} title="Create Account" onClick={addAccount} />
    </div>
  );
}

/**
 * Works with two ids. Creating and refreshing use the picked account, whereas the table gets
 * `appsAccountId`, which is stored along with the apps, so that requests for a row name the
 * account its app belongs to even if another one is picked.
 */
function Apps() {
  const dispatch = useAppDispatch();
  const { apps, appsLoading, appsAccountId, pickedAccountId } = useAppSelector((state) => state.platform);
  // The form gets the account that is picked at the moment of the press.
  const addMiniApp = () =>
    dispatch(
      openGenericModal({
        title: "New Mini App",
        showButton: false,
        body: <MiniAppForm accountId={pickedAccountId} />,
      }),
    );
  // Loading only turns the icon and sets `aria-busy`; the table stays in place, so open rows
  // survive a refresh. Its key makes a new table for another account, which starts with the first
  // page, no order and closed rows. An empty list draws no table at all.
  return (
    <>
      <div className="platform-row platform-tools">
        <button type="button" className="platform-tool" onClick={addMiniApp}>
          <Icon name={addIcon} /> Create App
        </button>
        <button
          type="button"
          className="platform-tool"
          title={t("refresh")}
          aria-label={t("refresh")}
          aria-busy={appsLoading}
          onClick={() => dispatch(getPlatformApps(pickedAccountId))}
        >
          <Icon name={`rotate-right ${appsLoading ? "fa-spin" : ""}`} />
        </button>
      </div>
      {apps.length > 0 && <MiniAppsTable key={appsAccountId} apps={apps} account_id={appsAccountId} />}
    </>
  );
}
