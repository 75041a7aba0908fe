/*
 * Draws a picked file as a bordered row with an icon, its name and its size. The component keeps
 * no state: the parent turns on the spinner, the reason for a failure and the close button through
 * separate props, so more than one of them can show at once. A failure also turns the row's border
 * to the danger colour.
 */
import Icon from "app/_components/elements/Icon";
import { pressLook } from "app/_components/FormElements/looks";
import { t } from "app/_helpers/translator";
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

/**
 * A flex item does not shrink below its content by default. Without minWidth: 0 a long file name
 * would widen the row and the ellipsis in Name would not appear.
 */
const Text = styled.div({ flex: 1, minWidth: 0 });

const Name = styled.div({
  overflow: "hidden",
  textOverflow: "ellipsis",
  whiteSpace: "nowrap",
});

const Size = styled.span({ flex: "none", color: "var(--text-soft)", fontSize: 12 });

const Reason = styled.div({ color: "var(--danger)", fontSize: 12, lineHeight: "16px", overflowWrap: "anywhere" });

/**
 * The negative margins take 6px off above and below, so the 40px button counts as only 28px
 * towards the height of the row.
 */
const Close = styled.button(pressLook, {
  flex: "none",
  width: 40,
  height: 40,
  margin: "-6px -10px -6px -6px",
  padding: 0,
  border: 0,
  borderRadius: "var(--radius)",
  background: "var(--paper)",
  color: "var(--text-soft)",
  fontSize: 16,
});

interface Props {
  file: File;
  uploading: boolean;
  /** Why the file could not be sent. */
  failure?: string;
  /**
   * Without this action the row has no close button, whether or not the file is uploading.
   */
  onClose?: () => void;
}

export default function InlineFile({ file, uploading, failure, onClose }: Props) {
  return (
    <Row style={failure ? { borderColor: "var(--danger)" } : undefined}>
      <Icon name="file" />
      <Text>
        <Name title={file.name}>{file.name}</Name>
        {failure && <Reason>{failure}</Reason>}
      </Text>
      <Size>{fileSize(file.size)}</Size>
      {uploading && <Icon name="spinner fa-spin" />}
      {onClose && (
        <Close
          type="button"
          aria-label={`${t("cancel_send")}: ${file.name}`}
          // The keyboard stays in the text that the member is writing.
          onMouseDown={(event) => event.preventDefault()}
          onClick={onClose}
        >
          <Icon name="xmark" />
        </Close>
      )}
    </Row>
  );
}
