import CheckBoxSimple from "app/_components/FormElements/CheckBoxSimple";
import IconButton from "app/_components/FormElements/IconButton";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import type { ReactNode } from "react";

const Box = styled.section({
  display: "grid",
  gridTemplateColumns: "minmax(0, 1fr) 40px",
  padding: "var(--space-2) 0 var(--space-2) var(--space-4)",
  border: "1px solid var(--line)",
  borderRadius: "var(--radius)",
  background: "var(--paper)",
  "& + &": { marginTop: "var(--space-2)" },
  "@container (width < 600px)": { paddingLeft: "var(--space-3)" },
});
const TopLine = styled.div({
  display: "flex",
  alignItems: "center",
  minHeight: "var(--control-height)",
  h3: { minWidth: 0, margin: 0, fontSize: 14, fontWeight: 600, overflowWrap: "anywhere" },
  // Only the last control is at the row's end.
  ".remove": { marginLeft: "auto" },
});
const Content = styled.div({ gridColumn: 1, paddingBottom: "var(--space-1)" });
/** An arrow that is missing leaves the other one where it was. */
const Arrows = styled.div({
  gridArea: "1 / 2 / span 2",
  display: "grid",
  gridTemplateRows: "repeat(2, var(--control-height))",
  justifyContent: "center",
  ".down": { gridRow: 2 },
  button: { width: 32, color: "var(--text-soft)" },
});

interface Props {
  name: string;
  /** The actions of the row's controls. A control without an action is not drawn. */
  edit?: () => void;
  remove?: () => void;
  moveUp?: () => void;
  moveDown?: () => void;
  /** Whether posts must fill the field in. */
  required?: { value: boolean; set: (isRequired: boolean) => void };
  /** Drawn in place of the field's input. */
  children: ReactNode;
}

/** A row of the field list. */
export default function FieldWrapper({ name, edit, remove, moveUp, moveDown, required, children }: Props) {
  return (
    <Box aria-label={name}>
      <TopLine>
        <h3>{name}</h3>
        {edit && <IconButton icon="pencil" title={t("edit_labels")} onClick={edit} />}
        {remove && (
          <span className="remove">
            <IconButton icon="trash-can" family="regular" title={t("delete")} danger onClick={remove} />
          </span>
        )}
      </TopLine>
      <Content>
        {children}
        {required && <CheckBoxSimple label={t("required")} checked={required.value} handleChange={required.set} />}
      </Content>
      <Arrows>
        {moveUp && <IconButton icon="arrow-up" title={t("move_up")} onClick={moveUp} />}
        {moveDown && (
          <span className="down">
            <IconButton icon="arrow-down" title={t("move_down")} onClick={moveDown} />
          </span>
        )}
      </Arrows>
    </Box>
  );
}
