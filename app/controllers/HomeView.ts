import { View } from "app/_classes/View";
import { safeAddress } from "app/_helpers/addresses";
import { markHandled } from "app/_helpers/DomLibrarySetup/requests";
import { html } from "app/_helpers/html";
import { loadFailed } from "app/_helpers/loadFailed";
import { registerTemplates, render } from "app/_helpers/render";
import { searchValue } from "app/_helpers/searchValue";
import { dayHere } from "app/_helpers/storedDay";
import { t } from "app/_helpers/translator";
import { whileHere } from "app/_helpers/visit";
import { flags, MOBILE } from "app/_helpers/y/platform";
import { getSharedKey } from "app/_helpers/y/session";
import homePageTemplate from "app/_templates/client-main/homePageTemplate.html?raw";
import type { HomePage } from "app/types/lists";
import jQuery from "jquery";

registerTemplates({ homePageTemplate });

/** Properties that plug-ins set on the utility object to replace the home page. */
interface HomeOfPlugin {
  home_url?: string;
  /** If it exists, whatever its value, the page does not need the member's key. */
  homeUrlNoSharedKey?: unknown;
}

/** The address with the member's key, by which the member is signed in to pages of plug-ins. */
function withKey(address: string, plugin: HomeOfPlugin): string {
  const needsKey = address.includes("plugincore") && !address.includes("shared_key");
  if (!needsKey || Object.hasOwn(plugin, "homeUrlNoSharedKey")) return address;
  return `${address}${address.includes("?") ? "&" : "?"}${getSharedKey()}`;
}

const go = (address: string) => ZELTO.appRouter.navigate(address, { trigger: true });

/** The page beside the home feed: a welcome, featured posts and the member's tasks, or the page of a plug-in. */
export class HomeView extends View {
  data: { home?: HomePage } = {};
  homeTemplate = (data: object): string => render("homePageTemplate", { ...data, dayHere });

  constructor() {
    super({ el: "#infoViewContent" });
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap #homeMakeAPost": () => ZELTO.postEditView.loadEditorNew(),
      "tap #homeJoinALoop": () => go("/loops?public=1"),
      "tap #homeCreateALoop": () => go("/rooms"),
      "tap #viewAllMyFeatured": () => go("/featured_posts"),
      "tap #viewAllMyTasks": this.loadMyTasks,
    };
  }

  load(): void {
    if (flags.device === MOBILE) return;
    const plugin = ZELTO.y as HomeOfPlugin;
    if (plugin.home_url) {
      plugin.home_url = withKey(plugin.home_url, plugin);
      const frame = html`<iframe id="homeIFrame" src="${safeAddress(plugin.home_url)}" title="${t("home")}"></iframe>`;
      this.homeTemplate = () => String(frame);
      this.render();
      return;
    }
    // The pane must not show another screen's content until the answer arrives.
    if (this.$("#homepage").length === 0) this.$el.empty();
    jQuery.ajax({
      url: "/views.json?home=1",
      dataType: "json",
      // If the member leaves, the request ends, because the pane then belongs to another screen.
      signal: whileHere(),
      success: (data) => {
        if (!data?.home) return;
        this.data = data;
        this.render();
      },
      error: (request) => {
        markHandled(request);
        loadFailed(this.el, () => this.load());
      },
    });
  }

  override render(): this {
    this.$el.html(this.homeTemplate(this.data));
    ZELTO.hooks.trigger("render");
    return this;
  }

  loadMyTasks(): void {
    const { first_name = "", last_name = "", alias } = ZELTO.store.getState().userSettings;
    const form = ZELTO.forms.formIdsOfType("task") || 0;
    const name = searchValue(`${first_name} ${last_name}`);
    go(`/search?q=&form_id_i=${form}&txt_assigned_to=${name}&assigned_to=${searchValue(alias)}`);
  }
}

declare global {
  interface Zelto {
    homeView: HomeView;
  }
}
