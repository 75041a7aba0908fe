/*
 * Shows the ticket figures of one room for a chosen period and turns its counts into ticket
 * searches. The outer component requests the figures when it is set up and again for each chosen
 * period. The sections below take no figures as props: they read them from the
 * `loopTicketingDashboard` state of the store. What is passed down is one `open` callback, made in
 * `Figures`, so that a tile or table row only has to name a filter and a value.
 */
import { getTicketDashboard, type Period, searchTickets, type TicketFilter } from "app/_actions/ticketingActions";
import Loader from "app/_components/elements/Loader";
import DataTable from "app/_components/Lists/DataTable";
import LoadFailed from "app/_components/Lists/LoadFailed";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { useSetUp } from "app/_helpers/hooks";
import { t } from "app/_helpers/translator";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import { type ReactNode, useState } from "react";
import { HeaderItem } from "../Components/LoopAdminComponents";
import { formatTimeToString, type NamedCount, toNamedCounts } from "../figures";
import "app/_css/ticketing/room-dashboard.css";

/**
 * The filter says what is searched by and the value which one, as in `open("status", "Closed")` or
 * `open("folders", folder_id)`.
 */
type Open = (filter: TicketFilter, value: number | string) => void;

/** The figures of a room's help desk. Every count leads to its tickets. */
export default function LoopAdminTicketingDashboard({ roomId }: { roomId: number | string }) {
  const dispatch = useAppDispatch();
  // Serves the pressed button and the retry only. The sections choose their layout by the
  // `days_back` that came with the figures.
  const [period, setPeriod] = useState<Period>("all");
  const isSetUp = useSetUp(() => getTicketDashboard(roomId));
  const { bodyLoader, failed } = useAppSelector((state) => state.loopTicketingDashboard);
  // This return has to stay below the hooks, since React needs the same hooks in the same order at
  // each render.
  if (!isSetUp) return null;

  const load = (chosen: Period) => {
    // The choice is kept before the request is sent, so its button is pressed at once and a retry
    // after a failure asks for the same period.
    setPeriod(chosen);
    dispatch(getTicketDashboard(roomId, chosen));
  };
  // The period buttons stand outside the failed and loading branches, so another period can be
  // chosen in either state.
  return (
    <div className="ticketing">
      <Periods chosen={period} choose={load} />
      {failed ? (
        <LoadFailed retry={() => load(period)} />
      ) : (
        <Loader loading={bodyLoader}>
          <Figures />
        </Loader>
      )}
    </div>
  );
}

function Periods({ chosen, choose }: { chosen: Period; choose: (period: Period) => void }) {
  // `as const` keeps the literal types, so that 7 is passed on as a `Period` and not as just any
  // number. The same 7 fills `smart_count` in the label.
  return (
    <div className="ticketing-periods">
      {(["all", 7, 30] as const).map((period) => (
        <button key={period} type="button" aria-pressed={period === chosen} onClick={() => choose(period)}>
          {period === "all" ? t("all_past_days") : t("last_days_smart", { smart_count: period })}
        </button>
      ))}
    </div>
  );
}

function Figures() {
  const dispatch = useAppDispatch();
  const stats = useAppSelector((state) => state.loopTicketingDashboard);
  // The order turns round here: `open("folders", 12)` becomes `searchTickets(stats, 12,
  // "folders")`. The loaded figures go along as the first argument.
  const open: Open = (filter, value) => dispatch(searchTickets(stats, value, filter));
  return (
    <>
      <Summary open={open} />
      <div className="ticketing-tables">
        <Statuses open={open} />
        <Categories open={open} />
        <Urgencies open={open} />
      </div>
      <Responders open={open} />
    </>
  );
}

function Titled({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section>
      <h3>{title}</h3>
      {children}
    </section>
  );
}

interface CountTileProps {
  icon: string;
  /** A sum over no tickets can come as null. */
  count: number | null | undefined;
  /**
   * A translation key, not a text. The count is passed to it as `smart_count`.
   */
  phrase: string;
  open: () => void;
}

function CountTile({ icon, count, phrase, open }: CountTileProps) {
  // A missing count reads 0, in the figure and in the phrase alike. The tile stays a button even
  // then.
  const figure = count ?? 0;
  return <HeaderItem icon={icon} title={figure} subtitle={t(phrase, { smart_count: figure })} open={open} />;
}

