/*
 * Draws an attachment as a box with its file icon, name, size and a download button. It serves
 * each type that is mapped to it, and reads only the atom it is given. The button passes the
 * atom's address to the page's download helper.
 */
import Icon from "app/_components/elements/Icon";
import { pressLook } from "app/_components/FormElements/looks";
import { t } from "app/_helpers/translator";
import { downloadFile } from "app/_helpers/y/page";
import styled from "app/theme/styled";
import type { ChatAtom } from "app/types/chat";
import { FileIcon } from "./FileIcon";

const Box = styled.div({
  display: "flex",
  alignItems: "center",
  gap: "var(--space-3)",
  boxSizing: "border-box",
  maxWidth: "31rem",
  padding: "var(--space-2) var(--space-3)",
  border: "1px solid var(--line)",
  borderRadius: "var(--radius)",
});

/**
 * Without the zero minimum width, a long name would keep this flex item as wide as its text, push
 * the button out and never be shortened.
 */
const Text = styled.div({ flex: 1, minWidth: 0, fontSize: 12, lineHeight: "18px", color: "var(--text-soft)" });

const Name = styled.div({
  overflow: "hidden",
  color: "var(--text)",
  fontSize: 14,
  fontWeight: 600,
  textOverflow: "ellipsis",
  whiteSpace: "nowrap",
});

const Download = styled.button(pressLook, {
  width: 40,
  height: 40,
  border: 0,
  borderRadius: "var(--radius)",
  background: "var(--paper)",
  color: "var(--text-soft)",
  fontSize: 20,
});

/**
 * A missing extension becomes an empty string, for which the icon draws no label. A shortened name
 * can still be read in full from its title.
 */
export function AtomFileTemplate({ atom: { url, name, fileSize, fileExtension } }: { atom: ChatAtom }) {
  const label = t("click_to_download");
  return (
    <Box>
      <FileIcon fileExtension={fileExtension ?? ""} />
      <Text>
        <Name title={name}>{name}</Name>
        {fileSize}
      </Text>
      <Download
        type="button"
        className="fileAtomTemplateDownload"
        title={label}
        aria-label={`${label}: ${name}`}
        onClick={() => downloadFile(url)}
      >
        <Icon name="download" />
      </Download>
    </Box>
  );
}
