/*
 * Offers a button that opens a dialog for an email address and asks the service to send a report
 * there. Submitting starts the request without waiting for it, so the request has to tell its own
 * outcome: one message when the report was started, another when the call failed.
 */
import { openGenericModal } from "app/_actions/modalActions";
import Icon from "app/_components/elements/Icon";
import Input from "app/_components/FormElements/Input";
import DialogForm from "app/_components/Modals/DialogForm";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { useAppDispatch } from "app/_reducers/store";
import styled from "app/theme/styled";

const Link = styled.button({
  display: "inline-flex",
  alignItems: "center",
  gap: 5,
  marginLeft: 10,
});

const Note = styled.p({ maxWidth: 338, margin: "0 auto 16px", textAlign: "center" });

async function requestReport(address: string): Promise<void> {
  // Failures must be handled in here, because the caller does not await the promise and a
  // rejection would go unhandled.
  try {
    // Encoding keeps characters with a meaning in a query intact: a plus sign becomes %2B and is
    // not read as a space.
    const path = `/xls/1/tasks.json?email_address=${encodeURIComponent(address)}`;
    const answer = await requestOrThrow<{ started?: boolean } | undefined>(path);
    // The answer may be empty, and the message needs `started` to be exactly true.
    if (answer?.started === true) errorMsg("Processing... You will receive an email shortly");
  } catch (failure) {
    tellFailure(failure);
  }
}

function ModalBody() {
  // The dialog does not wait for the report: a toast tells whether it was sent.
  const submit = async (form: FormData) => {
    const address = String(form.get("reportAddress")).trim();
    // Input of nothing but spaces is trimmed to an empty text, for which no request is made.
    if (address) requestReport(address);
  };
  return (
    <DialogForm onSubmit={submit} submitLabel={t("confirm")}>
      <Note>File includes all members who report to you or are members of rooms you own (excluding filters)</Note>
      <Input hideLabel title={t("email_address")} placeholder={t("email_address")} name="reportAddress" />
    </DialogForm>
  );
}

/** Asks the service to mail the members' tasks as a table. */
export default function DownloadDataLink() {
  const dispatch = useAppDispatch();
  const open = () => dispatch(openGenericModal({ title: t("email_csv"), showButton: false, body: <ModalBody /> }));
  return (
    <Link type="button" className="linkButton" title={t("click_to_download")} onClick={open}>
      <Icon name="file-excel" />
      {t("xls")}
    </Link>
  );
}
