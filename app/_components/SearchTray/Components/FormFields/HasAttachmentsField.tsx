/*
 * Joins three separate search values into one control: a box that turns the filter on, and a list
 * for the kind that shows only while it is on. Nothing is stored here, as the kind is read back
 * from the values at each drawing.
 */
import Select from "app/_components/FormElements/Select";
import styled from "app/theme/styled";
import type { FieldValues } from "../../searchState";
import { Box, Words } from "./TickGroup";

const Row = styled.div({
  display: "flex",
  gap: "var(--space-2)",
  alignItems: "center",
  minHeight: "var(--tick-height)",
});

const types = [
  { key: "adv_has_file", label: "Files" },
  { key: "adv_has_image", label: "Images" },
  { key: "adv_has_video", label: "Videos" },
];

interface Props {
  fieldValues: FieldValues;
  fieldValueHandler: (values: FieldValues) => void;
}

/** Filters posts with attachments of one kind. If an address asks for several kinds, the first one shows. */
export default function HasAttachmentsField({ fieldValues, fieldValueHandler }: Props) {
  const chosen = types.find(({ key }) => fieldValues[key])?.key;
  // Writes all three keys at once, so that the former kind does not stay on. For "adv_has_image"
  // the images get 1 while files and videos get null; without a type all three get null.
  const choose = (type?: string) =>
    fieldValueHandler(Object.fromEntries(types.map(({ key }) => [key, key === type ? 1 : null])));
  const name = "Has Attachments";
  return (
    <div>
      <Row>
        <Box
          type="checkbox"
          aria-label={name}
          checked={chosen !== undefined}
          onChange={({ target }) => choose(target.checked ? "adv_has_file" : undefined)}
        />
        <Words aria-hidden>{name}</Words>
      </Row>
      {chosen && (
        <div className="searchFolderContainer">
          <Select
            aria-label={name}
            options={types.map(({ key, label }) => ({ key, value: key, label }))}
            value={chosen}
            onChange={({ target }) => choose(target.value)}
            style={{ marginBottom: 0 }}
          />
        </div>
      )}
    </div>
  );
}
