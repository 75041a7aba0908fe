// `y` gets its functions for texts before any screen shows what members wrote.
import "app/_helpers/y/joinTexts";
import Loader from "app/_components/elements/Loader";
import LoadFailed from "app/_components/Lists/LoadFailed";
import { getAuthHeaders } from "app/_helpers/auth";
import { ownText } from "app/_helpers/ownTexts";
import { requestOrThrow } from "app/_helpers/request";
import { ServiceError } from "app/_helpers/ServiceError";
import { useAppSelector } from "app/_reducers/store";
import { useEffect, useInsertionEffect, useLayoutEffect, useState } from "react";
import type { InitialUserInfo } from "./initialUserInfo";
import { collections, create } from "./members";
import { injectCustomisation, startClient } from "./start";
import "app/_css/frameIcons.css";

/** The signed-in client: loads the member's data, and starts in the element that it draws. */
export default function AppLoader() {
  const { loading, app_settings } = useAppSelector((state) => state.appSettings);
  const [info, setInfo] = useState<InitialUserInfo>();
  const [hasFailed, setHasFailed] = useState(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: "reload" takes the failure back, which asks again
  useEffect(() => {
    if (loading || hasFailed || info) return;
    // Right after signing in, the settings are fetched anew. If they arrived before this screen, they stay.
    ZELTO.appSettings ??= app_settings;
    create(collections);
    requestOrThrow<InitialUserInfo | undefined>("/views.json?load_inital_user_information=1", {
      headers: getAuthHeaders(),
    }).then(
      (answer) => (answer ? setInfo(answer) : setHasFailed(true)),
      // When the session has ended, the page is about to be loaded anew.
      (failure) => setHasFailed(!(failure instanceof ServiceError && failure.status === 401)),
    );
  }, [loading, hasFailed]);

  // The organisation's script runs when the settings are there, and before any screen is.
  useInsertionEffect(() => {
    if (info) injectCustomisation(app_settings);
  }, [info, app_settings]);

  // The client starts in the task that puts its element into the page, so that nobody sees the element empty.
  useLayoutEffect(() => {
    if (!info) return;
    try {
      startClient(info);
    } catch (failure) {
      reportError(failure);
      setHasFailed(true);
    }
  }, [info]);

  // A client that is half started cannot start again: only loading the page anew helps.
  if (hasFailed) {
    return <LoadFailed retry={info ? undefined : () => setHasFailed(false)}>{ownText("part_not_loaded")}</LoadFailed>;
  }
  return (
    <Loader loading={!info} size="3x">
      <div id="client" className="cssFadeIn noPM" />
    </Loader>
  );
}
