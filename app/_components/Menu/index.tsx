import Icon from "app/_components/elements/Icon";
import { useAppSelector } from "app/_reducers/store";
import "app/_css/client-main/menu.css";

/** The way home and to the member's rooms. */
export default function Menu() {
  const { links_info } = useAppSelector((state) => state.menu);
  const { cdn_url } = useAppSelector((state) => state.appSettings.app_settings);
  const rooms = Object.values(links_info).filter(({ loop_id }) => loop_id !== undefined);
  return (
    <div className="menuLinks">
      <a id="navLinkHome" className="navLink appLink" href="/">
        <Icon name="house" className="fa-trayIcon" />
        {ZELTO.___.t("home")}
      </a>
      {rooms.map(({ key, name, icon, loop_id }) => (
        <a key={key} id={`navLink${key}`} className="navLink appLink" href={`/loops/${loop_id}/posts`}>
          {icon ? (
            <img className="trayIcon" src={`${cdn_url}/${icon}`} alt="" />
          ) : (
            <span className="trayIcon">{name[0]}</span>
          )}
          {name}
        </a>
      ))}
    </div>
  );
}
