import { View } from "app/_classes/View";
import { registerTemplates, render } from "app/_helpers/render";
import { whileHere } from "app/_helpers/visit";
import { flags, MOBILE } from "app/_helpers/y/platform";
import homePageTemplate from "app/_templates/client-main/homePageTemplate.html?raw";
import userOptionsTemplate from "app/_templates/client-main/userOptionsTemplate.html?raw";
import jQuery from "jquery";
import { showNothing } from "./nothing";

registerTemplates({ homePageTemplate, userOptionsTemplate });

/** For now without the members whom one may act as. */
export class OptionsMenu extends View {
  constructor() {
    super({ el: "#client" });
  }

  override handlers() {
    const open = (address: string) => () => ZELTO.appRouter.navigate(address, { trigger: true });
    return {
      ...super.handlers(),
      "tap #optionsProfile": () => open(`/members/${ZELTO.store.getState().userSettings.user_id}/profiles`)(),
      "tap #liSubscriptions": open("/notifications/?type=subscribed&nav=1"),
      "tap #liNotifications": open("/notifications/?type=priority"),
      "tap #optionsLogout": () => ZELTO.appRouter.trigger("route:logout"),
    };
  }

  open(): void {
    if (this.$("#userOptionsMenu").length > 0) {
      this.close();
      return;
    }
    const userInfo = { ...ZELTO.store.getState().userSettings };
    this.$el.append(render("userOptionsTemplate", { userInfo, me: 0, isMobileNative: flags.isNative }));
    this.$(".sectionSwitch").remove();
  }

  close(): void {
    this.$("#userOptionsMenu").remove();
  }
}

/** For now without a page of a plug-in's own. */
export class HomeView extends View {
  constructor() {
    super({ el: "#infoViewContent" });
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap #homeMakeAPost": () => ZELTO.postEditView.loadEditorNew(),
      "tap #homeJoinALoop": () => ZELTO.appRouter.navigate("/loops?public=1", { trigger: true }),
      "tap #homeCreateALoop": () => ZELTO.appRouter.navigate("/rooms", { trigger: true }),
      "tap #viewAllMyFeatured": () => ZELTO.appRouter.navigate("/featured_posts", { trigger: true }),
      "tap #viewAllMyTasks": () => {
        const { first_name, last_name, alias } = ZELTO.store.getState().userSettings;
        const query = new URLSearchParams({
          q: "",
          form_id_i: String(ZELTO.forms.formIdOfType("task")),
          txt_assigned_to: `${first_name} ${last_name}`,
          assigned_to: String(alias),
        });
        ZELTO.appRouter.navigate(`/search?${query}`, { trigger: true });
      },
    };
  }

  load(): void {
    if (flags.device === MOBILE) return;
    jQuery.ajax({
      url: "/views.json?home=1",
      // Whoever goes elsewhere finds that screen's information here.
      signal: whileHere(),
      success: (data) => {
        if (!data.home) return;
        this.$el.html(render("homePageTemplate", data));
        ZELTO.hooks.trigger("render");
      },
    });
  }
}

export class SwitchUser {
  show(): void {}
}

export class NotificationSettingsView {
  render(): void {
    showNothing("infoViewContent");
  }
}

export class SubscribeSettingsView {
  render(): void {
    showNothing("infoViewContent");
  }
}

export class EmailSettingsView {
  render(): void {}
}

declare global {
  interface Zelto {
    optionsMenu: OptionsMenu;
    homeView: HomeView;
    suView: SwitchUser;
    notificationSettingsView: NotificationSettingsView;
    subscribeSettingsView: SubscribeSettingsView;
    emailSettingsView: EmailSettingsView;
  }
}
