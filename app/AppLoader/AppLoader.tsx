// Before any screen that shows what members wrote.
import "app/_helpers/y/joinTexts";
import Loader from "app/_components/elements/Loader";
import { Unreachable } from "app/_components/lazyScreen";
import { getAuthHeaders } from "app/_helpers/auth";
import { requestOrThrow } from "app/_helpers/request";
import { ServiceError } from "app/_helpers/ServiceError";
import { useAppSelector } from "app/_reducers/store";
import { useEffect, useInsertionEffect, useLayoutEffect, useState } from "react";
import type { InitialUserInfo } from "./initialUserInfo";
import { collections, create } from "./members";
import { injectCustomisation, startClient } from "./start";
import "app/_css/frameIcons.css";

/** The signed-in client: asks what there is to know of the member, and starts in the element that it draws. */
export default function AppLoader() {
  const { loading, app_settings } = useAppSelector((state) => state.appSettings);
  const [info, setInfo] = useState<InitialUserInfo>();
  const [hasFailed, setHasFailed] = useState(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a failure asks again when it has been taken back
  useEffect(() => {
    if (loading || hasFailed || info) return;
    // Right after signing in the member's own record comes later, or was quicker than this screen: it stays.
    ZELTO.appSettings ??= app_settings;
    create(collections);
    requestOrThrow<InitialUserInfo | undefined>("/views.json?load_inital_user_information=1", {
      headers: getAuthHeaders(),
    }).then(
      (answer) => (answer ? setInfo(answer) : setHasFailed(true)),
      // A session that has ended is about to reload the page.
      (failure) => setHasFailed(!(failure instanceof ServiceError && failure.status === 401)),
    );
  }, [loading, hasFailed]);

  // The organisation's script finds the settings, and no screen yet.
  useInsertionEffect(() => {
    if (info) injectCustomisation(app_settings);
  }, [info, app_settings]);

  // In the task that puts the element into the page: nobody sees it empty.
  useLayoutEffect(() => {
    if (!info) return;
    try {
      startClient(info);
    } catch (failure) {
      reportError(failure);
      setHasFailed(true);
    }
  }, [info]);

  // What is half started cannot start again: only a new page helps then.
  if (hasFailed) return <Unreachable retry={info ? undefined : () => setHasFailed(false)} />;
  return (
    <Loader loading={!info} size="3x">
      <div id="client" className="cssFadeIn noPM" />
    </Loader>
  );
}
