/*
 * Draws the classic training lists and answers the taps and keys on them. The handlers read the
 * chosen filters from the page and the list, room and mode from the shared `screen`, build an
 * address from these, and pass it to `fillPlace` or `fillDetails`, which load and draw. An
 * overview goes through `screen.model` and `draw`, while a room's list is drawn straight from the
 * answer. All requests share the lock of `screen`, so a second one is dropped while the first is
 * running.
 */
import { View } from "app/_classes/View";
import type { Markup } from "app/_helpers/html";
import { mailCsv } from "app/_helpers/mailCsv";
import { whileHere } from "app/_helpers/visit";
import {
  trainingAdminCourseDetailsSection,
  trainingOverall,
  trainingSections,
} from "app/_templates/client-main/training-overall/trainingOverall";
import { lessonDetails } from "app/_templates/client-main/training-overall/trainingParts";
import type { TrainingSummary } from "app/types/classicTraining";
import type { Completeness, LessonProgress } from "app/types/training";
import jQuery from "jquery";
import { fillDetails, fillPlace, type Lockable } from "./fillPlace";
import { listFilters } from "./listFilters";

export type TrainingList = "course" | "user";

export interface Holder {
  data: TrainingSummary;
}

/** The properties of `ZELTO.trainingOverallView` that are needed here. */
export interface TrainingState extends Lockable {
  /** The list that is shown. */
  type: TrainingList;
  /** The room that was shown last. It is kept while an overview of the app is shown. */
  loopId: number | string | false;
  /** 1 after an administrator has switched between the lists. */
  admin: 1 | false;
  onAdminView: 0 | 1;
  /**
   * The data that `draw` reads. A room's answer is not stored here, so the last overview stays in
   * place.
   */
  model: Holder;
}

/**
 * Without `training`, the callbacks below draw nothing.
 */
interface Answer {
  training?: TrainingSummary;
}

const filters = listFilters("training");

/**
 * Returns undefined if the answer has no training, which leaves the row's details empty.
 */
const drawLessons = ({ training }: { training?: { lesson_completion: LessonProgress[] } }) =>
  training && lessonDetails(training);

/**
 * The screen in the wide pane or in a room's tab. There is only one instance, because it listens to taps on the whole
 * page.
 */
