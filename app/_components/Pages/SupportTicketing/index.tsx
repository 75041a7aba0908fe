import { hideModal } from "app/_actions/modalActions";
import { getCategories, type SupportRequestValues, sendSupportRequest } from "app/_actions/supportActions";
import Button from "app/_components/FormElements/Button";
import Container from "app/_components/FormElements/Container";
import Input from "app/_components/FormElements/Input";
import Select from "app/_components/FormElements/Select";
import TextArea from "app/_components/FormElements/TextArea";
import Toggle from "app/_components/FormElements/Toggle";
import AttachmentDropzone from "app/_components/Modals/Components/AttachmentDropzone";
import { InfoContainerStyle, InnerInfoContainer } from "app/_components/StyledComponents/InfoContainer";
import { useSending } from "app/_helpers/hooks";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import styled from "app/theme/styled";
import { type FormEvent, useEffect, useState } from "react";

const Missing = styled.span({ color: "var(--danger)" });

/** The category counts as the first of them until another one is chosen. */
const initialValues: SupportRequestValues = {
  subject: "",
  description: "",
  category: "9",
  is_urgent: false,
  files: [],
};

/** Where a member turns when the app itself gives trouble. */
export default function SupportTicketing() {
  const dispatch = useAppDispatch();
  const [values, setValues] = useState(initialValues);
  const [isTried, setIsTried] = useState(false);
  const change = (changed: Partial<SupportRequestValues>) => setValues((before) => ({ ...before, ...changed }));
  const { send, isSending } = useSending(async (form: HTMLFormElement) => {
    const isSent = await dispatch(sendSupportRequest(values));
    // Whoever closed the dialog meanwhile may be in another one.
    if (isSent && form.isConnected) dispatch(hideModal());
  });

  const { subject, description } = values;
  const submit = (event: FormEvent<HTMLFormElement>) => {
    event.preventDefault();
    setIsTried(true);
    if (subject && description) send(event.currentTarget);
  };
  const missing = (value: string, text: string) => isTried && !value && <Missing role="alert">{text}</Missing>;

  return (
    <>
      <Introduction />
      <form onSubmit={submit}>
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
        <Button type="submit" showLoader={isSending}>
          Submit Request
        </Button>
      </form>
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
