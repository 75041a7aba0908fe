/*
 * Answers with the addresses of an attachment's files, built on the host of the request itself,
 * and can write a minimal PDF from a title. Both work from names and titles as they are stored, so
 * special characters are escaped on the way.
 */
import { allow, numberOf, routes } from "../http.ts";
import { postOf } from "./posts.ts";

/** Escapes a path, because names of files may contain any character. */
const encoded = (path: string) => path.split("/").map(encodeURIComponent).join("/");

/** The addresses of an attachment's files. */
export const attachments = routes((app) => {
  app.get("/posts/:post/atoms/:atom", (c) => {
    const post = postOf(c);
    const atom = c.get("service").organisation.atoms.get(numberOf(c, "atom"));
    // An attachment of another post is refused like an unknown one, since the right to read was
    // settled for this post alone.
    allow(atom?.post_id === post.post_id);
    const { file_name, image_url, video_name, viewable_pdf } = atom.content;
    const host = `${new URL(c.req.url).origin}/cdn`;
    const path = image_url ?? `files/${post.post_id}/${file_name ?? video_name}`;
    const url = `${host}/${encoded(path)}`;
    // Captions lie beside the film: "talk.mp4" gives "talk.vtt". They are sent only for films.
    const captions = [{ file: url.replace(/\.\w+$/, ".vtt"), type: "English" }];
    return c.json({
      url,
      ...(video_name && { dl_url: url, subtitles: captions }),
      ...(viewable_pdf && { viewable_pdf: `${host}/${encoded(viewable_pdf)}` }),
    });
  });
});

/** A document of one page with one line on it. */
export function documentOf(title: string): string {
  // Brackets and backslashes would end or alter a PDF string, so "Plan (B)" becomes "Plan \(B\)".
  const text = `BT /F1 24 Tf 72 720 Td (${title.replace(/[()\\]/g, "\\$&")}) Tj ET`;
  const font = "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>";
  const objects = [
    "<< /Type /Catalog /Pages 2 0 R >>",
    "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
    `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 ${font} >> >> >>`,
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
  ];
  // Objects are numbered by position, and references such as "4 0 R" rely on that order.
  const parts = objects.map((object, index) => `${index + 1} 0 obj\n${object}\nendobj`);
  return `%PDF-1.4\n${parts.join("\n")}\ntrailer << /Root 1 0 R /Size 5 >>\n%%EOF`;
}
