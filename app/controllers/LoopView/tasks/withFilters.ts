/*
 * Turns the controls above the list into options and loads the tasks that match them. The handlers
 * change the shared options first, and then list builds the query from them, so an option must be
 * set before list is called. A successful answer is drawn, and its options are remembered as those
 * of the shown list. After a failure these are put back, so that the filters and the tasks below
 * them still agree.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { Latest } from "app/_helpers/Latest";
import { loadFailed } from "app/_helpers/loadFailed";
import { closePopup, togglePopup } from "app/_helpers/popup";
import { requestOrThrow } from "app/_helpers/request";
import { failureText } from "app/_helpers/ServiceError";
import { errorMsg } from "app/_helpers/y/feedback";
import type { Post } from "app/types/posts";
import type { TaskListBase } from "./TaskListBase";
import { taskQuery } from "./taskQuery";

interface ListReply {
  /** A list in its order, or an object with the posts' ids as keys. */
  posts?: Post[] | Record<string, Post>;
  search_total?: number;
}

/** The select boxes above the list, with the options that they set. */
const filters = {
  taskStatusFilter: "currentSelectedStatus",
  taskPriorityFilter: "currentSelectedPriority",
  taskFolderFilter: "currentSelectedFolder",
  taskSortBy: "currentSelectedSorting",
} as const;

/**
 * The list grows by this number with each tap: from 20 tasks to 40, then to 60.
 */
const pageSize = 20;

/** The filters above the list: status, priority, folder, text, order, and the number of tasks. */
export const withFilters = <Base extends Mixable<TaskListBase>>(base: Base) =>
  class extends base {
    /**
     * Gives each request its signal, by which a failure of an outdated request is told from a real
     * one.
     */
    private readonly listing = new Latest();
    /** The options with which the shown list was loaded. */
    private answered = { ...this.options };

    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "change .taskFilter": this.changeFilter,
        "tap #viewMoreTasksLoop": this.viewMoreTasks,
        "tap #taskSearchIcon": this.searchTasks,
        "keydown #searchTasksInput": this.checkSearchSubmit,
        "tap .task-search-btn-dropdown": this.showSearchMenu,
        "tap .task-search-dropdown-item": this.searchAssignee,
      };
    }

    override close(): void {
      this.listing.end();
      super.close();
    }

    private changeFilter({ currentTarget }: JQuery.TriggeredEvent): void {
      const { id, value } = currentTarget as HTMLSelectElement;
      // The id of the select box decides the option: taskSortBy sets currentSelectedSorting. A box
      // with the class taskFilter therefore needs an entry in filters.
      this.options[filters[id as keyof typeof filters]] = value;
      // The typed text is passed on, because listFromStart without an argument would drop the
      // search.
      this.listFromStart(this.typedKeyword());
    }

    private viewMoreTasks(): void {
      // The limit is raised before the request, as the longer list is loaded as a whole. If that
      // fails, sayFailure puts the former limit back.
      this.options.currentTaskLimit += pageSize;
      this.list(this.typedKeyword());
    }

    private checkSearchSubmit({ key, originalEvent }: JQuery.TriggeredEvent): void {
      // While a text is being composed with an input method, Enter confirms the characters and
      // must not start a search.
      if (key === "Enter" && !(originalEvent as KeyboardEvent).isComposing) this.searchTasks();
    }

    private searchTasks(): void {
      const keyword = this.typedKeyword();
      // A typed search covers everybody's tasks, whereas changing a filter or viewing more keeps
      // the choice of the member's own.
      this.options.mineOnly = false;
      this.sayLoading();
      this.listFromStart(keyword);
    }

    private typedKeyword(): string {
      return String(this.$("#searchTasksInput").val() ?? "");
    }

    private showSearchMenu({ currentTarget }: JQuery.TriggeredEvent): void {
      togglePopup(this.$(".task-search-dropdown"), currentTarget);
    }

    private searchAssignee(): void {
      closePopup();
      // The words must match those that taskQuery looks for. Until a name follows them, they do
      // not narrow the list.
      this.$("#searchTasksInput").val("Assigned to: ").trigger("focus");
    }

    override listFromStart(keyword = ""): void {
      // The total starts at 0, because list leaves it alone when the answer has no hits or names
      // no total.
      this.options.currentTasksTotal = 0;
      this.options.currentTaskLimit = this.options.initialTaskLimit;
      this.list(keyword);
    }

    private async list(keyword: string): Promise<void> {
      const { options, isGroupTask, room } = this;
      options.currentKeyword = keyword;
      const { user_id = 0 } = ZELTO.store.getState().userSettings;
      const query = taskQuery(options, { loop_id: room.id, user_id, isGroupTask });
      const signal = this.listing.next();
      try {
        const { posts, search_total } = await requestOrThrow<ListReply>(`/tasks.json?${query}`, { signal });
        if (search_total) options.currentTasksTotal = search_total;
        // A copy is needed, because the handlers go on changing the same options object. It is
        // taken once the total is known, so that a later failure restores that too.
        this.answered = { ...options };
        this.mountTasksList(recordsIn<Post>(posts));
      } catch (failure) {
        // A request that was given up, for instance because the list was closed, fails as well,
        // but the member must not be told.
        if (!signal.aborted) this.sayFailure(failureText(failure), keyword);
      }
    }

    /** A failed request keeps the shown list, with the options that belong to it. */
    private sayFailure(text: string, keyword: string): void {
      const [area] = this.$(".divTasksPart");
      // With a table on the page, the member keeps it and only gets a message. Otherwise the area
      // itself shows the failure and a way to try again.
      if (this.$("#taskListTable").length) {
        errorMsg(text);
        // The options go back before the drawing, because the filters are drawn from them. If
        // viewing more fails at 40, the limit is 20 again, and the next tap asks for 40 once more.
        Object.assign(this.options, this.answered);
        this.mountTasksList(this.tasks);
      } else if (area) {
        const retry = () => {
          // The progress has often failed together with the list.
          this.getTasksProgress(this.options.mineOnly, true);
          // The chosen options were not put back in this case, so the new attempt asks for the
          // same list.
          this.list(keyword);
        };
        loadFailed(area, retry, text);
      }
    }
  };
