type Id = number | string;

/** A plug-in's entry in the menu. Plug-in code makes them while the client starts. For now all open in the wide pane. */
export class PluginNavLink {
  constructor({ id, title, url, iconUrl }: { id: string; title: string; url: string; iconUrl?: string }) {
    const href = `${id}/${title.replaceAll(" ", "-")}`;
    ZELTO.navPlugins[id] = { key: id, id, uid: id, type: "plugin", name: title, title, href, icon: iconUrl };
    ZELTO.appRouter.registerAlias(href, `/routeLink${id}/0/plugins/0`);
    ZELTO.plugins = { ...ZELTO.plugins, [`routeLink${id}`]: { load: () => ZELTO.wideScreenView.openView(url) } };
  }
}

export const yframe = { init(): void {} };

export class NotificationsModal {}

export const notificationListActions = {
  displayMore(_id: Id, _updates: object[]): void {},
};

declare global {
  interface Zelto {
    PluginNavLink: typeof PluginNavLink;
    notificationsModal: NotificationsModal;
    notificationListActions: typeof notificationListActions;
  }
}
