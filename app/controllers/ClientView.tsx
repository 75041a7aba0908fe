import { View } from "app/_classes/View";
import Menu from "app/_components/Menu";
import { mount } from "app/_helpers/mount";
import { toggleDropdown } from "app/_helpers/popup";
import { registerTemplates, render } from "app/_helpers/render";
import clientMainTemplate from "app/_templates/client-main/clientMainTemplate.html?raw";
import jQuery from "jquery";
import { Provider } from "react-redux";
import "app/_fonts/fonts.css";
import "app/_css/client-main/avatars.css";
import "app/_css/client-main/desktop-main.css";
import "app/_css/client-main/homepage.css";
import "app/_css/client-main/sub-header-bar.css";
import "app/_css/client-main/title-bar.css";
import "app/_css/client-main/user-options.css";

registerTemplates({ clientMainTemplate });

/** Draws the frame, once, and the left menu into it. All other screens fill its elements. */
export class ClientView extends View {
  /** The shade over the post list, which is replaced whenever the list draws its header. */
  $postListLoading = jQuery();
  readonly altSubHeaderMore: JQuery;

  constructor() {
    super({ el: "#client" });
    this.$el.addClass("noPM");
    this.render();
    this.altSubHeaderMore = this.$("#altSubHeaderMore");
    // The start page's background must not shine through the panes.
    setTimeout(() => jQuery(document.body).css({ backgroundColor: "#FFFFFF", backgroundImage: "none" }), 2000);
    // The forms arrive later than the frame.
    setTimeout(() => {
      this.$el.removeClass("cssFadeIn");
      const form = ZELTO.appSettings?.private_message_form_id;
      if (form && ZELTO.forms.get(form)) this.$el.removeClass("noPM");
    }, 1);
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap #menuShade": () => ZELTO.tweens.onList(),
      "tap #altSubHeaderMore": this.toggleMore,
      "tap .altSubHeaderItem": this.choose,
    };
  }

  private toggleMore(): void {
    toggleDropdown(this.$("#altSubHeaderDropdown"), this.altSubHeaderMore, 40);
  }

  private choose({ currentTarget }: JQuery.TriggeredEvent): void {
    if (currentTarget.id === "altSubHeaderInfoMobile") ZELTO.tweens.onInfo();
    else ZELTO.tweens.onList();
    this.toggleMore();
  }

  override render(): this {
    const { store } = ZELTO;
    this.$el.html(render("clientMainTemplate", store.getState().userSettings));
    const menu = this.$("#navView").get(0);
    if (menu) {
      mount(
        menu,
        <Provider store={store}>
          <Menu />
        </Provider>,
      );
    }
    this.$postListLoading = this.$("#postListLoading");
    return this;
  }
}

declare global {
  interface Zelto {
    clientView: ClientView;
  }
}
