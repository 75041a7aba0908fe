/*
 * Supplies the filters of the search form, one view for each kind of field, and the map that finds
 * the class by search rule. The base class wraps what draw() returns, and getQ() builds the
 * filter's part of the address from getQValue() and getQNames(). Subclasses supply the control and
 * read its value back from the page, so the page holds the state. Stored values travel the other
 * way: each control is drawn from the value in the address. Filters with a date picker or select
 * box need afterRender() once render() has put their input in place.
 */
import { View } from "app/_classes/View";
import { DropdownValues, isSingleBox } from "app/_helpers/DropdownValues";
import { fieldOptions } from "app/_helpers/fieldOptions";
import { html, type Markup } from "app/_helpers/html";
import { lookUpPage } from "app/_helpers/lookUp";
import { makeRangeFieldValue, parseRange } from "app/_helpers/searchRange";
import type { SearchTerm } from "app/_helpers/searchTerms";
import { t } from "app/_helpers/translator";
import { getLabel } from "app/_helpers/y/format";
import { datePicker } from "app/adapters/datePicker";
import { type Choice, type SelectBox, selectBox } from "app/adapters/selectBox";
import type { Field } from "app/types/forms";
import { membersPicker } from "./pickers";

interface Options {
  /** The field, and the value that the search's address has for it. */
  settings: Field & { setTo: SearchTerm | 0 };
}

/** The filter for one field of the chosen form: its control, and its part of the search's address. */
export abstract class FieldSearchBase extends View {
  readonly options: Options;

  constructor(options: Options) {
    super({ className: "searchField" });
    this.options = options;
  }

  protected abstract draw(): Markup;

  /** The value to search for, or an empty text if the filter is not used. */
  abstract getQValue(): string;

  /**
   * Readable names for the chosen values. Empty here, which leaves the txt_ part out of the
   * address; filters that search by id override it.
   */
  getQNames(): string {
    return "";
  }

  /**
   * A place to attach widgets to inputs that render() has created. Plain controls need nothing.
   */
  afterRender(): void {}

  protected get label(): string {
    return String(getLabel("search", this.options.settings.label) ?? "");
  }

  protected get inputId(): string {
    return `sr${this.options.settings.field_id}`;
  }

  /**
   * setTo is 0 when the address has no value for this field; the control then starts from an empty
   * text.
   */
  protected get stored(): string {
    const { setTo } = this.options.settings;
    return setTo ? setTo.value : "";
  }

  /** The choices of the field, without the blank one that editors may offer: a search needs none. */
  protected get choices(): string[] {
    return DropdownValues.read(this.options.settings.values).filter(Boolean);
  }

  /** Some filters are offered only to administrators of a room that uses the form. */
  isOffered(): boolean {
    // Fields marked "owners_only" are offered if the member administers at least one room that the
    // form lookup returns.
    const { security, form_id } = this.options.settings;
    return security !== "owners_only" || ZELTO.loops.loopsIsAdminOfFromForm(form_id).length > 0;
  }

  override render(): this {
    this.$el.html(String(html`<div id="fieldSearch${this.options.settings.field_id}">${this.draw()}</div>`));
    return this;
  }

  /**
   * Each part starts with "&", so the parts of several filters can be joined as they are. A field
   * named color with the value "a||b" gives "&color=a%7C%7Cb". An unused filter gives an empty
   * text and not an empty parameter.
   */
  getQ(): string {
    const value = this.getQValue();
    if (!value) return "";
    const { name } = this.options.settings;
    const names = this.getQNames();
    const shown = names && `&txt_${name}=${encodeURIComponent(names)}`;
    return `&${name}=${encodeURIComponent(value)}${shown}`;
  }

  /**
   * The cast hides that the result is undefined when nothing matches, so call it after render().
   */
  protected input(selector: string): HTMLInputElement {
    return this.$(selector)[0] as HTMLInputElement;
  }
}

class FieldSearchString extends FieldSearchBase {
  protected override draw() {
    return html`<label for="${this.inputId}">${this.label}</label>
      <input id="${this.inputId}" class="fieldSearchInput" type="text" value="${this.stored}">`;
  }

