/*
 * Writes the posts of two long folders. A theme goes to writeThemedPosts together with a list of
 * times, which decides how many posts there are and how old each one is.
 */
import { range } from "./range.ts";
import { writeThemedPosts } from "./themedPosts.ts";
import { marketing, roadMap } from "./topics.ts";
import { day, hour, paragraph, type Writer } from "./writer.ts";

const peter = 5;
const john = 7;
const ann = 12;

/** 65 posts: two pages, a short one and an empty one. */
export function writeMarketingPosts(writer: Writer): void {
  const { t0 } = writer;
  const closed = writer.post({
    post_id: 350,
    folder_id: 1301,
    user_id: ann,
    title: "The new slogan is decided",
    values: { body: paragraph("“Made to last.” Thank you for two hundred suggestions. The vote is closed.") },
    created: t0 - 3 * day,
    prohibit_comments: 1,
    featured_post: 1,
  });
  writer.picture(closed, "slogan", { cover: 1 });
  // The post keeps its own title and text; the version in edits is stored apart, under the id of
  // the member.
  writer.post({
    post_id: 351,
    folder_id: 1301,
    user_id: peter,
    title: "Photos of the milling hall",
    values: { body: paragraph("I can take some next week, before the early shift starts.") },
    created: t0 - 4 * day,
    edits: new Map([
      [
        peter,
        {
          title: "Photos of the milling hall and the yard",
          values: { body: paragraph("I can take some next week. The yard looks best in the evening.") },
        },
      ],
    ]),
  });
  // The range includes both ends, so 0 to 62 gives 63 posts, and the two above make 65.
  writeThemedPosts(writer, {
    folder_id: 1301,
    theme: marketing,
    times: range(0, 62).map((index) => t0 - 8 * hour - index * 19 * hour),
  });
}

/** 150 posts, none of which Peter has read. */
export function writeRoadMap(writer: Writer): void {
  const posts = writeThemedPosts(writer, {
    folder_id: 3001,
    theme: roadMap,
    times: range(0, 149).map((index) => writer.t0 - 2 * hour - index * 11 * hour),
  });
  for (const post of posts) {
    post.unread_by.add(peter);
    // The ages are 2, 13, 24, 35 and 46 hours and then 57, so john has the newest five unread.
    if (post.created > writer.t0 - 2 * day) post.unread_by.add(john);
  }
}
