/*
 * Shows a searchable list of posts that loads page by page, under tabs for two rooms, and a dialog
 * that saves a form. ListsBench keeps the room and the words; SearchBox and Tabs change them, and
 * Posts loads its pages by them. The dialog goes its own way: it is opened through the store, and
 * its form is sent to the server by save.
 */
import { openGenericModal } from "app/_actions/modalActions";
import Icon from "app/_components/elements/Icon";
import Button from "app/_components/FormElements/Button";
import Input from "app/_components/FormElements/Input";
import ProgressBar from "app/_components/FormElements/ProgressBar";
import SearchBox from "app/_components/FormElements/SearchBox";
import Tabs from "app/_components/FormElements/Tabs";
import EmptyLine from "app/_components/Lists/EmptyLine";
import MoreRows from "app/_components/Lists/MoreRows";
import { usePages } from "app/_components/Lists/usePages";
import { DashboardSubHeader } from "app/_components/ManagementDashboards/Components/DashboardComponents";
import DialogForm from "app/_components/Modals/DialogForm";
import { requestOrThrow } from "app/_helpers/request";
import { useAppDispatch } from "app/_reducers/store";
import { ThemeProvider } from "app/theme/ThemeProvider";
import { useState } from "react";

interface Post {
  post_id: number;
  title: string;
}

/**
 * Loads and draws the posts of one room that fit the words. Room and words are the dependencies of
 * usePages, as load builds its path from both; anything else that comes into the path belongs
 * there too.
 */
function Posts({ room, words }: { room: string; words: string }) {
  const { items, ...state } = usePages<Post>(
    {
      // The same id is the React key of the row, so it must be unique across pages, not only
      // within one.
      keyOf: ({ post_id }) => post_id,
      // The signal is handed on to the request, so that usePages can break off one that is no
      // longer wanted.
      load: async (offset, signal) => {
        // Encoding keeps the words in one parameter: "a&b" is sent as "a%26b", where a bare "&"
        // would begin another one.
        const path = `/loops/${room}/posts?limit=30&offset=${offset}&filter_text=${encodeURIComponent(words)}`;
        const { posts = [] } = await requestOrThrow<{ posts?: Post[] }>(path, { signal });
        // A full page means that there may be more, so 30 must equal the limit in the path. 12
        // posts end the list at once; if a room has exactly 30, one more request finds none and
        // ends it.
        return { items: posts, hasMore: posts.length === 30 };
      },
    },
    [room, words],
  );
  // The section has a height of its own and scrolls by itself. The line for an empty list also
  // waits until there is no more to load, since a list without items may still be loading.
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: what scrolls is reached by keyboard
    <section aria-label="Posts" tabIndex={0} style={{ height: 400, overflowY: "auto" }}>
      {items.map(({ post_id, title }) => (
        <p key={post_id} style={{ margin: 0, padding: "12px 16px", borderBottom: "1px solid var(--line)" }}>
          {title}
        </p>
      ))}
      {items.length === 0 && !state.hasMore && <EmptyLine>Nothing fits these words.</EmptyLine>}
      <MoreRows {...state} />
    </section>
  );
}

export default function ListsBench() {
  // A text, since it has to equal the key of one of the tabs.
  const [room, setRoom] = useState("13");
  const [words, setWords] = useState("");
  const dispatch = useAppDispatch();
  // Turns the fields into JSON by their names, here {"first_name":"Peter"}; of several fields with
  // one name only the last would be sent. The promise is returned, so that DialogForm can learn
  // how the request ended.
  const save = (form: FormData) =>
    requestOrThrow("/member_settings/5", { method: "PUT", body: JSON.stringify(Object.fromEntries(form)) });
  // Leaves out the dialog's own button, as the form in the body brings its own way to submit.
  const ask = () =>
    dispatch(
      openGenericModal({
        title: "Rename",
        showButton: false,
        body: (
          <DialogForm onSubmit={save}>
            <Input title="Name" name="first_name" value="Peter" />
          </DialogForm>
        ),
      }),
    );
  return (
    <ThemeProvider>
      <DashboardSubHeader icon={<Icon name="table-list" className="fa-2x" />} label="Lists" />
      <main style={{ maxWidth: 480, padding: 16, background: "var(--paper)" }}>
        <SearchBox placeholder="Search posts" onSearch={setWords} />
        <Tabs
          label="Rooms"
          active={room}
          onChange={setRoom}
          tabs={[
            { key: "13", label: "Marketing" },
            { key: "8", label: "Quiet corner" },
          ]}
        >
          <Posts room={room} words={words} />
        </Tabs>
        <ProgressBar percent={38} label="Training" />
        <Button type="button" title="Rename" onClick={ask} />
      </main>
    </ThemeProvider>
  );
}
