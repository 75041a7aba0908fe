/*
 * Lets the member switch on archiving after a number of idle days, and shows the date to which
 * that number leads. Nothing is kept here: each change goes up as an auto_archive object.
 */
import CheckBoxSimple from "app/_components/FormElements/CheckBoxSimple";
import { fieldLook } from "app/_components/FormElements/looks";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import type { AutoArchive, EditedMeta } from "app/types/roomCreator";
import { fieldText, Note } from "../Components/layout";

const Row = styled.div({ display: "flex", flexWrap: "wrap", alignItems: "center", gap: "var(--space-2)" });
const NumberPicker = styled.input(fieldLook, fieldText, { width: 100 });

/** The day so many days ago, as the device writes it. No post is older than 1970, where the service's time begins. */
function dateBefore(days: AutoArchive["days"]): string | 0 {
  // Undefined and an empty field give 0 in place of a date. The text "0" is truthy and gives
  // today.
  if (!days) return 0;
  const date = new Date();
  const since1970 = Math.floor(date.getTime() / 86_400_000);
  // The day may fall below 1, and setDate then counts back into earlier months: 30 days before 10
  // March is day -20, which is 8 February outside leap years. A number such as 999999 stops at
  // since1970.
  date.setDate(date.getDate() - Math.min(Number(days), since1970));
  return date.toLocaleDateString();
}

interface Props {
  archive?: AutoArchive;
  updateMetaOptions: (changes: EditedMeta) => void;
}

export default function AutoArchiveOptions({ archive = {}, updateMetaOptions }: Props) {
  const { status, days, folders } = archive;
  // The present values are sent along with the change, so ticking the box keeps the days and
  // folders.
  const update = (change: AutoArchive) => updateMetaOptions({ auto_archive: { status, days, folders, ...change } });
  // The empty text for missing days keeps the input controlled. The minus sign is removed because
  // min alone does not stop anyone from typing it.
  return (
    <>
      <Row>
        <CheckBoxSimple
          label="After"
          checked={status === "active"}
          handleChange={(checked) => update({ status: checked ? "active" : "inactive" })}
          wrapperCSS={{ width: "auto" }}
        />
        <NumberPicker
          type="number"
          min={1}
          aria-label={t("days_of_inactivity")}
          value={days ?? ""}
          onChange={(event) => update({ days: event.target.value.replace("-", "") })}
        />
        {t("days_of_inactivity")}
      </Row>
      <p style={{ margin: "var(--space-2) 0" }}>{t("posts_without_activity", { date: dateBefore(days) })}</p>
      <Note>{t("auto_archive_desc")}</Note>
    </>
  );
}
