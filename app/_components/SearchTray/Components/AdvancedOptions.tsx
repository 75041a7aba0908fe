/*
 * Draws the filters below the search field in two groups: those of the chosen form's own fields,
 * and those that every search has. Both read the values from the tray's state and report changes
 * through fieldValueHandler, so no filter value is kept here. The second group stays folded until
 * showAdvanced is set, while the first shows whenever the form has a field to filter by.
 */
import Icon from "app/_components/elements/Icon";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { t } from "app/_helpers/translator";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import styled from "app/theme/styled";
import type { Field } from "app/types/forms";
import { FieldComponentMapping } from "../SearchFieldSettings";
import { getFieldLabel } from "../SearchUtils";
import { useTray } from "../useSearchTray";
import HasAttachmentsField from "./FormFields/HasAttachmentsField";
import MentionField from "./FormFields/MentionField";
import { Tick } from "./FormFields/TickGroup";
import { labelCSS } from "./looks";
import { Day, Range } from "./Range";
import { Section } from "./Section";

const Filters = styled(Section)({ display: "flex", flexDirection: "column", gap: "var(--space-4)" });

const Toggle = styled.button({
  display: "flex",
  gap: "var(--space-2)",
  alignItems: "center",
  minHeight: "var(--control-height)",
});

/** The arrow is as wide as a box, so that the words after them are in line. */
const Arrow = styled(Icon)({ width: 18, fontSize: 12, textAlign: "center" });

const DateLabel = styled.legend(labelCSS, { padding: 0 });
const Group = styled.fieldset({ minWidth: 0, margin: 0, padding: 0, border: 0 });

/**
 * A field needs both a search rule other than "none" and a component for its type. Object.hasOwn
 * keeps inherited names such as "toString" from passing as types.
 */
const isFilter = ({ search_rules, type }: Field) =>
  search_rules !== "none" && Object.hasOwn(FieldComponentMapping, type);

/** One filter for each field of the chosen form that can be searched by. */
function DynamicFields() {
  const { state, fieldValueHandler } = useTray();
  return state.selectedForm.fields.filter(isFilter).map((field) => {
    const Filter = FieldComponentMapping[field.type];
    // The value is either plain or a list of picked entries, and each filter gets both forms: 5
    // arrives as value "5" with picked empty, a list as value "" with picked filled. A field
    // without a value gets "" and an empty list.
    const value = state.fieldValues[field.name] ?? "";
    const isPicked = Array.isArray(value);
    return (
      Filter && (
        <Filter
          key={field.field_id}
          field={field}
          title={getFieldLabel(field)}
          value={isPicked ? "" : String(value)}
          picked={isPicked ? value : []}
          fieldValueHandler={fieldValueHandler}
        />
      )
    );
  });
}

/** The filters of every search. */
function StaticFields() {
  const { state, fieldValueHandler } = useTray();
  const { fieldValues, selectedForm } = state;
  // The empty object keeps this from failing when there are no settings; both ids are then
  // undefined.
  const { loop_form_id, profile_form_id } = ZELTO.appSettings ?? {};
  // Rooms, members and the contents of attachments have no attachments.
  const hasAttachments = ![loop_form_id, profile_form_id, -1].some((id) => looselyEqual(selectedForm.form_id, id));
  // Number comes first because the text "0" would count as true by itself. So 1 and "1" are
  // ticked, while 0, "0" and a missing value, which becomes NaN, are not.
  const box = (name: string, phrase: string) => (
    <Tick
      name={name}
      isTicked={Boolean(Number(fieldValues[name]))}
      onTick={(isTicked) => fieldValueHandler({ [name]: isTicked ? 1 : 0 })}
    >
      {t(phrase)}
    </Tick>
  );
  // MentionField needs a list of choices, so a missing value or plain text counts as nothing
  // picked.
  const picked = (name: string) => {
    const value = fieldValues[name];
    return Array.isArray(value) ? value : [];
  };
  // Only the name of the input has the prefix: the input "searchTray_adv_start" reads and writes
  // the value adv_start.
  const day = (name: string, placeholder: string) => (
    <Day
      name={`searchTray_${name}`}
      title={`Date Range ${placeholder}`}
      placeholder={placeholder}
      value={String(fieldValues[name] ?? "")}
      onChange={(text) => fieldValueHandler({ [name]: text })}
    />
  );
  return (
    <>
      <div>
        {hasAttachments && <HasAttachmentsField fieldValues={fieldValues} fieldValueHandler={fieldValueHandler} />}
        {userSettingsUtils.isSuperAdmin() && box("adv_search_all_loops", "search_all_loops")}
      </div>
      <MentionField
        name="adv_members"
        label="From Member"
        mentionType="users"
        isSimple
        placeholder="Search by name or email"
        value={picked("adv_members")}
        fieldValueHandler={fieldValueHandler}
      />
      <MentionField
        name="adv_loops"
        label="Rooms"
        mentionType="loops"
        placeholder="Type Room Name"
        value={picked("adv_loops")}
        fieldValueHandler={fieldValueHandler}
      />
      <Group>
        <DateLabel className="fieldSearchLabel">Date Range</DateLabel>
        <Range>
          {day("adv_start", "start")}
          {day("adv_end", "end")}
        </Range>
      </Group>
      {box("adv_include_archived", "include_archived_content")}
    </>
  );
}

/**
 * The first group is left out altogether when no field passes isFilter, so that no empty section
 * shows. Folding the second group removes its filters from the page, but their values stay in the
 * tray's state and are there again when it is opened.
 */
export default function AdvancedOptions() {
  const { state, clickAdvancedHandler } = useTray();
  const { showAdvanced, selectedForm } = state;
  return (
    <>
      {selectedForm.fields.some(isFilter) && (
        <Filters>
          <DynamicFields />
        </Filters>
      )}
      <Filters>
        <Toggle type="button" className="linkButton" aria-expanded={showAdvanced} onClick={clickAdvancedHandler}>
          <Arrow name={showAdvanced ? "chevron-down" : "chevron-right"} />
          {t("search_advanced")}
        </Toggle>
        {showAdvanced && <StaticFields />}
      </Filters>
    </>
  );
}
