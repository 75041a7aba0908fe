import Icon from "app/_components/elements/Icon";
import styled from "app/theme/styled";
import { useTaskDashboardContext } from "../Context";
import { Cut, cut, IconLabelContainer } from "../Shared/StyledComponents";
import type { DashboardTask } from "../Utils/tasks";
import Cell from "./Cell";

const Name = styled.a({
  display: "inline-block",
  maxWidth: "100%",
  color: "var(--text)",
  fontSize: 14,
  fontWeight: 600,
  lineHeight: "22px",
  textDecoration: "none",
  cursor: "pointer",
  ":hover": { textDecoration: "underline" },
});

const Path = styled.span({
  display: "flex",
  gap: 4,
  marginLeft: 25,
  color: "var(--text-soft)",
  fontSize: 12,
  "> a": { ...cut, maxWidth: 70, color: "inherit", textDecoration: "none" },
  "> a:hover": { textDecoration: "underline" },
});

/** The title of a task, and the room and folder that it is in. */
export default function NameAndPath({ task }: { task: DashboardTask }) {
  const { isNarrow } = useTaskDashboardContext();
  const { postId, title, isGroupTask, loopId, loopName, folderId, folderName } = task;
  return (
    <Cell hasOwnLine>
      <Name className="appLink openModal" href={`/posts/${postId}`} data-id={postId} title={title}>
        <IconLabelContainer>
          <Icon name={isGroupTask ? "check-double" : "circle-check"} family={isGroupTask ? "solid" : "regular"} />
          <Cut $width={isNarrow ? undefined : 150}>{title}</Cut>
        </IconLabelContainer>
      </Name>
      {!isNarrow && (
        <Path>
          <a className="appLink" href={`/loops/${loopId}/posts`} title={loopName}>
            {loopName}
          </a>
          {">"}
          <a className="appLink" href={`/folders/${folderId}/posts`} title={folderName}>
            {folderName}
          </a>
        </Path>
      )}
    </Cell>
  );
}
