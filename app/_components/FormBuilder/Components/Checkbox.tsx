import CheckBoxSimple from "app/_components/FormElements/CheckBoxSimple";
import { t } from "app/_helpers/translator";

interface Props {
  /** 1, as a number or as text, means that the box is ticked. */
  values?: string | number;
  update: (values: 0 | 1) => void;
}

/** Whether a check box starts ticked in new posts. */
export default function Checkbox({ values, update }: Props) {
  return (
    <CheckBoxSimple
      label={t("checked_by_default")}
      checked={Number(values) === 1}
      handleChange={(isTicked) => update(isTicked ? 1 : 0)}
    />
  );
}
