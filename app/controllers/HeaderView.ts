import { View } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { userAvatar } from "app/_helpers/y/people";
import jQuery from "jquery";

/** The member's picture in the header. It also loads the page beside the home feed when the member comes there. */
export class HeaderView extends View {
  constructor() {
    super({ el: "#headerBar" });
    this.listenTo(ZELTO.loops, "switched", this.loopSwitch);
    // The list's title is in the bar below the header.
    jQuery("#headerBarSection").on("tap", "#altSubHeader", () => ZELTO.tweens.onList());
  }

  updateUserInfo(): void {
    const member = { ...ZELTO.store.getState().userSettings };
    this.$("#headerAvatar")
      .html(
        String(html`${userAvatar(member, 30, 30, "navAvatar")}<span id="openUserOptions" aria-hidden="true">▼</span>`),
      )
      .css("display", "grid");
    ZELTO.suView.show();
  }

  newPost(): void {
    const { postEditView } = ZELTO;
    if (postEditView.trayOpened) {
      postEditView.closeEditor();
      return;
    }
    postEditView.loadEditorNew();
    postEditView.editing = 0;
    ZELTO.hooks.trigger("create", "create");
  }

  loopSwitch(room: number | string): void {
    if (room === 0) ZELTO.homeView.load();
  }
}

declare global {
  interface Zelto {
    headerView: HeaderView;
  }
}
