const isAddress = (text: string) => text.startsWith("http");

/** The picture that somebody drags from another page, else the link. Undefined for any other text. */
export function droppedAddress(text: string, markup: string): string | undefined {
  if (!isAddress(text)) return undefined;
  const [, source] = /src="?([^"\s]+)/.exec(markup) ?? [];
  return source ?? text;
}

/** An address is a file like any other, named after its last part. */
export const fileNameOf = (address: string): string => address.slice(address.lastIndexOf("/") + 1) || "file";

const fileOf = (entry: FileSystemFileEntry) => new Promise<File>((resolve, reject) => entry.file(resolve, reject));

/** Browsers hand over a folder in pieces. */
async function entriesOf(folder: FileSystemDirectoryEntry): Promise<FileSystemEntry[]> {
  const reader = folder.createReader();
  const entries: FileSystemEntry[] = [];
  for (;;) {
    const piece = await new Promise<FileSystemEntry[]>((resolve, reject) => reader.readEntries(resolve, reject));
    if (piece.length === 0) return entries;
    entries.push(...piece);
  }
}

/** All files of a folder and of those in it, but for hidden ones. What cannot be read is left out. */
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

/** What was dropped, in its order. Only files that lie by themselves count against the limit. */
export async function* droppedFiles({ items }: DataTransfer, limit: number): AsyncGenerator<File> {
  // A moment later the browser has taken them back.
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
