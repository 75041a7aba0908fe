const isAddress = (text: string) => text.startsWith("http");

/**
 * The address of a picture that somebody dragged from another page, else the dragged link. Undefined for any other
 * text.
 */
export function droppedAddress(text: string, markup: string): string | undefined {
  if (!isAddress(text)) return undefined;
  const [, source] = /src="?([^"\s]+)/.exec(markup) ?? [];
  return source ?? text;
}

/** The name of a file that is given by its address: the last part of the address. */
export const fileNameOf = (address: string): string => address.slice(address.lastIndexOf("/") + 1) || "file";

const fileOf = (entry: FileSystemFileEntry) => new Promise<File>((resolve, reject) => entry.file(resolve, reject));

/** Reads all entries of a folder. Browsers give them in pieces. */
async function entriesOf(folder: FileSystemDirectoryEntry): Promise<FileSystemEntry[]> {
  const reader = folder.createReader();
  const entries: FileSystemEntry[] = [];
  for (;;) {
    const piece = await new Promise<FileSystemEntry[]>((resolve, reject) => reader.readEntries(resolve, reject));
    if (piece.length === 0) return entries;
    entries.push(...piece);
  }
}

/** All files of a folder and of the folders in it, except hidden files and those that cannot be read. */
async function* filesIn(folder: FileSystemDirectoryEntry, path = folder.name): AsyncGenerator<File> {
  for (const entry of await entriesOf(folder).catch(() => [])) {
    const fullPath = `${path}/${entry.name}`;
    if (entry.isDirectory) {
      yield* filesIn(entry as FileSystemDirectoryEntry, fullPath);
    } else if (!entry.name.startsWith(".")) {
      const file = await fileOf(entry as FileSystemFileEntry).catch(() => undefined);
      if (file) yield Object.assign(file, { fullPath });
    }
  }
}

/** The dropped files, in their order. Files inside dropped folders do not count against the limit. */
export async function* droppedFiles({ items }: DataTransfer, limit: number): AsyncGenerator<File> {
  // All entries are read now: a moment later the browser no longer gives them.
  const dropped = [...items]
    .filter(({ kind }) => kind === "file")
    .map((item) => ({ entry: item.webkitGetAsEntry(), file: item.getAsFile() }));
  let left = limit;
  for (const { entry, file } of dropped) {
    if (left <= 0) return;
    if (entry?.isDirectory) {
      yield* filesIn(entry as FileSystemDirectoryEntry);
    } else if (file) {
      left -= 1;
      yield file;
    }
  }
}
