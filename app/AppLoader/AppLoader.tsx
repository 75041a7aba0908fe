// Before any screen that shows what members wrote.
import "app/_helpers/y/joinTexts";
import Loader from "app/_components/elements/Loader";
import { MessageBoxes } from "app/_components/MessageBoxes";
import { request, requestOrThrow } from "app/_helpers/request";
import { clearCookies, reload } from "app/_helpers/y/session";
import { useAppSelector } from "app/_reducers/store";
import { useEffect, useState } from "react";
import { type InitialUserInfo, startClassicLayer } from "./classicLayer";
import "app/_css/client-main/app-loader.css";

async function signOut(): Promise<void> {
  await requestOrThrow("/login.json", { method: "DELETE", body: "no_redirect=1" });
  clearCookies(["shared_key", "session_key"]);
  reload();
}

/** The signed-in shell: who is here, and the rooms he is a member of. */
export default function AppLoader() {
  const [rooms, setRooms] = useState<InitialUserInfo["loops"]>();
  const { app_name, cdn_url } = useAppSelector((state) => state.appSettings.app_settings);
  const { display_user_name } = useAppSelector((state) => state.userSettings);
  const { ___ } = ZELTO;

  useEffect(() => {
    const page = new AbortController();
    request<InitialUserInfo>("/views.json?load_inital_user_information=1", { signal: page.signal })
      .catch((): InitialUserInfo => ({}))
      .then((info) => {
        if (page.signal.aborted) return;
        startClassicLayer(info);
        setRooms(info.loops ?? []);
      });
    return () => page.abort();
  }, []);

  return (
    <div id="client">
      <MessageBoxes />

      <header id="headerBar">
        <strong>{app_name}</strong>
        <span>{display_user_name}</span>
        <button type="button" onClick={signOut}>
          {___.t("logout")}
        </button>
      </header>
      <main>
        <Loader loading={!rooms}>
          <ul className="room-list">
            {rooms?.map((room) => (
              <li key={room.loop_id}>
                {room.loop_icon ? (
                  <img src={`${cdn_url}/${room.loop_icon}`} alt="" />
                ) : (
                  <span className="room-initial">{room.name[0]}</span>
                )}
                {room.name}
              </li>
            ))}
          </ul>
        </Loader>
      </main>
    </div>
  );
}
