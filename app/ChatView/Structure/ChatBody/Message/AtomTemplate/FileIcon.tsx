/*
 * Draws a file icon with the extension laid over it, cut off where it is wider than the icon; an
 * empty extension leaves the bare icon.
 */
import Icon from "app/_components/elements/Icon";
import styled from "app/theme/styled";

const Box = styled.div({
  position: "relative",
  flex: "none",
  color: "#f26f3a",
  fontSize: 16,
  lineHeight: 1,
});

const Extension = styled.span({
  position: "absolute",
  right: 2,
  bottom: 8,
  left: 2,
  overflow: "hidden",
  color: "#fff",
  fontSize: 11,
  fontWeight: 600,
  textAlign: "center",
});

export function FileIcon({ fileExtension }: { fileExtension: string }) {
  return (
    <Box>
      <Icon name="file fa-3x" />
      {fileExtension && <Extension>{fileExtension}</Extension>}
    </Box>
  );
}
