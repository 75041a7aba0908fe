import { renewForm } from "app/_actions/newForms";
import { t } from "app/_helpers/translator";
import "app/_css/search/tray.css";
import { isWide } from "app/_classes/RouteTweens";
import { View } from "app/_classes/View";
import { history } from "app/_helpers/DataLayerOverride";
import { html } from "app/_helpers/html";
import { keepTabInTray } from "app/_helpers/keepTabInTray";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { type SearchTerm, searchParameters, searchTerms } from "app/_helpers/searchTerms";
import { searchValue, withUrgency } from "app/_helpers/searchValue";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import { decodeEntities, decodeURIComponentSafe } from "app/_helpers/y/format";
import { flags, MOBILE } from "app/_helpers/y/platform";
import { datePicker } from "app/adapters/datePicker";
import type { SelectBox } from "app/adapters/selectBox";
import { isEqual } from "es-toolkit";
import { FieldSearch, type FieldSearchBase } from "./fieldSearch";
import { membersPicker, roomsPicker } from "./pickers";

/** Milliseconds, so that members see the tray react before the list changes. */
const searchDelay = 500;
const insideAttachments = -1;
const attachmentTypes = ["image", "video", "file"];
/** Whether a screen covers the list. A search that runs by itself changes the address, but not the route. */
function isListCovered(): boolean {
  const { lastRoute } = ZELTO.hooks;
  return !history.fragment.startsWith("search") && (isWide(lastRoute) || lastRoute === "memberManagementView");
}

const namesIn = (picker: SelectBox) =>
  picker
    .chosen()
    .map(({ text }) => searchValue(text))
    .join(" OR ");

const nameOfRoom = (id: number | string) => decodeEntities()(ZELTO.loops.get(id)?.get("name"));

/** The controls in the search tray. */
export class SearchControls extends View {
  /** The filters of the chosen form. */
  fields: FieldSearchBase[] = [];
  /** 1 while the tray changes its controls itself, so that no search is started. */
  autoFillLock: 0 | 1 = 0;

  private readonly members: SelectBox;
  private readonly rooms: SelectBox;
  private lastPlace: number | string = -2;
  /** The search whose results are in the list under the screen over which the tray was opened. */
  private coveredSearch = "";
  private hasFormTypes = false;
  /** The forms that the address names: the tray chooses the first one, and its search keeps them all. */
  private forms: string[] = [];
  /** The form of the folder in which the tray was opened. */
  private offeredForm = "0";

  constructor(el: HTMLElement) {
    super({ el });
    const input = (id: string) => this.$(id)[0] as HTMLInputElement;
    this.members = membersPicker(input("#searchMembers"), { maxItems: 1, takesAddresses: true });
    this.rooms = roomsPicker(input("#searchLoops"));
    for (const id of ["#searchDateStart", "#searchDateEnd"]) {
      datePicker(input(id), { format: "YYYY-MM-DD", alsoReads: ["MM/DD/YYYY"], isClearable: true });
    }
    this.loadFormTypes();
  }

  override handlers() {
    const search = () => this.doSearch();
    return {
      ...super.handlers(),
      "tap #searchGoButton": search,
      "tap #searchExtraButton": search,
      "tap #searchTip": this.pickFormType,
      "tap #searchAdvancedClick": this.toggleAdvanced,
      "change #searchFormType": this.loadNewForm,
      "change #searchOnlyAttachments": this.toggleAttachTypes,
      "input #searchInput": this.autoSearch,
      "change #searchAdvanced": this.autoSearch,
      "change #searchFormBox": this.autoSearch,
      "change #searchLocalCheck": this.autoSearch,
      "change #searchDisabledCheck": this.autoSearch,
      "keydown input": this.keyboard,
      "keydown #searchTrayBox": keepTabInTray,
    };
  }

  private isTicked(id: string): boolean {
    return this.$(id).prop("checked") === true;
  }

  private get form(): string {
    return String(this.$("#searchFormType").val() || 0);
  }

  /** Changes the controls without starting a search. */
  private quietly(change: () => void): void {
    const before = this.autoFillLock;
    this.autoFillLock = 1;
    change();
    this.autoFillLock = before;
  }

  // Searching

  keyboard(event: JQuery.TriggeredEvent): void {
    const { key, isComposing } = event.originalEvent as KeyboardEvent;
    // In a picker, Enter chooses an entry.
    if (key !== "Enter" || isComposing || event.isDefaultPrevented()) return;
    // On phones the tray closes now, and the same key would press the button that gets the focus.
    event.preventDefault();
    this.doSearch();
  }