  override getQValue() {
    return String(this.$(".fieldSearchInput").val() ?? "");
  }
}

class FieldSearchBoolean extends FieldSearchBase {
  protected override draw() {
    const checked = this.stored === "1" ? html`checked` : "";
    return html`<label class="searchChoice"><input id="${this.inputId}" class="searchBoolean" type="checkbox" value="1" ${checked}> ${this.label}</label>`;
  }

  /** An unticked box searches for posts without the tick, if the field can have that value. */
  override getQValue() {
    // With the values "0,1" an unticked box searches for "0". With "1" alone, "0" is not in the
    // list, so the unticked box adds no filter.
    const value = this.$(".searchBoolean").prop("checked") ? "1" : "0";
    return String(this.options.settings.values ?? "")
      .split(",")
      .includes(value)
      ? value
      : "";
  }
}

class FieldSearchCheckbox extends FieldSearchBase {
  protected override draw() {
    // The stored text holds the ticked choices joined by "||", as getQValue() writes them. They
    // are decoded to compare with the choices of the field.
    const ticked = this.stored.split("||").map(DropdownValues.decode);
    const row = (choice: string, text: string) =>
      html`<label class="searchChoice"><input class="searchCheckbox" type="checkbox" value="${choice}" ${ticked.includes(choice) ? html`checked` : ""}> ${text}</label>`;
    // A field that is one lone box has no list of choices. It gets a single row with the value "1"
    // and the field's own label.
    if (isSingleBox(this.options.settings.values)) return row("1", this.label);
    const rows = this.choices.map((choice) => row(choice, choice));
    return html`<fieldset><legend>${this.label}</legend>${rows}</fieldset>`;
  }

  override getQValue() {
    return this.$(".searchCheckbox:checked")
      .get()
      .map((box) => (box as HTMLInputElement).value)
      .join("||");
  }
}

class FieldSearchDropdown extends FieldSearchBase {
  protected override draw() {
    const chosen = DropdownValues.decode(this.stored);
    const options = this.choices.map(
      (choice) => html`<option value="${choice}" ${choice === chosen ? html`selected` : ""}>${choice}</option>`,
    );
    // The blank first option lets the member clear the filter, since its empty value keeps the
    // field out of the address.
    return html`<label for="${this.inputId}">${this.label}</label>
      <select id="${this.inputId}" class="fieldSearchDropdown"><option value=""></option>${options}</select>`;
  }

  override getQValue() {
    return String(this.$(".fieldSearchDropdown").val() ?? "");
  }
}

class FieldSearchRadio extends FieldSearchBase {
  protected override draw() {
    const chosen = DropdownValues.decode(this.stored);
    // The shared name, built from the input's id, makes the rows of one field exclude each other
    // without affecting other radio filters on the page.
    const row = (choice: string, text: string) =>
      html`<label class="searchChoice"><input class="searchRadio" type="radio" name="searchRadio${this.inputId}" value="${choice}" ${choice === chosen ? html`checked` : ""}> ${text}</label>`;
    const rows = this.choices.map((choice) => row(choice, choice));
    // The first row stands for no filter: its value is empty, so getQ() leaves the field out.
    return html`<fieldset><legend>${this.label}</legend>${row("", t("all"))}${rows}</fieldset>`;
  }

  override getQValue() {
    return String(this.$(".searchRadio:checked").val() ?? "");
  }
}

class FieldSearchRange extends FieldSearchBase {
  /**
   * Decides between date inputs with a picker and plain text inputs for the bounds.
   */
  private get isOfDays(): boolean {
    return ["date", "event_datetime"].includes(this.options.settings.type);
  }

  protected override draw() {
    const [min, max] = parseRange(this.stored);
    const input = (end: "Min" | "Max", value: string) =>
      html`<input id="${this.inputId}_${end.toLowerCase()}" class="${this.isOfDays ? "fSearchDate" : "fSRange"} fieldSearchRange${end}" type="text" value="${value}" placeholder="${this.isOfDays ? "yyyy-mm-dd" : end}" aria-label="${this.label} ${end}">`;
    return html`<fieldset><legend>${this.label}</legend><div class="searchRange">${input("Min", min)} <span>to</span> ${input("Max", max)}</div></fieldset>`;
  }

