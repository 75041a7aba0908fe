/*
 * Form for the name, the three labels and the type-specific settings of one field. Everything
 * typed stays in local state until the form is submitted; submit then checks the name against the
 * other fields and either shows a refusal or passes one set of changes to save. Search kinds and
 * the blank option appear for drop-downs, the disclaimer and switches for private videos. The
 * parent's field is not changed in between.
 */
import type { CSSObject } from "@emotion/react";
import Button from "app/_components/FormElements/Button";
import CheckBoxSimple from "app/_components/FormElements/CheckBoxSimple";
import HorizontalLine from "app/_components/FormElements/HorizontalLine";
import Input from "app/_components/FormElements/Input";
import Label from "app/_components/FormElements/Label";
import { fieldOptions } from "app/_helpers/fieldOptions";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import type { Field, FieldOptions, PreviewField } from "app/types/forms";
import { type FormEvent, useState } from "react";
import { checkNameSuggestion } from "../Utils/fieldNames";
import { labelTexts } from "../Utils/formEdits";

/**
 * What save receives. The name and label are present on each save, while search_rules and options
 * are left out when they have no value.
 */
export type FieldChanges = Pick<Field, "name" | "label" | "search_rules" | "options">;
export type LabelInput = "name" | "input" | "post" | "search";

/**
 * The keys serve as input names, as keys into the typed state and as the values that locked is
 * checked against, so the three must agree.
 */
const inputs: { key: LabelInput; title: string; hint?: string }[] = [
  { key: "name", title: "Name" },
  { key: "input", title: "Input Label", hint: "form_builder_input_label_msg" },
  { key: "post", title: "Post View Label", hint: "form_builder_post_label_msg" },
  { key: "search", title: "Search Label", hint: "form_builder_search_label_msg" },
];
/**
 * Shown as check boxes but acting as one choice: ticking "radio" unticks "dropdown", and clicking
 * the ticked box again leaves it ticked.
 */
const searchKinds = ["dropdown", "radio", "checkbox"] as const;
/**
 * The labels are functions so that t runs while drawing and not when the module loads. The keys
 * are those under which the switches are stored in the options, as 1 or 0.
 */
const videoSwitches = [
  { key: "max", label: () => t("restrict_to_one") },
  { key: "show_download", label: () => "Show Download" },
  { key: "show_embed", label: () => "Show Embed" },
  { key: "show_view_report", label: () => "Show View Report" },
] as const;

const Hint = styled.div({ marginBottom: "var(--space-1)", color: "var(--text-soft)", fontSize: 12 });
const Refusal = styled(Hint)({ color: "var(--danger)" });
const Columns = styled.div({ display: "grid", gridTemplateColumns: "repeat(2, minmax(0, 1fr))" });
const refusedLook: CSSObject = { border: "3px solid red" };
const line = <HorizontalLine styles={{ margin: "var(--space-2) 0 var(--space-4)", borderColor: "var(--line)" }} />;

interface Props {
  field: PreviewField;
  /** The names of all fields of the form, this one's too. */
  names: string[];
  /** Inputs that the kind of field or of form locks. */
  locked: LabelInput[];
  /** The field has just been added. */
  isNew: boolean;
  save: (changes: FieldChanges) => void;
}

/** Names and labels of a field, and how search and posts offer it. */
export default function EditLabelsComponent({ field, names, locked, isNew, save }: Props) {
  const { label } = field;
  // The field is read only when the component mounts. To edit another field it has to be mounted
  // anew, for example with a different key. Missing labels become empty text, so the inputs have a
  // value from the start.
  const [typed, setTyped] = useState(() => {
    const { input = "", post = "", search = "" } = labelTexts(label);
    return { name: field.name, input, post, search };
  });
  const [searchRules, setSearchRules] = useState(field.search_rules);
  // Kept as the field has it, possibly undefined, until a setting changes. So saving only a new
  // label does not add options to a field that had none.
  const [options, setOptions] = useState(field.options);
  const [isRefused, setIsRefused] = useState(false);
  const current = fieldOptions({ options });
  // Merges the change into the full current options, because setOptions replaces the whole object
  // and the other settings would be lost.
  const setOption = (changes: FieldOptions) => setOptions({ ...current, ...changes });

  const submit = (event: FormEvent) => {
    // Without this the browser would send the form itself and load a page.
    event.preventDefault();
    const { name: wanted, ...texts } = typed;
    // The field's own name is left out, so a name that was not changed does not count as taken by
    // itself.
    const others = names.filter((name) => name !== field.name);
    // The name that is saved is the one returned here, which may differ from what was typed.
    const name = checkNameSuggestion(wanted, names);
    // Both the typed and the returned name must be free. With fields "a" and "b", typing "b" while
    // editing "a" finds it in others and is refused, whatever name is returned.
    if (others.includes(wanted) || others.includes(name)) {
      setIsRefused(true);
      // Leaves the form open with everything that was typed, and save is not called.
      return;
    }
    // Label texts that this form does not show survive: { input: "A", button_label_label: "B" }
    // with "C" typed as input label keeps "B" and gets input "C". A label that is not an object
    // adds nothing to the spread and is replaced by the three texts.
    save({
      name,
      label: { ...(typeof label === "object" && label), ...texts },
      ...(searchRules && { search_rules: searchRules }),
      ...(options && { options }),
    });
  };

  // The line under the name is kept for the refusal, so a hint given for it would not be drawn.
  // The other inputs show their translated hint, if they have one.
  const hintOf = (key: LabelInput, hint?: string) => {
    if (key === "name") return isRefused && <Refusal role="alert">{t("field_non_unique_name_msg")}</Refusal>;
    return hint && <Hint>{t(hint)}</Hint>;
  };

  return (
    <form onSubmit={submit}>
      {inputs.map(({ key, title, hint }) => (
        <Input
          key={key}
          title={title}
          name={key}
          type="text"
          autoComplete="off"
          value={typed[key]}
          msg={hintOf(key, hint)}
          disabled={locked.includes(key)}
          handleChange={({ target }) => setTyped((before) => ({ ...before, [key]: target.value }))}
          inputCSS={key === "name" && isRefused ? refusedLook : undefined}
        />
      ))}
      {field.type === "dropdown" && (
        <>
          <Label>{t("form_builder_dropdown_appear_in_search")}</Label>
          <Columns>
            {searchKinds.map((kind) => (
              <CheckBoxSimple
                key={kind}
                label={t(`form_builder_field_${kind}`)}
                checked={searchRules === kind}
                handleChange={() => setSearchRules(kind)}
              />
            ))}
          </Columns>
          {line}
          <Label>{t("input_options")}</Label>
          <CheckBoxSimple
            label={t("include_blank_option")}
            checked={Number(current.blankOption ?? 0) !== 0}
            handleChange={(blankOption) => setOption({ blankOption })}
          />
        </>
      )}
      {field.type === "video_private" && (
        <>
          <Label>Additional Options</Label>
          {line}
          <Input
            title="Disclaimer"
            name="disclaimer"
            type="text"
            value={current.disclaimer ?? ""}
            handleChange={({ target }) => setOption({ disclaimer: target.value })}
          />
          {videoSwitches.map((option) => (
            <CheckBoxSimple
              key={option.key}
              label={option.label()}
              checked={Number(current[option.key] ?? 0) !== 0}
              handleChange={(isOn) => setOption({ [option.key]: isOn ? 1 : 0 })}
            />
          ))}
        </>
      )}
      <Button type="submit">{t(isNew ? "add_field" : "update")}</Button>
    </form>
  );
}
