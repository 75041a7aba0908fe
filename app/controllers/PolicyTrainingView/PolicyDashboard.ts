import { View } from "app/_classes/View";
import type { Markup } from "app/_helpers/html";
import { mailCsv } from "app/_helpers/mailCsv";
import {
  policyDashboard,
  policyDetails,
  policyLearners,
} from "app/_templates/client-main/policy-dashboard/policyDashboard";
import { loadingAreaSection } from "app/_templates/client-main/training-overall/loadingAreaSection";
import { fillDetails, fillPlace, type Lockable } from "app/controllers/TrainingOverallView/fillPlace";
import { listFilters } from "app/controllers/TrainingOverallView/listFilters";
import type { PolicyOverview } from "app/types/policies";
import jQuery from "jquery";

/** The properties of `ZELTO.policyTrainingView` that are needed here. */
interface Screen extends Lockable {
  loopId: number | string | false;
}

interface Details {
  user_progress?: { title: string; accepted: unknown }[];
}

const filters = listFilters("policy");

const needed = ["policy_count", "member_count", "policy_progress", "total_count_completed"];

/** Draws an answer of the service if it has all the needed fields. */
const ifWhole = (draw: (overview: PolicyOverview) => Markup) => (answer: PolicyOverview) =>
  needed.every((field) => Object.hasOwn(answer, field)) ? draw(answer) : undefined;

/** The content of the tab. There is only one instance, because it listens to taps on the whole page. */
export class PolicyDashboard extends View {
  /** The tab, while it waits for another request to end. */
  private waiting?: HTMLElement;

  constructor(private readonly screen: Screen) {
    super({ el: document.body });
    // The tab may have been opened again while another request was running.
    screen.onFree = () => this.fillTab();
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
    const { screen, waiting: tab } = this;
    if (!tab?.isConnected || screen.loadLock) return;
    this.waiting = undefined;
    fillPlace(screen, tab, `/loops/${screen.loopId}/policies.json`, ifWhole(policyDashboard));
  }

  /** Loads only the list anew: the figures above it are those of all members. */
  reloadPolicyUserLists(): void {
    const parameters = new URLSearchParams({
      query: filters.text().trim(),
      incomplete_only: filters.isIncompleteOnly() ? "1" : "0",
    });
    const path = `/loops/${this.screen.loopId}/policies.json?${parameters}`;
    const [section] = this.$("#policy-courses-section");
    if (section) fillPlace(this.screen, section, path, ifWhole(policyLearners));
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
    const path = `/members/${this.screen.loopId}/policies.json?user_id=${currentTarget.dataset.userId}`;
    const draw = ({ user_progress }: Details) => user_progress && policyDetails(user_progress);
    fillDetails(this.screen, currentTarget, "policy-details-display", path, draw);
  }

  downloadCsvRequest(): void {
    const { loopId } = this.screen;
    const parameters = new URLSearchParams({
      query: filters.text().trim(),
      incomplete_only: String(filters.isIncompleteOnly()),
      loop_filter: String(loopId),
    });
    mailCsv(`/csv/${loopId}/policies.json?${parameters}`);
  }
}