export class TrainingAnalytics extends View {
  constructor(private readonly screen: TrainingState) {
    super({ el: document.body });
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap .training-view-room": this.gotoRoom,
      "tap #training-filter-incomplete": this.renderIncompleteInList,
      "tap #training-filter-all": this.renderAllInList,
      "tap .training-csv-link": this.downloadCsvRequest,
      "tap .lesson-detail-display-btn": this.displayDetailedLessons,
      "tap .course-lesson-detail-display-btn": this.displayCourseLessonDetails,
      "tap .course-detail-display-btn": this.displayDetailedCourses,
      "keydown #training-search-filter-input": this.checkSearchSubmit,
      "tap .toggle-course-learner": this.toggleCourseLearner,
      "tap #clear-search-filter": this.clearSearch,
    };
  }

  /**
   * Reads the model when called, so a new model must be set first.
   */
  draw(list: TrainingList): void {
    ZELTO.wideScreenView.localView(trainingOverall(this.screen.model.data, list));
  }

  /**
   * Expects `loopId` to be set already, because the address is built from it. `in_loop` comes
   * after the spread, so it wins over a value in the answer.
   */
  openRoom(tab: HTMLElement): void {
    fillPlace<Answer>(
      this.screen,
      tab,
      `/loops/${this.screen.loopId}/training.json`,
      ({ training }) => training && trainingOverall({ ...training, in_loop: 1 }, "user"),
    );
  }

  toggleCourseLearner({ currentTarget }: JQuery.TriggeredEvent): void {
    const { screen } = this;
    screen.admin = 1;
    const [content] = this.$("#main-training-content");
    // A request would be ignored during the lock. Going on would then mark the other button and
    // change `type`, although the old list stays.
    if (!content || screen.loadLock || currentTarget.classList.contains("active")) return;
    this.$(".toggle-course-learner").removeClass("active").attr("aria-pressed", "false");
    jQuery(currentTarget).addClass("active").attr("aria-pressed", "true");
    screen.type = currentTarget.id === "course-learners" ? "user" : "course";
    const path = `/overall/1/training.json?admin=1&type=${screen.type}`;
    // Taken before the request, so that it belongs to the visit in which the member tapped.
    const signal = whileHere();
    fillPlace<Answer>(screen, content, path, ({ training }) => {
      // Drawing opens the wide pane, which must stay closed if the member has moved on.
      if (!training || signal.aborted) return undefined;
      // The model is replaced before `draw`, which reads it.
      screen.model = { data: { ...training, onAdminView: 1 } };
      this.draw(screen.type);
      return undefined;
    });
  }

  private get completeness(): Completeness {
    return filters.isIncompleteOnly() ? "incomplete" : "all";
  }

  /**
   * Loads the list anew with the filters as they are now. `type` and `onAdminView` are copied
   * before the request, so that the answer is drawn for the list that was asked for.
   */
  renderFilterList(): void {
    const { screen } = this;
    const { type, loopId, onAdminView } = screen;
    const query = filters.text().trim();
    const isInRoom = !onAdminView && !["training", "mytraining"].includes(ZELTO.routes.lastRoute);
    // Spreading a falsy value adds nothing. For room 12 outside the administrators' overview,
    // `loop_filter=12` is sent and `admin` is left out; with `loopId` false, there is no
    // `loop_filter` at all.
    const parameters = new URLSearchParams({
      listType: "searching",
      parent: "/search_filter/1",
      query,
      completeness_filter: this.completeness,
      type,
      ...(loopId && { loop_filter: String(loopId) }),
      ...(isInRoom && { showLoopDashboard: "1" }),
      ...(onAdminView && { admin: "1" }),
    });
    // Only the listing shows the loading sign. The whole section around it is replaced once the
    // answer is there.
    const [list] = this.$("#training-courses-section .s-listing");
    if (!list) return;
    fillPlace<Answer>(screen, list, `/search_filter/1/training.json?${parameters}`, ({ training }) => {
      if (!training) return undefined;
      const section = trainingSections[type]({ ...training, query, onAdminView });
      this.$("#training-courses-section").replaceWith(String(section));
      // Set after the replacement, so that it applies to the button that is now in the page.
      filters.showClear(query !== "");
      // The section is in the page already. `fillPlace` then empties only the old listing, which
      // went with the old section.
      return undefined;
    });
  }

  /**
   * The choice must be marked first, because `renderFilterList` reads it back from the buttons.
   */
  renderIncompleteInList(): void {
    filters.choose("incomplete");
    this.renderFilterList();
  }

  renderAllInList(): void {
    filters.choose("all");
    this.renderFilterList();
  }

  checkSearchSubmit(event: JQuery.TriggeredEvent): void {
    filters.onKey(event, () => this.renderFilterList());
  }

  /**
   * Empties the field without a request. The list stays as it is until Enter or a filter loads it
   * again.
   */
  clearSearch(): void {
    filters.clear();
  }

  /**
   * Completes the address with the learner's id from the button. For "lesson", "/loops/12" and
   * learner 7, it loads `/loops/12/training/7.json` into the row's `lesson-details-display`.
   */
  private showDetails<Details>(
    button: HTMLElement,
    list: "lesson" | "course",
    path: string,
    draw: (answer: Details) => Markup | undefined,
  ): void {
    fillDetails(this.screen, button, `${list}-details-display`, `${path}/training/${button.dataset.userId}.json`, draw);
  }

  displayDetailedLessons({ currentTarget }: JQuery.TriggeredEvent): void {
    this.showDetails(currentTarget, "lesson", `/loops/${this.screen.loopId}`, drawLessons);
  }

  displayCourseLessonDetails({ currentTarget }: JQuery.TriggeredEvent): void {
    // The room comes from the button here, not from `screen` as in `displayDetailedLessons`.
    this.showDetails(currentTarget, "lesson", `/loops/${currentTarget.dataset.loopId}`, drawLessons);
  }

  /**
   * The address holds two members: the viewer after `/courses/`, and the learner whose id
   * `showDetails` adds.
   */
  displayDetailedCourses({ currentTarget }: JQuery.TriggeredEvent): void {
    const viewer = ZELTO.store.getState().userSettings.user_id;
    this.showDetails<Answer>(
      currentTarget,
      "course",
      `/courses/${viewer}`,
      ({ training }) => training && trainingAdminCourseDetailsSection(training),
    );
  }

  /** Asks for a report. The button is also on the view of a team, which has no such report. */
  downloadCsvRequest(): void {
    if (!filters.isShown()) return;
    const { type, admin, loopId } = this.screen;
    // Unlike in `renderFilterList`, `admin` and `loopId` are sent even when they are false, as the
    // text "false". Only `loop_filter` is left out without a room.
    const parameters = new URLSearchParams({
      type,
      all_selected: String(!filters.isIncompleteOnly()),
      admin: String(admin),
      loopId: String(loopId),
      listType: "searching",
      parent: "/search_filter/1",
      query: filters.text().trim(),
      completeness_filter: this.completeness,
      ...(loopId && { loop_filter: String(loopId) }),
    });
    mailCsv(`/xls/1/training.json?${parameters}`);
  }

  gotoRoom({ currentTarget }: JQuery.TriggeredEvent): void {
    ZELTO.appRouter.navigate(`/loops/${currentTarget.dataset.loopId}/posts`, { trigger: true });
  }
}
