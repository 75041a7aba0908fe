/** Names come from framed pages: only the last part counts, or the file would land in another folder. */
export function fileNameIn(path: string): string {
  const name = path.slice(Math.max(path.lastIndexOf("/"), path.lastIndexOf("\\")) + 1);
  return ["", ".", ".."].includes(name) ? `file${Date.now()}` : name;
}
