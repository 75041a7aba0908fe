/*
 * Shows what the text functions make of sample texts, and which avatars they draw for members with
 * different data. Each sample gets a section with its name as test id. The markup from y.richText
 * is set as HTML, while linkParserElements and y.userAvatarElement give React elements. The import
 * of joinTexts is there for its effect alone.
 */
import { linkParserElements } from "app/_helpers/y/richText/linkParserElements";
import "app/_helpers/y/joinTexts";
import y from "app/_helpers/y";
import { Fragment, useState } from "react";

/** What members write, and how it is shown. */
const texts = (): Record<string, string> => ({
  list: "Hello\n\n* x\n* y",
  links: "see www.example.com and a@example.com @ann.",
  film: "https://www.youtube.com/watch?v=aqz-KE-bpKQ",
  pill: `As said in ${location.origin}/posts/123-my-first-post, and in ${location.origin}/loops/12/posts and ${location.origin}/loops/20/posts and ${location.origin}/loops/999/posts`,
  code: "<code><b>x</b></code>",
  hostile: `<img src="data:,x" onerror="document.title = 'run'"><a href="javascript:document.title='http'">tap</a>`,
  own: '<p>By <a href="mailto:a@example.com">mail</a> or <a href="/loops/12/posts">in the room</a></p>',
});

/**
 * Members with different fields filled in, down to one with nothing but an id. The ids are React
 * keys and must differ.
 */
const people = [
  { user_id: 18, first_name: "Jane", last_name: "Doe" },
  { user_id: 17, display_user_name: "jane smith" },
  { user_id: 16, display_user_name: "<b>x</b>" },
  { user_id: 12, display_user_name: "Ann Lee", user_avatar_src: "members/12.png" },
  { user_id: 3 },
];

export default function TextsBench() {
  // The number itself is never read; changing it makes the component draw again. All texts are
  // then built and converted once more, and each member is handed over as a fresh copy, so changes
  // to the copy's own fields do not reach people.
  const [, draw] = useState(0);
  return (
    <>
      <button type="button" onClick={() => draw((times) => times + 1)}>
        Draw again
      </button>
      {Object.entries(texts()).map(([name, text]) => (
        // biome-ignore lint/security/noDangerouslySetInnerHtml: what the function gives is markup for the page
        <section key={name} data-testid={name} dangerouslySetInnerHTML={{ __html: y.richText(text) }} />
      ))}
      <section data-testid="elements">
        {linkParserElements("*First* www.example.com then\n> quoted\n--John\nand #plan-a1, *bold* @ann")}
      </section>
      <section data-testid="people">
        {people.map((member) => (
          <Fragment key={member.user_id}>{y.userAvatarElement({ ...member }, 40, 40)}</Fragment>
        ))}
      </section>
    </>
  );
}
