/*
 * Gives post 77 a film and two files, and adds a further file for a comment under it. Post and
 * comment are looked up in what the writer already holds, so both have to be written first.
 */
import type { AtomContent } from "../../app/types/posts.ts";
import { paragraph, type Writer } from "./writer.ts";

/** The first post that a newcomer reads has attachments of every kind. */
export function writeAttachments(writer: Writer): void {
  const welcome = writer.posts.find(({ post_id }) => post_id === 77);
  if (!welcome) throw new Error("Nobody welcomes newcomers");
  const film: AtomContent = {
    video_name: "Through our halls.mp4",
    video_size: "8 MB",
    duration: 60,
    width: 1280,
    height: 720,
    thumbnails: ["pics/films/halls-1.jpg"],
    processing: 0,
    embed_video_code: '<iframe src="https://acme.test/embed/halls" width="640" height="360"></iframe>',
    show_download: 1,
    show_view_report: "/csv_of_analytics/0/videos/halls",
  };
  writer.atom(welcome, "videos", film, {
    thumbnail_url: "pics/films/halls-1.jpg",
    note: paragraph("One minute through <b>all</b> our halls."),
  });
  writer.file(welcome, "Map of the site.pdf", "1.2 MB", { note: paragraph("The gates close at 8 in the evening.") });
  writer.file(welcome, "Shifts and breaks.xlsx", "18 KB");
  const comment = writer.comments.find(({ post_id, user_id }) => post_id === 77 && user_id === 40);
  // Without that comment this file is left out silently, whereas a missing post throws above.
  if (comment) writer.file(welcome, "Rooms to begin with.pdf", "40 KB", { comment_id: comment.comment_id });
}
