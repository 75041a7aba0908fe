import type { PostRecord } from "../records.ts";
import { pick } from "./range.ts";
import { replies, type Theme } from "./topics.ts";
import { minute, paragraph, type Writer } from "./writer.ts";

/** Ann and John write most; colleagues with higher numbers join in. */
const authors = [12, 7, 101, 14, 102, 12, 40, 103, 7, 22, 104];

interface Place {
  folder_id: number;
  theme: Theme;
  /** The time of the last change or comment of each post. */
  times: number[];
}

/** Everyday posts: every third has answers, every fourth a picture. Their ids begin with the room's. */
export function writeThemedPosts(writer: Writer, { folder_id, theme, times }: Place): PostRecord[] {
  const { topics, subjects } = theme;
  const firstId = Math.floor(folder_id / 100) * 1000 + 1;
  return times.map((time, index) => {
    const [title, text] = pick(topics, index);
    const subject = pick(subjects, (index % topics.length) + Math.floor(index / topics.length));
    const answers = index % 3 === 0 ? (index % 4) + 1 : 0;
    const post = writer.post({
      post_id: firstId + index,
      folder_id,
      user_id: pick(authors, index),
      title: title.replace("{x}", subject),
      values: { body: paragraph(text.replace("{x}", subject)) },
      created: time - answers * 40 * minute,
    });
    for (let answer = 1; answer <= answers; answer++) {
      const user_id = pick(authors, index + answer * 3 + 1);
      writer.comment(post, user_id, pick(replies, index + answer), time - (answers - answer) * 40 * minute);
    }
    if (index % 4 === 1) writer.picture(post, "photo", { cover: 1 });
    return post;
  });
}
