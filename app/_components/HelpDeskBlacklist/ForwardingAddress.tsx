import Container from "app/_components/FormElements/Container";
import IconButton from "app/_components/FormElements/IconButton";
import Input from "app/_components/FormElements/Input";
import DialogForm from "app/_components/Modals/DialogForm";
import { requestOrThrow } from "app/_helpers/request";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { copyToClipboard } from "app/_helpers/y/page";
import type { Folder } from "app/types/rooms";
import type { ReactNode } from "react";
import "app/_css/ticketing/forwarding-address.css";

type FolderMail = Pick<Folder, "folder_id" | "loop_id" | "email_address">;

function say(phrase: string): void {
  // Hides the former toast, whose time would end this one.
  errorMsg();
  errorMsg(t(phrase), 800);
}

function CopyBox({ address, children }: { address: string; children: ReactNode }) {
  const copy = () => {
    if (copyToClipboard(address)) say("copied_to_clipboard");
  };
  return (
    <Container noShadow className="forwarding" styles={{ background: "#f3f3f3" }}>
      <div>{children}</div>
      <IconButton icon="copy" family="regular" title={t("copy_forwarding_address")} onClick={copy} />
    </Container>
  );
}

/** The address to which members write for a ticket. */
export const TicketAddress = ({ address }: { address: string }) => <CopyBox address={address}>{address}</CopyBox>;

/** The organisation's own address of a help desk, whose mail it forwards to the folder. */
export function ForwardingForm({ folder, inboundAddress }: { folder: FolderMail; inboundAddress: string }) {
  const { folder_id, loop_id, email_address } = folder;
  const save = async (form: FormData) => {
    say("saving");
    const meta = { inbound_email_address: form.get("inbound_email_address") };
    await requestOrThrow(`/loops/${loop_id}/folders/${folder_id}.json`, {
      method: "PUT",
      body: JSON.stringify({ meta }),
    });
    say("saved");
    // With the room loaded anew, the dialog shows the new address when it is opened again.
    const room = ZELTO.loops.get(loop_id);
    if (room) await new Promise<void>((resolve) => void room.fetch({ complete: () => resolve() }));
  };
  return (
    <DialogForm onSubmit={save} submitLabel={t("submit")}>
      <Input title={t("email_address")} name="inbound_email_address" value={inboundAddress} />
      <CopyBox address={email_address}>
        {t("forwarding_address_blurb_first")}
        <strong>{email_address}</strong>
        {t("forwarding_address_blurb_second")}
      </CopyBox>
    </DialogForm>
  );
}
