/*
 * Shows one form as a tile, with its name, type and description on the left and its ID and action
 * buttons on the right. It only calls the actions it is given; loading, copying or deleting is up
 * to the parent.
 */
import Container from "app/_components/FormElements/Container";
import IconButton from "app/_components/FormElements/IconButton";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import type { Form } from "app/types/forms";

const Tile = styled(Container)({ display: "flex", gap: "var(--space-4)", minHeight: 100, padding: "var(--space-3)" });
/**
 * Takes the width that the side column leaves. With minWidth: 0 and wrapping anywhere, a long name
 * without spaces breaks instead of pushing the buttons out.
 */
const Texts = styled.div({
  flex: 1,
  minWidth: 0,
  overflowWrap: "anywhere",
  h3: { margin: "0 0 var(--space-1)", fontSize: 16, fontWeight: 600 },
  p: { margin: "0 0 var(--space-1)", color: "var(--text-soft)" },
});
const Side = styled.div({ display: "flex", flexDirection: "column", gap: "var(--space-2)", textAlign: "right" });
const Links = styled.div({ display: "flex", justifyContent: "flex-end", gap: "var(--space-1)" });

interface Props {
  form: Form;
  /**
   * Required, unlike the actions below, so every tile has at least the preview button.
   */
  preview: () => void;
  /** Actions that are left out are not offered. */
  edit?: () => void;
  clone?: () => void;
  remove?: () => void;
}

/** A form of the list. */
export default function FormTypeContainer({ form, preview, edit, clone, remove }: Props) {
  // The group carries the form's name, which tells apart the equally titled buttons of several
  // tiles. A missing or empty type name is shown as "custom".
  return (
    <Tile border="left" role="group" aria-label={form.name}>
      <Texts>
        <h3>{form.name}</h3>
        <p>Form Type: {form.form_type_name || "custom"}</p>
        <p>{form.description}</p>
      </Texts>
      <Side>
        <span>Form ID: {form.form_id}</span>
        <Links>
          <IconButton icon="eye" title={t("preview")} onClick={preview} />
          {edit && <IconButton icon="pencil" title={t("edit")} onClick={edit} />}
          {clone && <IconButton icon="clone" family="regular" title={t("clone")} onClick={clone} />}
          {remove && <IconButton icon="trash-can" family="regular" title={t("delete")} danger onClick={remove} />}
        </Links>
      </Side>
    </Tile>
  );
}
