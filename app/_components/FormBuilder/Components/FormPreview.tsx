/*
 * Draws a form's fields as inert shapes. For each field, Preview gets the label texts, asks mockOf
 * for the shape by type, and draws label and shape together, or nothing at all when there is no
 * shape. After the fields come the mention and hashtag blocks, unless the form's options disable
 * them. The shapes are built from a few shared pieces, and texts such as the event times are fixed
 * samples.
 */
import Icon from "app/_components/elements/Icon";
import { DropdownValues } from "app/_helpers/DropdownValues";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import type { FieldLabel, FormOptions, PreviewField } from "app/types/forms";
import type { ReactNode } from "react";
import { labelTexts } from "../Utils/formEdits";
import { MockBox } from "./mocks";

const Box = styled(MockBox)({ border: "1px solid var(--line)" });
const Frame = styled.div({ padding: "var(--space-4)", border: "1px solid #666", borderRadius: "var(--radius)" });
const Block = styled.div({
  display: "flex",
  flexDirection: "column",
  gap: "var(--space-1)",
  "& + &": { marginTop: "var(--space-4)" },
});
/**
 * An empty label still takes up one line of height, so the shape below it does not move up.
 */
const Line = styled.div({ fontWeight: 500, ":empty": { minHeight: "1lh" } });
const Inline = styled.div({ display: "flex", flexWrap: "wrap", alignItems: "center", gap: "var(--space-2)" });
const Tick = styled.span({ flex: "none", width: 10, height: 10, border: "1px solid #bfbfbf", background: "#e2e2e2" });
const Choice = styled.select({
  width: "100%",
  height: 30,
  border: "1px solid var(--line)",
  borderRadius: "var(--radius)",
  background: "var(--ground)",
});
const Panel = styled(Block)({
  padding: "var(--space-3)",
  border: "1px solid var(--line)",
  borderRadius: "var(--radius)",
});

/**
 * Looks like a button but is a plain box, so it cannot be pressed or focused.
 */
const button = (icon: string, text: string) => (
  <Box $width="fit-content">
    <Icon name={icon} /> {text}
  </Box>
);
const dropdown = (width?: number) => (
  <Box $width={width} style={{ justifyContent: "flex-end" }}>
    <Icon name="caret-down" />
  </Box>
);
const ticked = (text: ReactNode) => (
  <Inline>
    <Tick />
    {text}
  </Inline>
);

/**
 * Fixed sample content that takes nothing from the field, so every event field looks the same in
 * the preview.
 */
function EventTimes() {
  return (
    <>
      <Inline>
        <Box $width="fit-content">21 April, 2038</Box>
        <Box $width="fit-content">1:00 PM</Box>
        to
        <Box $width="fit-content">21 April, 2038</Box>
        <Box $width="fit-content">3:00 PM</Box>
      </Inline>
      {ticked("All Day Event")}
      {ticked("Prevent cancellations within 24 hours of event start time.")}
      <Line>Reminder Alerts:</Line>
      <Inline style={{ width: 200, flexWrap: "nowrap" }}>
        {dropdown()}
        <Icon name="xmark" />
      </Inline>
      <Inline>
        <Icon name="plus" /> Add an alert
      </Inline>
    </>
  );
}

/** Kinds that show their label themselves. */
const ownLabel = ["label", "checkbox"];

/** Draws a field without its function, or nothing for fields that the preview leaves out. */
function mockOf({ type, name, values }: PreviewField, label: Partial<FieldLabel>): ReactNode {
  // Called as a plain function and not as a component, because Preview has to see a null result to
  // leave the label out too.
  switch (type) {
    case "title":
    case "input":
      // The one case that depends on the name: a field called "ticket_id" is left out although its
      // type has a shape.
      return name === "ticket_id" ? null : <Box />;
    case "textarea":
      return <Box $height={130} />;
    case "mention":
    case "input_long":
      return <Box />;
    case "date":
      return <Box $width={150} />;
    // This type and "label" put the label text into the shape. Both must stay in ownLabel, or the
    // text would be drawn twice.
    case "checkbox":
      return ticked(label.input);
    case "label":
      return <Box>{label.input}</Box>;
    case "dropdown":
      // A real select, so the list can be opened to see the choices, but nothing reads what is
      // picked. Without a label, the field's name serves as its accessible name.
      return (
        <Choice aria-label={label.input || name}>
          {DropdownValues.read(values ?? "").map((choice, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: choices may repeat, and none moves
            <option key={index}>{choice}</option>
          ))}
        </Choice>
      );
    case "atoms":
    case "files":
      return button("paperclip", t("upload_files"));
    case "images":
      return button("image", t("upload_photos"));
    // The only shape that uses label texts besides input: one heads the mock drop-down, the other
    // the box below it.
    case "contact":
      return (
        <Panel>
          <Line>{label.input_search}</Line>
          {dropdown()}
          <Line style={{ marginTop: 8 }}>{label.button_label_label}</Line>
          <Box />
        </Panel>
      );
    case "video_private":
    case "video":
      return (
        <>
          <Box $width={250} $height={130}>
            Select video to upload or drop a video here
          </Box>
          {button("film", "Upload Video")}
        </>
      );
    case "event_datetime":
      return <EventTimes />;
    // A type without a case, such as "price", has no shape and therefore does not appear in the
    // preview.
    default:
      return null;
  }
}

function Preview({ field }: { field: PreviewField }) {
  const label = labelTexts(field.label);
  const mock = mockOf(field, label);
  // Has to come before the markup, since otherwise a field without a shape would leave its label
  // and an empty gap behind.
  if (!mock) return null;
  return (
    <Block>
      {!ownLabel.includes(field.type) && <Line>{label.input}</Line>}
      {mock}
    </Block>
  );
}

interface Props {
  fields: PreviewField[];
  /**
   * Without options both closing blocks are drawn, because only the value "disable" hides one.
   */
  options?: FormOptions;
}

/** A form as members will see it. Nothing in it can be filled in. */
export default function FormPreview({ fields, options = {} }: Props) {
  // The key joins type and name, so two fields may share a name as long as their types differ.
  return (
    <Frame>
      {fields.map((field) => (
        <Preview key={`${field.type}_${field.name}`} field={field} />
      ))}
      {options.mentions !== "disable" && (
        <Block>
          <Line>{t("mention_teammate")}</Line>
          <Box />
        </Block>
      )}
      {options.hashtags !== "disable" && (
        <Block>
          <Line>{t("add_a_hashtag")}</Line>
          <Box />
        </Block>
      )}
    </Frame>
  );
}
