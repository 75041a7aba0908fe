import Icon from "app/_components/elements/Icon";
import { fileSize } from "app/_helpers/y/format";
import styled from "app/theme/styled";

const Row = styled.div({
  display: "flex",
  alignItems: "center",
  gap: "var(--space-3)",
  minWidth: 0,
  minHeight: 44,
  padding: "var(--space-2) var(--space-3)",
  border: "1px solid var(--theme-color-a)",
  borderRadius: "var(--radius)",
  background: "var(--paper)",
  color: "var(--text)",
  fontSize: 14,
});

const Name = styled.span({
  flex: 1,
  minWidth: 0,
  overflow: "hidden",
  textOverflow: "ellipsis",
  whiteSpace: "nowrap",
});

const Size = styled.span({ flex: "none", color: "var(--text-soft)", fontSize: 12 });

export default function InlineFile({ file, uploading }: { file: File; uploading: boolean }) {
  return (
    <Row>
      <Icon name="file" />
      <Name title={file.name}>{file.name}</Name>
      <Size>{fileSize(file.size)}</Size>
      {uploading && <Icon name="spinner fa-spin" />}
    </Row>
  );
}
