import { View } from "app/_classes/View";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { registerTemplates, render } from "app/_helpers/render";
import { sanitize } from "app/_helpers/sanitize";
import { imageSize } from "app/_helpers/y/people";
import { richText } from "app/_helpers/y/richText";
import type { Loop } from "app/_models/Loop";
import loopInfoView from "app/_templates/post-view/loop/loopInfoView.html?raw";
import { rulesOf } from "app/controllers/roomRules";
import type { FormTypeName } from "app/types/forms";
import type { Folder } from "app/types/rooms";
import jQuery from "jquery";
import { hasMoreTab, type TabRights, tabsOf } from "./tabs";
import "app/_css/post-view/loop-info-view.css";

registerTemplates({ loopInfoView });

type Id = number | string;

export interface FolderEntry extends Pick<Folder, "folder_id" | "folder_hashtag" | "name"> {
  form_type_name: FormTypeName;
  /** E-mails to this address become posts in the folder. */
  email: string;
}

const shownOwners = 10;

function toEntry({ folder_id, folder_hashtag, name, form_id, email_address }: Folder): FolderEntry {
  const form_type_name = ZELTO.forms.get(form_id)?.get("form_type_name") ?? "";
  return { folder_id, folder_hashtag, name, form_type_name, email: email_address };
}

/** Shows a room's page: picture, tabs, folders, rules, controls and owners. */
export class LoopViewBase extends View {
  declare model: Loop;
  folders: FolderEntry[] = [];
  /** How often the page has been drawn since the room was loaded. */
  count = 0;
  private isForAdministrators = false;

  constructor() {
    super({ el: "#infoViewContent" });
    ZELTO.store.subscribe(() => this.followRights());
  }

  /**
   * Shows a room. With `silent`, only the page is drawn: the member stays where they are, and the bar above keeps its
   * title.
   */
  loadLoop(room: Loop, _folder?: unknown, silent = false): void {
    this.stopListening();
    this.model = room;
    this.count = 0;
    this.folders = (recordsIn(room.get("folders")) as unknown as Folder[]).map(toEntry);
    if (!silent) {
      // `ZELTO.loops` selects the room right after this call, which draws the page a second and last time.
      this.listenToOnce(room, "change:selected", this.render);
      this.showInBar();
    }
    this.listenTo(room, "change:admins", this.drawOwners);
    this.render();
    document.querySelector("#infoView .scrollablePadB")?.scrollTo(0, 0);
    if (ZELTO.appRouter.navLevel === 2) ZELTO.subHeader.listDetailsToggle();
  }

  /**
   * Shows the room's name in the bar above. If the member has moved on to another list, the bar keeps that list's
   * title.
   */
  private showInBar(): void {
    const room = this.model;
    if (!looselyEqual(ZELTO.appRouter.currentLoop, room.id)) return;
    ZELTO.subHeader.loadLoop(room);
    const showProgress = () => {
      const { total_training = 0, total_training_complete = 0 } = room.attributes;
      if (total_training && total_training_complete)
        ZELTO.subHeader.redrawProgressBar(total_training, total_training_complete);
    };
    showProgress();
    this.listenTo(room, "change:total_training_complete", showProgress);
  }

  /**
   * The second drawing is announced. Tabs and plug-ins that replace the page's content wait for this event, because
   * nothing is drawn over them after it.
   */
  override render(): this {
    const { model } = this;
    this.draw();
    ZELTO.tweens.doneInfoLoading();
    this.count += 1;
    if (this.count === 2) ZELTO.hooks.trigger("loopView", "render", model.id, model);
    ZELTO.loopModal.start(model.id);
    return this;
  }

  private draw(): void {
    this.removeTabContents();
    this.$el.html(render("loopInfoView", this.templateData()));
  }

  /** Names the room's present owners. Whatever else the page shows stays, such as an open tab. */
  private drawOwners(): void {
    const owners = this.$(`> #loop${this.model.id} #roomOwners`);
    if (!owners.length) return;
    owners.replaceWith(jQuery("<div>").html(render("loopInfoView", this.templateData())).find("#roomOwners"));
  }

  /**
   * Draws the page again when the member's rights arrive or change: those of a new room's owner may come after its
   * first drawing.
   */
  private followRights(): void {
    const { id } = this.model ?? {};
    if (!id || ZELTO.userSettingsUtils.isAdminOfRoom(id) === this.isForAdministrators) return;
    // The pane may show another screen.
    if (!this.$(`> #loop${id}`).length) return;
    const tab = this.$(".barTab.active").attr("data-tab") ?? "details";
    this.draw();
    if (tab !== "details") this.openTab(tab);
  }

  private templateData(): object {
    const room = this.model.attributes;
    const rights = this.tabRights();
    const { isAdministrator } = rights;
    this.isForAdministrators = isAdministrator;
    return {
      ...room,
      room,
      description: sanitize(richText(room.description ?? "")),
      folders: this.folders,
      owners: room.admins?.slice(0, shownOwners) ?? [],
      rules: rulesOf(room, isAdministrator),
      tabs: tabsOf(rights),
      hasMoreTab: hasMoreTab(rights),
      hasLessons: this.isTrainingFormEnabled(),
      isAdministrator,
      isAppAdmin: ZELTO.userSettingsUtils.isAppAdmin(),
      banner: room.loop_data?.loop_bg && imageSize(room.loop_data.loop_bg, 1200, 0, 0),
    };
  }

  private tabRights(): TabRights {
    const { isAdminOfRoom, isTeamAdmin } = ZELTO.userSettingsUtils;
    const isAdministrator = isAdminOfRoom(this.model.id);
    return {
      types: this.folders.map(({ form_type_name }) => form_type_name),
      containsTraining: this.shouldShowTrainingTab(),
      isAdministrator,
      seesAnalytics: isAdministrator || isTeamAdmin(),
    };
  }

  // Questions about a room's folders, for plug-ins and other screens

  /** Whether a folder of the room has posts whose type begins with `prefix`. */
  isTypeLikeEnable(roomId: Id, prefix: string): boolean {
    return ZELTO.folders.foldersViewableInLoop(Number.parseInt(String(roomId), 10)).some((folder) =>
      ZELTO.forms
        .get(folder.get("form_id") ?? 0)
        ?.get("form_type_name")
        ?.startsWith(prefix),
    );
  }

  shouldShowTicketingTab(): boolean {
    return this.isTypeLikeEnable(this.model.id, "help_desk");
  }

  isTrainingFormEnabled(): boolean {
    return this.folders.some(({ form_type_name }) => form_type_name === "training");
  }

  shouldShowTrainingTab(): boolean {
    return this.isTrainingFormEnabled() || Boolean(this.model.get("contains_training"));
  }

  // Kept for plug-ins; the page itself has links to these places

  editRoomNew(page = 1): void {
    ZELTO.appRouter.navigate(`/rooms/${this.model.id}/edit?page=${page}`, { trigger: true });
  }

  viewArchivedPosts(): void {
    ZELTO.appRouter.navigate(`/archived/${this.model.id}`, { trigger: true });
  }

  // Methods that the mixins call on each other

  navigateToTab(_tab: string): void {}
  openTab(_tab: string): void {}
  removeTabContents(): void {}
  loadTasks(): void {}
}
