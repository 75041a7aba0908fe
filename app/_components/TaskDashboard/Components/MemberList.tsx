/*
 * Lists the members of the team in pages and lets one be open at a time. usePages loads them with
 * the filters from the context, and its result feeds the count, the rows and the part that loads
 * more. The empty line waits until hasMore is false, so it does not stand in for a page still to
 * come.
 */
import EmptyLine from "app/_components/Lists/EmptyLine";
import MoreRows from "app/_components/Lists/MoreRows";
import { usePages } from "app/_components/Lists/usePages";
import { t } from "app/_helpers/translator";
import { useState } from "react";
import { useTaskDashboardContext } from "../Context";
import { fetchTeamMembers } from "../Requests/fetchTaskData";
import { Rows } from "../Shared/StyledComponents";
import DownloadDataLink from "./DownloadDataLink";
import ListItemCount from "./ListItemCount";
import Member from "./Member";

/** The members of the team. One of them can be open, with their tasks. */
export default function MemberList() {
  const { filterValues, isFiltered, isNarrow } = useTaskDashboardContext();
  // The user_id of the open member, or 0 for none. With one number for the list, opening 7 while 4
  // is open also closes 4.
  const [opened, setOpened] = useState(0);
  const list = usePages(
    {
      load: (offset, signal) => fetchTeamMembers(filterValues, offset, signal),
      keyOf: ({ user_id }) => user_id,
    },
    [filterValues],
  );
  const { items, hasMore, total } = list;
  return (
    <>
      <ListItemCount of="members" totalCount={total}>
        <DownloadDataLink />
      </ListItemCount>
      {items.length > 0 && (
        <Rows $isNarrow={isNarrow}>
          {items.map((member) => {
            const { user_id } = member;
            const isOpen = opened === user_id;
            return (
              <Member key={user_id} member={member} isOpen={isOpen} toggle={() => setOpened(isOpen ? 0 : user_id)} />
            );
          })}
        </Rows>
      )}
      {items.length === 0 && !hasMore && <EmptyLine>{t(isFiltered ? "no_results" : "nothing_here_yet")}</EmptyLine>}
      <MoreRows {...list} />
    </>
  );
}