  override afterRender(): void {
    if (!this.isOfDays) return;
    // Both bounds get their own picker. The format matches the placeholder, and a bound can be
    // cleared to leave that end empty.
    for (const end of ["Min", "Max"]) {
      datePicker(this.input(`.fieldSearchRange${end}`), {
        format: "YYYY-MM-DD",
        alsoReads: ["MM/DD/YYYY"],
        isClearable: true,
      });
    }
  }

  override getQValue() {
    const bound = (end: "Min" | "Max") => String(this.$(`.fieldSearchRange${end}`).val() ?? "").trim();
    // Either bound may be empty. The field's type goes along because the helper builds the value
    // from it and both bounds.
    return makeRangeFieldValue(bound("Min"), bound("Max"), this.options.settings.type);
  }
}

/** A filter whose value is a list of ids. The names are also in the address, so that the search can be shown. */
abstract class FieldSearchPicker extends FieldSearchBase {
  protected picker: SelectBox | undefined;

  protected abstract pick(field: HTMLInputElement, chosen: Choice[]): SelectBox;

  protected override draw() {
    return html`<label for="${this.inputId}">${this.label}</label><input id="${this.inputId}" class="fieldSearchPicker" type="hidden">`;
  }

  override afterRender(): void {
    const { setTo } = this.options.settings;
    // Names and ids are paired by position: ids "4 || 9" with names "AnnxxORxxBob" give 4 as Ann
    // and 9 as Bob. The ids are trimmed because getQValue() joins them with spaces around the
    // bars. An id without a name is dropped, as there would be nothing to show for it.
    const names = setTo ? (setTo.nameTxtVal ?? "").split("xxORxx") : [];
    const ids = this.stored.split("||").map((id) => id.trim());
    const chosen = ids.flatMap((id, index) => (id && names[index] ? [{ id, text: names[index] }] : []));
    this.picker = this.pick(this.input(".fieldSearchPicker"), chosen);
  }

  private joined(key: "id" | "text", joiner: string): string {
    // Until afterRender() has made the picker there are no choices, so the value is empty even if
    // the address had one.
    return (this.picker?.chosen() ?? []).map((choice) => choice[key]).join(joiner);
  }

  override getQValue() {
    return this.joined("id", " || ");
  }

  /**
   * Must list the names in the same order as the ids, with the joiner that afterRender() splits
   * by.
   */
  override getQNames() {
    return this.joined("text", "xxORxx");
  }

  override remove(): this {
    // The picker is removed together with the view, while its input is still in place.
    this.picker?.remove();
    return super.remove();
  }
}

class FieldSearchMention extends FieldSearchPicker {
  protected override pick(field: HTMLInputElement, chosen: Choice[]) {
    return membersPicker(field, { chosen });
  }
}

interface RecordHit {
  _id: string;
  value: string | number;
  name: string;
}

class FieldSearchDatasetSelect extends FieldSearchPicker {
  protected override pick(field: HTMLInputElement, chosen: Choice[]) {
    const { data_set_id = 0 } = fieldOptions(this.options.settings) as { data_set_id?: number | string };
    return selectBox(field, {
      chosen,
      placeholder: this.label || "Select",
      lookUp: async (q, page) => {
        const { hits, isFull } = await lookUpPage<never>({ type: 3, q, page, data_set_id_i: data_set_id });
        // The record's value becomes the id to search for, not its _id. It is turned into text
        // because it can be a number.
        const choices = (hits as RecordHit[]).map(({ value, name }) => ({ id: String(value), text: name }));
        return { choices, isFull };
      },
    });
  }
}

/** The filters by the field's search rule. Fields with other rules cannot be searched. */
export const FieldSearch: Record<string, new (options: Options) => FieldSearchBase> = {
  string: FieldSearchString,
  boolean: FieldSearchBoolean,
  checkbox: FieldSearchCheckbox,
  dataset_select: FieldSearchDatasetSelect,
  dropdown: FieldSearchDropdown,
  mention: FieldSearchMention,
  radio: FieldSearchRadio,
  range: FieldSearchRange,
};
