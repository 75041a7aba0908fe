import { type Key, type ReactNode, useState } from "react";
import Pager from "./Pager";
import "app/_css/client-main/data-table.css";

interface Props<Row> {
  /** What the table lists; for screen readers. */
  label: string;
  nameHead: string;
  nameOf: (row: Row) => ReactNode;
  /** The figures after the name, with their heads. */
  figures: [head: string, figureOf: (row: Row) => number][];
  rows: Row[];
  keyOf: (row: Row) => Key;
  /** If left out, all rows are on one page. */
  pageSize?: number;
  open: (row: Row) => void;
}

/** Names with their figures. Each row opens what it counts. */
export default function DataTable<Row>(props: Props<Row>) {
  const { label, nameHead, nameOf, figures, rows, keyOf, pageSize = rows.length, open } = props;
  const [chosen, setChosen] = useState(0);
  const pages = Math.ceil(rows.length / pageSize) || 1;
  // The list may have become shorter.
  const page = Math.min(chosen, pages - 1);
  const first = page * pageSize;
  return (
    <>
      <table className="dataTable" aria-label={label}>
        <thead>
          <tr>
            <th scope="col">{nameHead}</th>
            {figures.map(([head]) => (
              <th key={head} scope="col">
                {head}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.slice(first, first + pageSize).map((row) => (
            <tr key={keyOf(row)} onClick={() => open(row)}>
              <td>
                <button type="button" className="dataTable-open">
                  {nameOf(row)}
                </button>
              </td>
              {figures.map(([head, figureOf]) => (
                <td key={head} data-zero={!figureOf(row) || undefined}>
                  {figureOf(row)}
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
      <Pager page={page} pages={pages} turnTo={setChosen} />
    </>
  );
}
