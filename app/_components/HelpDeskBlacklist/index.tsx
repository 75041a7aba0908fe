/*
 * Shows the blocked senders with a row for adding one and a cross for removing each. Loading,
 * adding and removing all go through `take`, which replaces the whole list with the one in the
 * answer, so nothing is inserted or deleted locally. `AddingRow` holds the typed text itself and
 * learns from the returned boolean whether it may empty its field.
 */
import Container from "app/_components/FormElements/Container";
import IconButton from "app/_components/FormElements/IconButton";
import Input from "app/_components/FormElements/Input";
import LoadFailed from "app/_components/Lists/LoadFailed";
import { useSending } from "app/_helpers/hooks";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import type { HelpDeskBlacklistEntry } from "app/types/tickets";
import { type FormEvent, useEffect, useRef, useState } from "react";
import { validateEmail } from "./entries";
import { addEmail, getBlacklist, removeEmail } from "./requests";
import "app/_css/ticketing/blacklist.css";

/** The senders whose mail becomes no ticket, anywhere in the app. */
export default function HelpDeskBlacklist() {
  const [blacklist, setBlacklist] = useState<HelpDeskBlacklistEntry[]>([]);
  const [isUnknown, setIsUnknown] = useState(false);
  const list = useRef<HTMLUListElement>(null);

  /** Shows the list that a request answers with. Returns false when the service refused: the list stays as it was. */
  const take = async (asked: Promise<HelpDeskBlacklistEntry[]>): Promise<boolean> => {
    try {
      setBlacklist(await asked);
      setIsUnknown(false);
      return true;
    } catch (failure) {
      tellFailure(failure);
      return false;
    }
  };
  // Focus moves only after a successful removal, and only if it is still within the list: somebody
  // who has gone on to type in the field is not pulled away. The list's `tabIndex` of -1 lets code
  // focus it without making it a tab stop.
  const remove = async (emailId: number) => {
    const isRemoved = await take(removeEmail(emailId));
    // The keyboard stays in the list when the pressed cross is gone.
    if (isRemoved && list.current?.contains(document.activeElement)) list.current.focus();
  };
  // Only a failed load sets the flag. As each answer brings the whole list, a later successful add
  // clears it too, and the retry notice goes.
  const load = async () => setIsUnknown(!(await take(getBlacklist())));
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the list opens
  useEffect(() => {
    load();
  }, []);

  return (
    <div className="blacklist">
      <AddingRow add={(email) => take(addEmail(email))} />
      {isUnknown && <LoadFailed retry={load} />}
      <ul ref={list} tabIndex={-1}>
        {blacklist.map(({ email_id, email_address }) => (
          <li key={email_id}>
            <Container border="left" className="blacklist-row">
              <span>{email_address}</span>
              <IconButton
                icon="xmark"
                title={`${t("remove")} ${email_address}`}
                danger
                onClick={() => remove(email_id)}
              />
            </Container>
          </li>
        ))}
      </ul>
    </div>
  );
}

/**
 * The field keeps its own text, and `email` is a copy that decides whether the button shows.
 */
function AddingRow({ add }: { add: (email: string) => Promise<boolean> }) {
  const field = useRef<HTMLInputElement>(null);
  const [email, setEmail] = useState("");
  const { send, isSending } = useSending(async () => {
    // `email` is the text as it was sent. If "ex.com" is sent and the field reads "ex.com.au" when
    // the answer comes, the two differ and nothing is emptied. After a refusal the text stays as
    // well, ready to be sent again.
    const isAdded = await add(email);
    // A text that was changed meanwhile stays.
    if (!isAdded || !field.current || field.current.value !== email) return;
    // Setting the value from code fires no change event, so the state must be emptied too, or the
    // button would stay beside an empty field.
    field.current.value = "";
    setEmail("");
  });
  const isValid = validateEmail(email);
  const submit = (event?: FormEvent) => {
    event?.preventDefault();
    // Enter submits the form even while the button is hidden, so validity has to be checked here
    // as well.
    if (isValid) send();
  };
  const placeholder = "Enter email or domain to blacklist";
  return (
    <form onSubmit={submit}>
      <Container className="blacklist-row">
        <Input
          title={placeholder}
          hideLabel
          placeholder={placeholder}
          autoComplete="off"
          inputRef={field}
          wrapperCSS={{ margin: 0 }}
          handleChange={({ target }) => setEmail(target.value)}
        />
        {isValid && (
          <IconButton icon={isSending ? "spinner fa-spin" : "circle-plus"} title={t("submit")} onClick={submit} />
        )}
      </Container>
    </form>
  );
}
