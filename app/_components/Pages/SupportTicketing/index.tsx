/*
 * Collects a support request in one `values` object and sends it through the store. The fields
 * report their changes to `change`, which merges them, and submitting either dispatches the whole
 * object or reveals which required text is empty. The category list comes from the store instead
 * of the form's own state, so it can outlive the form. Choosing files replaces the earlier list,
 * and a report without a `FileList` empties it.
 */
import { getCategories, type SupportRequestValues, sendSupportRequest } from "app/_actions/supportActions";
import Container from "app/_components/FormElements/Container";
import Input from "app/_components/FormElements/Input";
import Select from "app/_components/FormElements/Select";
import TextArea from "app/_components/FormElements/TextArea";
import Toggle from "app/_components/FormElements/Toggle";
import AttachmentDropzone from "app/_components/Modals/Components/AttachmentDropzone";
import DialogForm from "app/_components/Modals/DialogForm";
import { InfoContainerStyle, InnerInfoContainer } from "app/_components/StyledComponents/InfoContainer";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import styled from "app/theme/styled";
import { useEffect, useState } from "react";

const Missing = styled.span({ color: "var(--danger)" });

/** The category counts as the first of them until another one is chosen. */
const initialValues: SupportRequestValues = {
  subject: "",
  description: "",
  category: "9",
  is_urgent: false,
  files: [],
};

/** The form for members who have trouble with the app itself. */
export default function SupportTicketing() {
  const dispatch = useAppDispatch();
  const [values, setValues] = useState(initialValues);
  // Turns true at the first submit and is not reset here, so the hints stay hidden until then and
  // afterwards follow the typing.
  const [isTried, setIsTried] = useState(false);
  // Merging into the previous state, not into the rendered `values`, keeps both changes when two
  // fields report before the next render.
  const change = (changed: Partial<SupportRequestValues>) => setValues((before) => ({ ...before, ...changed }));
  const { subject, description } = values;
  const submit = async () => {
    setIsTried(true);
    // `Boolean` turns an empty text into a plain false, which goes back to `DialogForm` without
    // anything being dispatched. With subject "Login" and an empty description the result is
    // false; with both filled in, it is whatever the dispatch returns.
    return Boolean(subject && description) && dispatch(sendSupportRequest(values));
  };
  // Gives false, which React draws as nothing, until a submit was tried and the value is empty.
  // Typing one character therefore removes the hint at once.
  const missing = (value: string, text: string) => isTried && !value && <Missing role="alert">{text}</Missing>;

  return (
    <>
      <Introduction />
      <DialogForm onSubmit={submit} submitLabel="Submit Request">
        <Category value={values.category} choose={(category) => change({ category })} />
        <Input
          title="Subject"
          name="subject"
          type="text"
          msg={missing(subject, "Subject Required")}
          handleChange={({ target }) => change({ subject: target.value })}
        />
        <TextArea
          title="Please provide any details below"
          name="description"
          msg={missing(description, "Description Required")}
          handleChange={({ target }) => change({ description: target.value })}
        />
        <Toggle title="Is Urgent" name="is_urgent" onToggle={({ target }) => change({ is_urgent: target.checked })} />
        <AttachmentDropzone
          notifyOfFile={({ files }) => change({ files: files instanceof FileList ? [...files] : [] })}
        />
      </DialogForm>
    </>
  );
}

function Introduction() {
  return (
    <Container styles={InfoContainerStyle}>
      <InnerInfoContainer>
        <div>Have a question, issue, or request about {ZELTO.appSettings?.app_name}?</div>
        <div>Please Fill out the form below. For questions about other systems,</div>
        <div>please contact your IT team.</div>
      </InnerInfoContainer>
    </Container>
  );
}

function Category({ value, choose }: { value: string; choose: (category: string) => void }) {
  const dispatch = useAppDispatch();
  const { supportTypes } = useAppSelector((state) => state.supportRequest);
  // biome-ignore lint/correctness/useExhaustiveDependencies: asked for once, and kept for the next time
  useEffect(() => {
    // An empty list is taken as not yet loaded. If the store already holds categories from an
    // earlier visit, no request is made; if it is still empty, the next mount asks again.
    if (supportTypes.length === 0) dispatch(getCategories());
  }, []);
  return (
    <Select
      name="category"
      label="How Can We Help You?"
      options={supportTypes}
      value={value}
      onChange={({ target }) => choose(target.value)}
    />
  );
}