function Summary({ open }: { open: Open }) {
  const stats = useAppSelector((state) => state.loopTicketingDashboard);
  // Both tile searches use the filter "dashboard_header" and differ in the value alone. This one
  // serves the open tickets of all days and the opened tickets of a period.
  const openNotClosed = () => open("dashboard_header", "not_yet_closed");
  const openClosed = () => open("dashboard_header", "closed_tickets");
  // Decided by the loaded figures, not by the pressed button, so the tiles fit the numbers they
  // show. All days give one tile, a period gives four. The two averages get no `open`, as no list
  // of tickets belongs to them, and are therefore plain boxes instead of buttons.
  const tiles =
    stats.days_back === "all" ? (
      <CountTile icon="ticket" count={stats.open_ticket_count} phrase="open_tickets_header" open={openNotClosed} />
    ) : (
      <>
        <CountTile icon="ticket" count={stats.opened_tickets} phrase="opened_tickets" open={openNotClosed} />
        <CountTile icon="ticket-simple" count={stats.closed_tickets} phrase="closed_tickets" open={openClosed} />
        <HeaderItem
          icon="reply"
          title={formatTimeToString(stats.avg_first_response)}
          subtitle={t("avg_first_response")}
        />
        <HeaderItem
          icon="flag-checkered"
          title={formatTimeToString(stats.avg_ticket_close_time)}
          subtitle={t("avg_ticket_close_time")}
        />
      </>
    );
  return (
    <Titled title={t("summary")}>
      <div className="ticketing-tiles">{tiles}</div>
    </Titled>
  );
}

interface CountsProps<Row> {
  title: string;
  rows: Row[];
  /**
   * Has to tell the rows of one table apart. Shown names are not enough for that.
   */
  keyOf: (row: Row) => number | string;
  /**
   * Gets the whole row, so each table picks the value that its own search needs.
   */
  open: (row: Row) => void;
}

/**
 * A row needs no more than a name and a count, which lets folders and named counts share this
 * table. The rows, their keys and `open` go on to `DataTable` unchanged.
 */
function Counts<Row extends { name: string; count: number }>({ title, ...table }: CountsProps<Row>) {
  return (
    <Titled title={title}>
      <DataTable
        label={title}
        nameHead={t("name")}
        nameOf={({ name }) => name}
        figures={[[t("tickets"), ({ count }) => count]]}
        {...table}
      />
    </Titled>
  );
}

/**
 * Stored names are the keys of an object and so are unique. Readable ones may coincide:
 * "In%20Review" and "In Review" both read "In Review".
 */
const originalNameOf = ({ originalName }: NamedCount) => originalName;

function Statuses({ open }: { open: Open }) {
  const statuses = useAppSelector((state) => state.loopTicketingDashboard.ticket_status_map);
  // Only the shown name is replaced. The row keeps "Closed" as its `originalName`, which is what
  // the search sends.
  const rows = toNamedCounts(statuses).map((row) =>
    row.originalName === "Closed" ? { ...row, name: "Tickets Closed" } : row,
  );
  return (
    <Counts
      title={t("new_status")}
      rows={rows}
      keyOf={originalNameOf}
      open={({ originalName }) => open("status", originalName)}
    />
  );
}

function Categories({ open }: { open: Open }) {
  // Folders come as records with an id, so they need no `toNamedCounts` and are searched by that
  // id.
  const folders = useAppSelector((state) => state.loopTicketingDashboard.total_tickets_per_folder);
  return (
    <Counts
      title={t("category")}
      rows={recordsIn<(typeof folders)[number]>(folders)}
      keyOf={({ folder_id }) => folder_id}
      open={({ folder_id }) => open("folders", folder_id)}
    />
  );
}

/** Tickets of an urgency are searched by its readable name, unlike those of a state. */
function Urgencies({ open }: { open: Open }) {
  // The stored name itself serves as the filter's test below, so a count under an empty name gets
  // no row.
  const urgencies = useAppSelector((state) => state.loopTicketingDashboard.ticket_urgency_map);
  return (
    <Counts
      title={t("urgency")}
      rows={toNamedCounts(urgencies).filter(originalNameOf)}
      keyOf={originalNameOf}
      open={({ name }) => open("urgency", name)}
    />
  );
}

function Responders({ open }: { open: Open }) {
  const { tickets_per_assignee, days_back } = useAppSelector((state) => state.loopTicketingDashboard);
  type Responder = (typeof tickets_per_assignee)[number];
  // Shared by both column layouts. Without the annotation the pair would be inferred as an array
  // of mixed values, not as a heading with its getter.
  const opened: [string, (row: Responder) => number] = [t("open_tickets"), (row) => row.open];
  const title = t("responders");
  // All days show the open tickets alone; a period puts them between the assigned and the closed
  // ones. The "Unassigned" row is shown without an alias.
  return (
    <Titled title={title}>
      <DataTable
        label={title}
        nameHead={t("name")}
        nameOf={({ display_user_name, alias }) =>
          display_user_name === "Unassigned" ? (
            display_user_name
          ) : (
            <>
              {display_user_name}
              {"  "}
              <span className="ticketing-alias">(@{alias})</span>
            </>
          )
        }
        figures={
          days_back === "all"
            ? [opened]
            : [[t("assigned_tickets"), (row) => row.assigned], opened, [t("closed_tickets"), (row) => row.closed]]
        }
        rows={recordsIn<Responder>(tickets_per_assignee)}
        keyOf={({ user_id }) => user_id}
        pageSize={10}
        open={({ user_id }) => open("responders", user_id)}
      />
    </Titled>
  );
}
