import Icon from "app/_components/elements/Icon";
import { t } from "app/_helpers/translator";
import type { Field, FieldDraft } from "app/types/forms";
import Checkbox from "./Checkbox";
import Dropdown from "./Dropdown";
import { MockBox } from "./mocks";

/** What members will upload or pick: icon, phrase, and whether "Upload" comes before the phrase. */
const uploads: Record<string, [icon: string, phrase: string, isUpload: boolean]> = {
  files: ["file", "files", true],
  attachments: ["paperclip", "attachments", true],
  atoms: ["paperclip", "attachments", true],
  video_private: ["film", "video", true],
  images: ["image", "images", true],
  date: ["calendar", "date_field", false],
};

const inputs: Record<string, string> = {
  title: "title",
  textarea: "text_box_field",
  textbox: "text_box_field",
  input: "input_field",
  input_long: "input_long",
  mention: "mention_field",
  viewer_input: "viewer_input_field",
  price: "price_input_field",
  contact: "contact",
  event_datetime: "event_datetime_field",
};

/** Drawn in place of an input that members will have. */
export function InputMock({ type, isLocked = false }: { type: string; isLocked?: boolean }) {
  const text = inputs[type] ? t(inputs[type]) : "field";
  const isArea = type === "textarea";
  return (
    <MockBox $height={isArea ? 130 : 30} style={isArea ? { alignItems: "flex-start", paddingTop: 6 } : undefined}>
      {text + (isLocked ? t("field_immutable") : "")}
    </MockBox>
  );
}

interface Props {
  field: FieldDraft;
  /** The field's name and labels cannot be changed. */
  isLocked: boolean;
  /** Choices that stay as they are. */
  lockedChoices: string[];
  update: (changes: Partial<Field>) => void;
}

/** The content of a field's row: the settings of a choice, otherwise the shape of the input. */
export default function FieldBody({ field, isLocked, lockedChoices, update }: Props) {
  const { name, type, label, values } = field;
  if (type === "dropdown") {
    return (
      <Dropdown name={name} values={values} locked={lockedChoices} update={(choices) => update({ values: choices })} />
    );
  }
  // Older check boxes offer several choices.
  if (type === "checkbox" && !Number.isNaN(Number(values ?? 0)))
    return <Checkbox values={values} update={(isTicked) => update({ values: isTicked })} />;
  if (type === "label") return <p style={{ margin: 0 }}>{(typeof label === "object" && label?.input) || "label"}</p>;
  const upload = uploads[type];
  if (!upload) return <InputMock type={type} isLocked={isLocked} />;
  const [icon, phrase, isUpload] = upload;
  return (
    <MockBox $width="fit-content">
      <Icon name={icon} />
      {isUpload && "Upload "}
      {t(phrase)}
    </MockBox>
  );
}
