import { View } from "app/_classes/View";
import type { Markup } from "app/_helpers/html";
import { mailCsv } from "app/_helpers/mailCsv";
import {
  policyDashboard,
  policyDetails,
  policyLearners,
} from "app/_templates/client-main/policy-dashboard/policyDashboard";
import { loadingAreaSection } from "app/_templates/client-main/training-overall/loadingAreaSection";
import { fillPlace, type Lockable } from "app/controllers/TrainingOverallView/fillPlace";
import { listFilters } from "app/controllers/TrainingOverallView/listFilters";
import type { PolicyOverview } from "app/types/training";
import jQuery from "jquery";

/** What the member of the global object holds. */
interface Screen extends Lockable {
  loopId: number | string | false;
}

const filters = listFilters("policy");

const needed = ["policy_count", "member_count", "policy_progress", "total_count_completed"];

/** Draws what the service says, unless it says too little. */
const ifWhole = (draw: (overview: PolicyOverview) => Markup) => (answer: PolicyOverview | undefined) =>
  answer && needed.every((field) => Object.hasOwn(answer, field)) ? draw(answer) : undefined;

/** What stands in the tab. Made once: its taps are heard on the whole page. */
export class PolicyDashboard extends View {
  /** The tab, while it waits for its turn to load. */
  private waiting?: HTMLElement;

  constructor(private readonly screen: Screen) {
    super({ el: document.body });
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap .policy-detail-display-btn": this.displayDetailedPolicy,
      "tap .policy-csv-link": this.downloadCsvRequest,
      "tap #policy-filter-incomplete": this.renderIncompleteInList,
      "tap #policy-filter-all": this.renderAllInList,
      "keydown #policy-search-filter-input": this.checkSearchSubmit,
      "tap #clear-search-filter": this.clearSearch,
    };
  }

  open(tab: HTMLElement): void {
    this.waiting = tab;
    jQuery(tab).html(String(loadingAreaSection()));
    this.fillTab();
  }

  private fillTab(): void {
    const tab = this.waiting;
    if (tab?.isConnected) this.fill(tab, `/loops/${this.screen.loopId}/policies.json`, ifWhole(policyDashboard));
  }

  private async fill<Answer>(
    place: HTMLElement | undefined,
    path: string,
    draw: (answer: Answer) => Markup | undefined,
  ): Promise<void> {
    if (!place || this.screen.loadLock) return;
    this.waiting = undefined;
    await fillPlace(this.screen, place, path, draw);
    // The tab may have been opened anew meanwhile.
    this.fillTab();
  }

  /** The figures above the list are those of all members, and stay. */
  reloadPolicyUserLists(): void {
    const parameters = new URLSearchParams({
      query: filters.text().trim(),
      incomplete_only: filters.isIncompleteOnly() ? "1" : "0",
    });
    const path = `/loops/${this.screen.loopId}/policies.json?${parameters}`;
    this.fill(this.$("#policy-courses-section")[0], path, ifWhole(policyLearners));
  }

  renderIncompleteInList(): void {
    filters.choose("incomplete");
    this.reloadPolicyUserLists();
  }

  renderAllInList(): void {
    filters.choose("all");
    this.reloadPolicyUserLists();
  }

  checkSearchSubmit(event: JQuery.TriggeredEvent): void {
    filters.onKey(event, () => this.reloadPolicyUserLists());
  }

  clearSearch(): void {
    filters.clear();
  }

  displayDetailedPolicy({ currentTarget }: JQuery.TriggeredEvent): void {
    if (this.screen.loadLock) return;
    const { userId } = currentTarget.dataset;
    this.$(".policy-details-display").empty();
    this.fill<{ user_progress?: Parameters<typeof policyDetails>[0] }>(
      this.$(`#policyDetailsHolder${userId}`)[0],
      `/members/${this.screen.loopId}/policies.json?user_id=${userId}`,
      (answer) => answer?.user_progress && policyDetails(answer.user_progress),
    );
  }

  downloadCsvRequest(): void {
    const { loopId } = this.screen;
    const parameters = new URLSearchParams({
      query: filters.text().trim(),
      incomplete_only: String(filters.isIncompleteOnly()),
      loop_filter: String(loopId),
    });
    mailCsv((email) => `/csv/${loopId}/policies.json?${parameters}&email=${email}`);
  }
}
