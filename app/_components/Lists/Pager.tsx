/*
 * Draws a button for each page between two arrows. It keeps no state: the owner passes the current
 * page, and a press hands the wanted one to `turnTo`. Pages count from 0 in the code and from 1 on
 * the buttons.
 */
import Icon from "app/_components/elements/Icon";
import { t } from "app/_helpers/translator";
import "app/_css/client-main/data-table.css";

interface Props {
  /** From 0. */
  page: number;
  /**
   * With 3 pages, `page` runs from 0 to 2, and at 2 the next arrow is disabled.
   */
  pages: number;
  turnTo: (page: number) => void;
}

/** Turns the pages of a table that shows only some of its rows. */
export default function Pager({ page, pages, turnTo }: Props) {
  if (pages < 2) return null;
  return (
    <nav className="pager" aria-label={t("pages")}>
      <button type="button" aria-label={t("previous_page")} disabled={page === 0} onClick={() => turnTo(page - 1)}>
        <Icon name="chevron-left" />
      </button>
      {Array.from({ length: pages }, (_, each) => (
        <button
          // biome-ignore lint/suspicious/noArrayIndexKey: a page is its number
          key={each}
          type="button"
          aria-label={t("page_number", each + 1)}
          aria-current={each === page ? "page" : undefined}
          onClick={() => turnTo(each)}
        >
          {each + 1}
        </button>
      ))}
      <button type="button" aria-label={t("next_page")} disabled={page === pages - 1} onClick={() => turnTo(page + 1)}>
        <Icon name="chevron-right" />
      </button>
    </nav>
  );
}