  autoSearch(): void {
    if (!this.autoFillLock) this.doSearch(1);
  }

  /** The text after "/search?q=" in the address. */
  private query(): string {
    const { form } = this;
    const { profile_form_id } = ZELTO.appSettings ?? {};
    const words = encodeURIComponent(String(this.$("#searchInput").val() ?? ""));
    const isWithDisabled =
      looselyEqual(form, profile_form_id) && userSettingsUtils.isTeamAdmin() && this.isTicked("#searchDisabledCheck");
    const isLocal = this.$("#localSearchOption").css("display") !== "none" && this.isTicked("#searchLocalCheck");
    return [
      withUrgency(words + this.fields.map((field) => field.getQ()).join("")),
      Number(form) > 0 && `&form_id_i=${this.forms[0] === form ? this.forms.join(",") : form}`,
      Number(form) === insideAttachments && "&adv_in_attach=1",
      !ZELTO.postListView.searchHighlight && "&adv_no_highlight=1",
      isWithDisabled && "&adv_search_disabled=1",
      isLocal && `&loop_id=${this.lastPlace}`,
      this.$("#searchAdvanced").css("display") !== "none" && this.getAdvOptions(),
    ]
      .filter(Boolean)
      .join("");
  }

  getAdvOptions(): string {
    const type = this.$("#searchAttachmentType").val();
    const types = type ? [type] : attachmentTypes;
    const date = (id: string) => searchValue(this.$(id).val());
    const ids = (picker: SelectBox) =>
      picker
        .chosen()
        .map(({ id }) => searchValue(id))
        .join(",");
    const [member, room, start, end] = [
      ids(this.members),
      ids(this.rooms),
      date("#searchDateStart"),
      date("#searchDateEnd"),
    ];
    return [
      this.isTicked("#relevanceSort") && "&adv_sort_relevance=1",
      this.isTicked("#searchIncludeArchivedContent") && "&adv_include_archived=1",
      this.isTicked("#searchOnlyAttachments") && types.map((each) => `&adv_has_${each}=1`).join(""),
      this.isTicked("#searchAllLoops") && "&adv_search_all_loops=1",
      member && `&adv_members=${member}&txt_adv_members=${namesIn(this.members)}`,
      room && `&adv_loops=${room}&txt_adv_loops=${namesIn(this.rooms)}`,
      start && `&adv_start=${start}`,
      end && `&adv_end=${end}`,
    ]
      .filter(Boolean)
      .join("");
  }

  doSearch(auto?: 1): void {
    const { appRouter, hooks, postList } = ZELTO;
    const isPhone = flags.device === MOBILE;
    if (auto && (isPhone || Number(this.form) === 0)) return;
    // The screen over the list makes room for the results, and for the information beside them.
    if (isListCovered() && !isPhone) ZELTO.routes.infoUp();
    appRouter.trigger("searchOpen");
    hooks.trigger("preSearch", "search");
    const query = this.query();
    const go = (options?: { trigger: true }) => {
      // If the tray has been closed, it must read the search from the address when it opens again.
      if (ZELTO.searchView.trayOpened) ZELTO.searchView.lastManualUrl = `?q=${query}`;
      appRouter.navigate(`/search?q=${query}`, options);
    };
    // The present list must not load further pages.
    postList.allLoaded = 1;
    if (auto) {
      hooks.trigger("searchAuto", "search", query);
      go();
      appRouter.resetLoopData();
      appRouter.moveToLoop("searchResults", 0, true);
      return;
    }
    setTimeout(() => {
      go({ trigger: true });
      hooks.trigger("searchComplete", "search", query);
    }, searchDelay);
    if (isPhone || this.coversList()) ZELTO.searchView.closeTray();
  }

  /** In a narrow window the tray would hide much of the results. */
  private coversList(): boolean {
    const list = document.getElementById("postListView")?.getBoundingClientRect();
    const tray = this.$("#searchTrayBox")[0]?.getBoundingClientRect();
    return Boolean(list && tray && list.right - tray.left > list.width / 3);
  }

  // Reading an address back

  loadNewForm(): void {
    if (this.autoFillLock) return;
    this.forms = [];
    this.loadForm(1);
  }

