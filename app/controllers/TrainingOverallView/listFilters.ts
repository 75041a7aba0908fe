import type { FilterName } from "app/_templates/client-main/training-overall/trainingParts";
import type { Completeness } from "app/types/training";
import jQuery from "jquery";

/** Reads and sets the filters above a list of a classic training screen. Their state is only in the page. */
export function listFilters(name: FilterName) {
  const button = (choice: Completeness) => jQuery(`#${name}-filter-${choice}`);
  const field = () => jQuery<HTMLInputElement>(`#${name}-search-filter-input`);
  const showClear = (isShown: boolean) => jQuery("#clear-search-filter").prop("hidden", !isShown);

  const clear = () => {
    showClear(false);
    field().val("").trigger("focus");
  };

  return {
    isShown: () => field().length > 0,
    text: () => String(field().val() ?? ""),
    isAll: () => !button("all").hasClass(`${name}-filter-not-selected`),
    isIncompleteOnly: () => !button("incomplete").hasClass(`${name}-filter-not-selected`),

    choose(choice: Completeness): void {
      for (const each of ["all", "incomplete"] as const) {
        const isChosen = each === choice;
        button(each).toggleClass(`${name}-filter-not-selected`, !isChosen).attr("aria-pressed", String(isChosen));
      }
    },

    showClear,
    clear,

    /** Called for every key in the field, before the text changes. Enter calls `search`. */
    onKey({ originalEvent }: JQuery.TriggeredEvent, search: () => void): void {
      const { key, isComposing } = originalEvent as KeyboardEvent;
      if (isComposing) return;
      if (key === "Enter") search();
      else if (field().val()) showClear(true);
      else clear();
    },
  };
}
