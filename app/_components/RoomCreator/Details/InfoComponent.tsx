/*
 * Draws the fields for a room's name, visibility and description. Each change goes to
 * updateRoomInfo under the name of its field, and name and visibility come back as props. The
 * description's editor keeps its own text after the start.
 */
import ButtonToggles from "app/_components/FormElements/ButtonToggles";
import Input from "app/_components/FormElements/Input";
import { t } from "app/_helpers/translator";
import { fieldText, SoftLabel, softLabel } from "../Components/layout";
import DescriptionEditor from "./DescriptionEditor";

export interface InfoComponentProps {
  name: string;
  visibility: string;
  /** Null until there is a room. */
  description: string | null;
  updateRoomInfo: (key: "name" | "visibility" | "description", value: string) => void;
}

/**
 * While the description is null its editor is held back, because the editor reads its value only
 * once and would miss a text that came later. ButtonToggles calls handleChange with a value to get
 * the press handler, hence the double arrow. A press on the choice that is already active reports
 * nothing.
 */
export default function InfoComponent({ name, visibility, description, updateRoomInfo }: InfoComponentProps) {
  // Any value other than "public" gets the text for private rooms.
  const note = t(visibility === "public" ? "public_loop_descrip" : "loop_private_descrip");
  return (
    <>
      <Input
        title={t("loop_name")}
        type="text"
        name="loop_name"
        required
        value={name}
        autoComplete="off"
        handleChange={(event) => updateRoomInfo("name", event.target.value)}
        wrapperCSS={{ marginBottom: 0 }}
        inputCSS={fieldText}
      />
      <div>
        <SoftLabel>{t("who_can_see_room")}</SoftLabel>
        <ButtonToggles
          items={[
            { value: "private", label: t("private_loop") },
            { value: "public", label: t("public_loop") },
          ]}
          active={visibility}
          handleChange={(value) => () => value !== visibility && updateRoomInfo("visibility", value)}
          itemStyles={{
            flex: 1,
            background: "var(--paper)",
            color: "var(--text)",
            boxShadow: "inset 0 0 0 1px #c9cdd2",
          }}
          extra={<p style={{ margin: "var(--space-2) 0 0", ...(softLabel as object) }}>{note}</p>}
        />
      </div>
      <div>
        <SoftLabel>{t("room_description")}</SoftLabel>
        {description !== null && (
          <DescriptionEditor
            label={t("room_description")}
            value={description}
            onChange={(html) => updateRoomInfo("description", html)}
          />
        )}
      </div>
    </>
  );
}