  loadForm(keepForm?: 1): void {
    const { lastSearchParams } = ZELTO.appRouter;
    const isOwn = decodeURIComponentSafe(ZELTO.searchView.lastManualUrl) === decodeURIComponentSafe(lastSearchParams);
    if (!keepForm && isOwn) return;
    // The tray now shows the address, and no longer its own last search.
    if (!keepForm) ZELTO.searchView.lastManualUrl = "?";
    const terms = ZELTO.searchView.searchQSplit();
    const parameters = searchParameters(lastSearchParams);
    this.quietly(() => {
      if (!keepForm) this.chooseForm(parameters);
      this.showFor(this.form);
      this.drawFilters(terms);
      if (!keepForm) this.restore(terms, parameters);
    });
    void this.followForm();
    ZELTO.hooks.trigger("search", "render", this.form);
  }

  /** Of several forms, the first is chosen. If the select box does not have the form, "all" is chosen. */
  private chooseForm({ form_id_i, adv_in_attach }: Record<string, string>): void {
    this.forms = decodeURIComponentSafe(form_id_i).split(",");
    const [form] = this.forms;
    const select = this.$("#searchFormType").val(form || (adv_in_attach ? String(insideAttachments) : "0"));
    if (select.val() === null) select.val("0");
  }

  private showFor(form: string): void {
    const { loop_form_id, profile_form_id } = ZELTO.appSettings ?? {};
    const isOf = (id: unknown) => looselyEqual(form, id);
    const isPlain = [loop_form_id, profile_form_id, insideAttachments].some(isOf);
    if (isPlain) this.clearAdvanced();
    this.$("#searchAdvanced").toggle(!isPlain);
    this.$("#searchDisabledUsers").toggle(isOf(profile_form_id) && userSettingsUtils.isTeamAdmin());
  }

  private drawFilters(terms: Record<string, SearchTerm>): void {
    for (const field of this.fields) field.remove();
    const fields = ZELTO.forms.get(this.form)?.get("fields") ?? [];
    this.fields = fields.flatMap((settings) => {
      const rule = settings.search_rules ?? "";
      const Filter = Object.hasOwn(FieldSearch, rule) ? FieldSearch[rule] : undefined;
      return Filter ? [new Filter({ settings: { ...settings, setTo: terms[settings.name] ?? 0 } })] : [];
    });
    this.renderForm();
  }

  /**
   * Others may have changed the form since the page was loaded. Filters in which the member is busy stay until the tray
   * opens again. Without a choice that is gone, the search is another one.
   */
  private async followForm(): Promise<void> {
    const { form } = this;
    const fieldsNow = () => ZELTO.forms.get(form)?.get("fields");
    const former = fieldsNow();
    if (!former) return;
    await renewForm(form).catch(() => {});
    const isBusy = this.$("#searchFormBox")[0]?.contains(document.activeElement);
    if (form !== this.form || isBusy || isEqual(former, fieldsNow())) return;
    const query = this.query();
    this.quietly(() => this.drawFilters(searchTerms(`q=${query}`)));
    if (query !== this.query()) this.autoSearch();
  }

  renderForm(): void {
    const box = this.$("#searchFormBox").empty().show();
    for (const field of this.fields) {
      if (!field.isOffered()) continue;
      box.append(field.render().el);
      field.afterRender();
    }
    const placeholder = this.fields.length > 0 ? "keywords_additional" : "keywords";
    this.$("#searchInput").attr("placeholder", t(placeholder));
  }

  private restore(terms: Record<string, SearchTerm>, parameters: Record<string, string>): void {
    this.$("#searchInput").val(terms.q?.value ?? "");
    this.clearAdvanced();
    this.restoreRoom(parameters.loop_id);
    const { adv_members, adv_loops, adv_start, adv_end } = terms;
    if (adv_members) {
      const id = decodeURIComponentSafe(adv_members.value);
      this.members.choose([{ id, text: adv_members.nameVal || id }]);
    }
    if (adv_loops) {
      const names = adv_loops.nameVal.split(" OR ");
      const ids = decodeURIComponentSafe(adv_loops.value).split(",").filter(Boolean);
      this.rooms.choose(ids.map((id, index) => ({ id, text: names[index] || id })));
    }
    this.$("#searchDateStart").val(adv_start?.nameVal ?? "");
    this.$("#searchDateEnd").val(adv_end?.nameVal ?? "");
    const types = attachmentTypes.filter((type) => terms[`adv_has_${type}`]);
    this.$("#searchOnlyAttachments").prop("checked", types.length > 0);
    this.$("#searchAttachmentType")
      .val(types.length === 1 ? (types[0] ?? "") : "")
      .toggle(types.length > 0);
    this.$("#searchAllLoops").prop("checked", Boolean(terms.adv_search_all_loops));
    this.$("#searchIncludeArchivedContent").prop("checked", Boolean(parameters.adv_include_archived));
    this.$("#searchDisabledCheck").prop("checked", Boolean(parameters.adv_search_disabled));
    const isUsed = adv_members || adv_loops || adv_start || adv_end || types.length > 0 || terms.adv_search_all_loops;
    if (isUsed || parameters.adv_include_archived) this.showAdvanced(true);
  }

