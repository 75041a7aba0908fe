/** The name of a file, without its folders. It comes from a framed page, which must not choose another folder. */
export function fileNameIn(path: string): string {
  const name = path.slice(Math.max(path.lastIndexOf("/"), path.lastIndexOf("\\")) + 1);
  return ["", ".", ".."].includes(name) ? `file${Date.now()}` : name;
}
