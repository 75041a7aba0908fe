import type { Atom, AtomContent } from "../app/types/posts.ts";
import type { Organisation } from "./organisation.ts";

const sizeText = (bytes: number) =>
  bytes < 1e6 ? `${Math.ceil(bytes / 1024)} KB` : `${(bytes / 2 ** 20).toFixed(1)} MB`;

const endingOf = (name: string) => /\.(\w+)$/.exec(name)?.[1]?.toLowerCase() ?? "";

/** The size of a PNG or JPEG in pixels; for other files a guess. */
export function pictureSize(bytes: DataView): { width: number; height: number } {
  if (bytes.byteLength > 24 && bytes.getUint32(0) === 0x89504e47) {
    return { width: bytes.getUint32(16), height: bytes.getUint32(20) };
  }
  // A JPEG is a chain of segments: marker, length, content. Those from C0 to C3 hold its size.
  for (let at = 2; at + 9 < bytes.byteLength && bytes.getUint8(at) === 0xff; at += 2 + bytes.getUint16(at + 2)) {
    const marker = bytes.getUint8(at + 1);
    if (marker >= 0xc0 && marker <= 0xc3) return { width: bytes.getUint16(at + 7), height: bytes.getUint16(at + 5) };
  }
  return { width: 960, height: 600 };
}

/** Stores a file on the content host until the next reset, and returns its path. */
export function keepFile(organisation: Organisation, path: string, file: File): string {
  organisation.files.set(path, file);
  return path;
}

/** The content of an uploaded file: a picture, a video or a document, by its type. */
export async function contentOf(
  organisation: Organisation,
  { atom_id, post_id }: Pick<Atom, "atom_id" | "post_id">,
  file: File,
): Promise<Pick<Atom, "module_type" | "content" | "thumbnail_url">> {
  const ending = endingOf(file.name);
  if (file.type.startsWith("image/")) {
    const image_url = keepFile(organisation, `pics/uploads/${atom_id}.${ending || "png"}`, file);
    const size = pictureSize(new DataView(await file.arrayBuffer()));
    return { module_type: "images", thumbnail_url: image_url, content: { image_url, image_name: file.name, ...size } };
  }
  const path = keepFile(organisation, `files/${post_id}/${file.name}`, file);
  if (file.type.startsWith("video/")) {
    const thumbnails = [1, 2, 3, 4].map((frame) => `pics/films/${atom_id}-${frame}.jpg`);
    const content: AtomContent = {
      video_name: file.name,
      video_size: sizeText(file.size),
      duration: 60,
      width: 1280,
      height: 720,
      thumbnails,
      processing: 0,
      required_possible: 1,
    };
    return { module_type: "videos", thumbnail_url: thumbnails[0] ?? "", content };
  }
  const content: AtomContent = {
    file_name: file.name,
    file_size: sizeText(file.size),
    file_extension: ending,
    required_possible: 1,
    ...(ending === "pdf" && { viewable_pdf: path }),
  };
  return { module_type: "files", thumbnail_url: "", content };
}