  /** Keeps a search within a room when it is refined from its results. */
  private restoreRoom(id = ""): void {
    this.$("#searchLocalCheck").prop("checked", Boolean(id));
    if (!id) return;
    this.lastPlace = id;
    this.offerRoom(nameOfRoom(id) || `#${id}`);
  }

  // What the tray offers

  loadFormTypes(): void {
    if (this.hasFormTypes) return;
    this.hasFormTypes = true;
    const options = ZELTO.forms
      .formsAllowedToSearch()
      .map((form) => html`<option value="${form.id}">${form.get("name")}</option>`);
    if (Number(ZELTO.appSettings?.search_into_files) === 1) {
      options.push(html`<option value="${insideAttachments}">${t("inside_attachments")}</option>`);
    }
    this.$("#searchFormType").append(String(html`${options}`));
  }

  /** Called when the tray opens. It offers to search in the member's present room and folder. */
  prepare(): void {
    const { appRouter } = ZELTO;
    const isCovered = isListCovered();
    const isSearch = appRouter.currentLoop === "searchResults";
    // Where its results are not shown, the last search is forgotten, or put aside while a screen covers them.
    if (isSearch && isCovered) this.coveredSearch = appRouter.lastSearchParams;
    if (!isSearch || isCovered) appRouter.lastSearchParams = "";
    // All controls must be set by the address, even if it is the tray's own last search.
    ZELTO.searchView.lastManualUrl = "?";
    this.quietly(() => this.modifyForContext());
    this.loadForm();
  }

  modifyForContext(): void {
    const { currentLoop, currentFolder } = ZELTO.appRouter;
    if (!looselyEqual(currentLoop, this.lastPlace)) {
      this.$("#searchInput").val("");
      this.$("#searchFormType").val("0");
      this.$("#searchLocalCheck").prop("checked", false);
      this.lastPlace = currentLoop;
    }
    this.offerRoom(nameOfRoom(currentLoop));
    // While a chat is open, the folder of the former room is still the current one.
    const folder = ZELTO.folders.get(currentFolder);
    const isHere = folder && looselyEqual(folder.get("loop_id"), currentLoop);
    const form = isHere && ZELTO.forms.get(folder.get("form_id") ?? 0);
    this.offeredForm = form ? String(form.id) : "0";
    this.$("#searchTip").toggle(Boolean(form));
    if (form) this.$("#searchTip .typeName").text(form.get("name") ?? "");
  }

  /** Offers to search only in this room. Without a name, the place is no room, and nothing is offered. */
  private offerRoom(name: string): void {
    this.$("#searchLoopName").text(name === "PM" ? t("search_pm") : name);
    this.$("#localSearchOption").toggle(name !== "");
  }

  pickFormType(): void {
    this.$("#searchTip").hide();
    this.$("#searchFormType").val(this.offeredForm).trigger("change");
  }

  private showAdvanced(isShown: boolean): void {
    this.$("#searchAllLoopsSpan").toggle(userSettingsUtils.isSuperAdmin());
    this.$("#searchAdvancedOptions").stop(true, true).toggle(isShown);
    this.$("#searchAdvancedClick").attr("aria-expanded", String(isShown));
    this.$("#searchPlus").text(isShown ? "–" : "+");
  }

  toggleAdvanced(): void {
    const isShown = this.$("#searchAdvancedOptions").css("display") === "none";
    if (!isShown) this.clearAdvanced();
    this.showAdvanced(isShown);
  }

  clearAdvanced(): void {
    this.quietly(() => {
      this.showAdvanced(false);
      this.$("#searchOnlyAttachments, #searchAllLoops, #searchIncludeArchivedContent").prop("checked", false);
      this.$("#relevanceSort").prop("checked", true);
      this.members.choose([]);
      this.rooms.choose([]);
      this.$("#searchDateStart, #searchDateEnd").val("");
      this.$("#searchAttachmentType").val("").hide();
    });
  }

  toggleAttachTypes(): void {
    this.$("#searchAttachmentType").toggle(this.isTicked("#searchOnlyAttachments"));
  }

  /** Called when the tray closes. */
  forget(): void {
    ZELTO.appRouter.lastSearchParams ||= this.coveredSearch;
    this.coveredSearch = "";
    this.$("#searchInput").val("");
    this.clearAdvanced();
  }
}
