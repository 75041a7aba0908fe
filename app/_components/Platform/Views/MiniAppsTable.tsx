/*
 * Lists the apps of an account, ten to a page, with heads that sort and rows that open to show the
 * details. Apps become rows once per list; these are sorted, then cut to the page, and drawn
 * through `columns`, which ties each head to the field it sorts by and to its cell. Order, page
 * and open ids are separate states, so a new list can arrive without disturbing them.
 */
import Icon from "app/_components/elements/Icon";
import Pager from "app/_components/Lists/Pager";
import { t } from "app/_helpers/translator";
import type { MiniApp, PlatformAccount } from "app/types/platform";
import { Fragment, memo, type ReactNode, useMemo, useState } from "react";
import StatusBar, { green, red } from "../Components/StatusBar";
import { type MiniAppRow, rowOf, type Sorting, sortingAfter, sortRows } from "../Utils/miniAppRow";
import MiniAppsDetails from "./MiniAppsDetails";

/**
 * `value` is what the column sorts by and `cell` what it shows. They may differ: a mark for yes or
 * no sorts by the record or address behind it.
 */
interface Column {
  head: string;
  value: keyof MiniAppRow;
  cell: (row: MiniAppRow) => ReactNode;
}

const mark = (isThere: boolean) => (
  <span role="img" aria-label={isThere ? "Yes" : "No"} style={{ color: isThere ? green : red }}>
    <Icon name={isThere ? "circle-check" : "circle-xmark"} />
  </span>
);

const columns: Column[] = [
  { head: "ID", value: "id", cell: ({ id }) => id },
  { head: "Name", value: "name", cell: ({ name }) => <strong title={name}>{name}</strong> },
  { head: "Rooms", value: "room_count", cell: ({ room_count }) => `${room_count} Rooms` },
  { head: "Groups", value: "group_count", cell: ({ group_count }) => `${group_count} Groups` },
  {
    head: "Base Framework",
    value: "type",
    // Every type other than "php" is shown as a Sketch Upload.
    cell: ({ type }) => (type === "php" ? "PHP Brevanta" : "Sketch Upload"),
  },
  { head: "Status", value: "status", cell: ({ status }) => <StatusBar status={status} /> },
  {
    head: "Database",
    value: "mysql_database_info",
    cell: ({ mysql_database_info }) => mark(Boolean(mysql_database_info)),
  },
  { head: "Container", value: "ecr_url", cell: ({ ecr_url }) => mark(Boolean(ecr_url)) },
];

const pageSize = 10;

/**
 * Undefined leaves `aria-sort` off the head, so only the sorted column announces an order.
 */
const orderOf = (sorting: Sorting | undefined, { value }: Column) => {
  if (sorting?.by !== value) return undefined;
  return sorting.isAscending ? "ascending" : "descending";
};

interface Props {
  apps: MiniApp[];
  account_id: PlatformAccount["platform_account_id"];
}

/** The apps of one account. A new list leaves page, order and open rows as they are. */
const MiniAppsTable = memo(function MiniAppsTable({ apps, account_id }: Props) {
  const [sorting, setSorting] = useState<Sorting>();
  const [wantedPage, setPage] = useState(0);
  // Holds ids and not rows, since each new list makes new row objects. Several rows can be open at
  // a time.
  const [openIds, setOpenIds] = useState<MiniAppRow["id"][]>([]);
  // The memo is needed for more than speed. The details are loaded whenever their `row` is another
  // object, so rows made anew at each render would send a request each time the table is drawn.
  const rows = useMemo(() => apps.map(rowOf), [apps]);

  const pages = Math.ceil(rows.length / pageSize);
  // The list may have shrunk since the page was picked. With 23 rows and the third page wanted,
  // `wantedPage` is 2; if 20 rows remain, there are 2 pages and page 1 is shown.
  const page = Math.min(wantedPage, pages - 1);
  // Sorting goes before cutting, so the order runs through the whole list and not just one page.
  const shown = sortRows(rows, sorting).slice(page * pageSize, (page + 1) * pageSize);
  const sortBy = (column: Column) => {
    setSorting(sortingAfter(sorting, column.value));
    // Another order puts other rows on every page, so reading starts again at the first.
    setPage(0);
  };
  const toggle = (id: MiniAppRow["id"]) =>
    setOpenIds(openIds.includes(id) ? openIds.filter((each) => each !== id) : [...openIds, id]);

  return (
    <div className="platform-table">
      <div className="platform-scroller">
        <table aria-label="Mini apps">
          <thead>
            <tr>
              <td />
              {columns.map((column) => (
                <th key={column.head} scope="col" aria-sort={orderOf(sorting, column)}>
                  <button type="button" onClick={() => sortBy(column)}>
                    {column.head}
                  </button>
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {shown.map((row) => {
              const isOpen = openIds.includes(row.id);
              // The button in the first cell has no handler: its click, also one from the
              // keyboard, rises to the row. The details are in a row of their own, so clicks there
              // do not close them.
              return (
                <Fragment key={row.id}>
                  <tr className="platform-app" data-open={isOpen || undefined} onClick={() => toggle(row.id)}>
                    <td>
                      <button type="button" aria-expanded={isOpen} aria-label={t("details_of", { name: row.name })}>
                        <Icon name={isOpen ? "chevron-down" : "chevron-right"} />
                      </button>
                    </td>
                    {columns.map(({ head, cell }) => (
                      <td key={head}>{cell(row)}</td>
                    ))}
                  </tr>
                  {isOpen && (
                    <tr>
                      <td colSpan={columns.length + 1}>
                        <div className="platform-details">
                          <MiniAppsDetails row={row} account_id={account_id} />
                        </div>
                      </td>
                    </tr>
                  )}
                </Fragment>
              );
            })}
          </tbody>
        </table>
      </div>
      <Pager page={page} pages={pages} turnTo={setPage} />
    </div>
  );
});

export default MiniAppsTable;
