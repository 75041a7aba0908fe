import Select from "app/_components/FormElements/Select";
import { t } from "app/_helpers/translator";
import { useTaskDashboardContext } from "../Context";
import type { OwnLine } from "../Shared/StyledComponents";
import type { TaskOption } from "../Utils/options";
import Cell from "./Cell";

interface Props {
  caption: string;
  value: string;
  options?: TaskOption[];
  isEditable: boolean;
  /** The shown value could not be saved. */
  isUnsaved?: boolean;
  hasOwnLine?: OwnLine;
  onChange: (choice: TaskOption) => void;
}

/** A cell whose value is changed by a select. */
export default function ChoiceSelect(props: Props) {
  const { caption, value, options = [], isEditable, isUnsaved, hasOwnLine, onChange } = props;
  const { isNarrow } = useTaskDashboardContext();
  // A stored value is missing in the options when the form has changed since.
  const isKnown = value === "" || options.some((option) => option.value === value);
  return (
    <Cell caption={caption} hasOwnLine={hasOwnLine}>
      <Select
        aria-label={caption}
        aria-invalid={isUnsaved}
        title={isNarrow ? caption : undefined}
        disabled={!isEditable}
        value={value}
        placeholder={value === "" ? t("task_priority_none") : ""}
        options={isKnown ? options : [{ label: value, key: value, value }, ...options]}
        style={{ marginBottom: 0, "> [aria-invalid=true]": { borderColor: "var(--danger)" } }}
        onChange={({ target }) => {
          const choice = options.find((option) => option.value === target.value);
          if (choice) onChange(choice);
        }}
      />
    </Cell>
  );
}
