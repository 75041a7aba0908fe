// Before any screen that shows what members wrote.
import "app/_helpers/y/joinTexts";
import Loader from "app/_components/elements/Loader";
import { Unreachable } from "app/_components/lazyScreen";
import { request } from "app/_helpers/request";
import { ServiceError } from "app/_helpers/ServiceError";
import { useAppSelector } from "app/_reducers/store";
import { useEffect, useLayoutEffect, useState } from "react";
import type { InitialUserInfo } from "./initialUserInfo";
import { collections, create } from "./members";
import { injectCustomisation, startClient } from "./start";

/** The signed-in client: fetches what it needs to know of the member, draws the frame's element and starts in it. */
export default function AppLoader() {
  const { loading, app_settings } = useAppSelector((state) => state.appSettings);
  const [info, setInfo] = useState<InitialUserInfo>();
  const [attempt, setAttempt] = useState(1);
  const [hasFailed, setHasFailed] = useState(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt asks once
  useEffect(() => {
    if (loading) return;
    setHasFailed(false);
    // After signing in a newer record may be there already, or come later: it stays.
    ZELTO.appSettings ??= app_settings;
    create(collections, {});
    request<InitialUserInfo>("/views.json?load_inital_user_information=1").then(
      (answer) => {
        if (answer.error) return;
        // The organisation's script finds the settings and no screen yet.
        injectCustomisation(app_settings);
        setInfo(answer);
      },
      (failure) => {
        // A session that has ended reloads the page.
        if (!(failure instanceof ServiceError && failure.status === 401)) setHasFailed(true);
      },
    );
  }, [loading, attempt]);

  // In the same task that puts the element into the page: nobody sees it empty.
  useLayoutEffect(() => {
    if (!info) return;
    try {
      startClient(info);
    } catch (failure) {
      reportError(failure);
      setHasFailed(true);
    }
  }, [info]);

  if (hasFailed) return <Unreachable retry={info ? undefined : () => setAttempt(attempt + 1)} />;
  return (
    <Loader loading={!info} size="3x">
      <div id="client" className="cssFadeIn noPM" />
    </Loader>
  );
}
