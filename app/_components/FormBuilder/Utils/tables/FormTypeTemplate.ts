/*
 * Describes the form types in one table: the texts that present a type, the fields it starts with,
 * and the locks on them. `templateOf` finds the row for a form's type, and `fieldLocks` and
 * `labelLocks` then look up a field in that row by its name. Since stored forms take their locks
 * from here as well, renaming a field in this table unlocks the stored fields that still have the
 * old name. The small helpers build labels and fields that recur; `body` and `eventTime` are
 * single objects used by several rows, so nothing may change them in place.
 */
import { t } from "app/_helpers/translator";
import type { FieldDraft, FieldLabel, FormTypeName } from "app/types/forms";

/**
 * The lists `required` and `immutableFields` hold field names, compared exactly and with case.
 * They may name "title" although `fields` has no such entry, because a form keeps its title label
 * in its options. The two lists are independent: in a help desk form "ticket_status" is required
 * but not immutable, while "ticket_id" is both.
 */
export interface FormTypeRow {
  /**
   * The key of the row. It has to stay unique, since `templateOf` returns the first match and a
   * second row of the same type would not be reached.
   */
  form_type_name: FormTypeName;
  /**
   * The rows fill this through `t` while the module loads, so the text is settled once and not
   * looked up again at each use. The translation key can differ from the type: "event_vo" uses
   * "non_rsvp_events", so the key cannot be derived from `form_type_name`.
   */
  name: string;
  /**
   * Written as plain English in the rows; unlike the name, it does not go through `t`.
   */
  description: string;
  /**
   * Not unique, so it cannot identify a row: "policy" and "custom" both use "file".
   */
  icon: string;
  /** The text that members read before they start such a form. */
  modalDescription: { opening: string; items?: string[]; closing?: string };
  /** Fields that a form of this type keeps. */
  required: string[];
  /** Fields whose name and labels stay as they are. */
  immutableFields: string[];
  /**
   * The starting fields, in order, which also carry the finer locks: `disabledLabels` closes
   * inputs of the labels dialog and `disabledValues` fixes single choices. For "ticket_status",
   * `fieldLocks` returns "Closed" as the locked choice, while "Open" and the other three are not
   * locked. Apart from "title", a name in `required` or `immutableFields` should also occur here,
   * or that lock has no starting field to hold.
   */
  fields: FieldDraft[];
}

/**
 * Spells out what `labelTexts` makes of a plain string: the same text for all three places. The
 * two forms read alike there, but `mergeFields` compares labels with `isEqual`, so a string and
 * this object count as different labels. A call returns a new object, so rows do not share it.
 */
const everywhere = (text: string): FieldLabel => ({ input: text, post: text, search: text });
/**
 * For fields that show their label while filling in and in the post, but have no search text.
 * `labelTexts` passes an object through unchanged, so the blank is not replaced by one of the
 * other texts. Whether it can be filled in later depends on the locks: "duration" in a training
 * form leaves the search label open, while "body" there closes it.
 */
const posted = (text: string): FieldLabel => ({ input: text, post: text, search: "" });
/**
 * Nothing is added behind `kind`, so the argument has to continue the sentence in lower case and
 * bring its own full stop, as in "a calendar within the room for viewing events."
 */
const dashboard = (kind: string) => `When added to a room, this form will create ${kind}`;
/**
 * Ends in a colon, so a row that opens with it needs `items` to follow. "custom" has no items and
 * therefore has an opening of its own.
 */
const comesWith = "This form comes with:";

/** A text area whose name and search label cannot be changed. */
const body: FieldDraft = { name: "body", type: "textarea", disabledLabels: ["name", "search"] };
/**
 * Both event types use this same object, so an edit here reaches both. It has no `disabledLabels`
 * because the two rows name "event_datetime" in `immutableFields`, which covers its name and
 * labels. The search text says "Start Date" where the others say "Event Date", so `everywhere`
 * would not do, and `end_label` is an extra text besides the three places.
 */
const eventTime: FieldDraft = {
  name: "event_datetime",
  type: "event_datetime",
  label: { input: "Event Date", post: "Event Date", search: "Event Start Date", end_label: "to" },
  search_rules: "range",
};
/**
 * Policy and training forms differ in the `input` text alone; the other label texts are the same
 * for both. The empty `disabledLabels` adds no lock, and `FieldTypeTemplate` has no row of type
 * "contact", so `labelLocks` leaves the whole dialog open. Whether the field must stay is decided
 * by the form's row: training requires "contact", policy does not.
 */
const contact = (input: string): FieldDraft => ({
  name: "contact",
  type: "contact",
  label: {
    input,
    post: "",
    search: "",
    button_label_label: "Label for contact button",
    input_search: "Select Person/Room to handle request",
  },
  disabledLabels: [],
});
/**
 * The choices are one string joined by commas, which `mergeForm` splits again, so a choice cannot
 * contain a comma itself. A leading comma yields a blank first choice: ",none,unfinished,finished"
 * splits into four entries, the first of them empty. Spaces around a comma are kept as part of the
 * choice. The result has no search rules or locks; a row that needs them spreads it and adds its
 * own, as "ticket_status" does.
 */
const choice = (name: string, label: string, values: string): FieldDraft => ({
  name,
  type: "dropdown",
  label: everywhere(label),
  values,
});

/** The types of forms to start from. Their locks hold for every form of the type, also for stored ones. */
export const FormTypeTemplate: readonly FormTypeRow[] = [
  {
    form_type_name: "discussion",
    name: t("discussion"),
    description: "Basic form w/ title and description",
    icon: "comments",
    modalDescription: { opening: "This form requires the following field:", items: ["Body"] },
    required: ["title", "body"],
    immutableFields: [],
    fields: [body],
  },
  {
    form_type_name: "task",
    name: t("task"),
    description: "Form for assigning work with a due date",
    icon: "list-check",
    modalDescription: {
      opening: comesWith,
      items: ["Description field", "Due Date field", "Assign to field", "Status", "Priority"],
      closing: dashboard("a task dashboard within the room for tracking task completion."),
    },
    required: ["title", "body"],
    immutableFields: [],
    fields: [
      body,
      {
        name: "due_date",
        type: "date",
        label: { input: "Due Date (MM/DD/YYYY)", post: "Due Date", search: "Due Date (MM/DD/YYYY)" },
        search_rules: "range",
      },
      { name: "assigned_to", type: "mention", label: "Assigned to", search_rules: "mention" },
      {
        name: "done",
        type: "dropdown",
        label: "Status",
        search_rules: "checkbox",
        values: "not started,in progress,completed",
      },
      { name: "priority", type: "dropdown", label: "Priority", search_rules: "checkbox", values: "high,medium,low" },
    ],
  },
  {
    form_type_name: "help_desk",
    name: t("help_desk"),
    description: "Form for reporting issues or making requests that can be assigned with a due date",
    icon: "life-ring",
    modalDescription: {
      opening: comesWith,
      items: [
        "Description field",
        "Status (required - allows users to RSVP)",
        "Urgency field",
        "Assign to field",
        "Ticket ID field",
      ],
      closing: dashboard("a help desk dashboard to track ticket response metrics."),
    },
    required: ["title", "ticket_status", "ticket_id"],
    immutableFields: ["ticket_id"],
    fields: [
      { ...body, label: { input: "Description", post: "", search: "" } },
      {
        ...choice("ticket_status", "Status", "Open,Assigned,In Progress,Waiting for Response,Closed"),
        search_rules: "checkbox",
        // Reports count a ticket by this word.
        disabledValues: ["Closed"],
        disabledLabels: ["name"],
        options: { default_value: "Open", allowInlineEditingBlocks: 1 },
      },
      {
        name: "urgency",
        type: "dropdown",
        label: { input: "What is the impact on your work?", post: "Urgency", search: "Urgency" },
        search_rules: "checkbox",
        values: ",Unable to work,Able to work but hampered,Not time sensitive",
        disabledValues: [],
        disabledLabels: [],
      },
      {
        name: "assigned_to",
        type: "mention",
        label: everywhere("Assigned to"),
        search_rules: "string",
        security: "owners_only",
        disabledValues: [],
        disabledLabels: [],
      },
      {
        name: "ticket_id",
        type: "input",
        label: { input: "", post: "Ticket ID", search: "Ticket ID" },
        search_rules: "string",
        editable: 0,
        options: { default_value: ":post_id" },
        disabledValues: [],
        disabledLabels: [],
      },
    ],
  },
  {
    form_type_name: "video",
    name: t("video"),
    description: "Form for displaying in line video content",
    icon: "film",
    modalDescription: { opening: comesWith, items: ["Inline Video field"] },
    required: ["title", "video"],
    immutableFields: [],
    fields: [
      {
        name: "video",
        type: "video_private",
        search_rules: "none",
        options: { disclaimer: "", max: 1, show_download: 1, show_embed: 1, show_view_report: 1 },
        disabledLabels: ["search", "name"],
      },
    ],
  },
  {
    form_type_name: "policy",
    name: t("policy"),
    description: "Display key policy documents and capture acceptance",
    icon: "file",
    modalDescription: {
      opening: comesWith,
      items: [
        "Policy Material attachment field",
        "Description field",
        "Contact field",
        "viewer_input field (Required - allows users to mark acceptance of the policy)",
      ],
    },
    required: ["title", "viewer_input"],
    immutableFields: ["viewer_input"],
    fields: [
      {
        name: "attachments",
        type: "atoms",
        label: { input: "Add Video / PowerPoint / PDF / Document", post: "Policy Material", search: "" },
        search_rules: "none",
        disabledLabels: ["search"],
      },
      { ...body, label: "", search_rules: "none" },
      contact("Policy Contact"),
      {
        name: "viewer_input",
        type: "viewer_input",
        label: { input: "", post: "", search: "" },
        search_rules: "none",
        options: {
          type: "checkbox",
          values: ["0", "1"],
          label: ["Accept", "Accepted"],
          list_label: ["Unacknowledged", "Accepted"],
        },
        disabledLabels: ["search"],
      },
    ],
  },
  {
    form_type_name: "training",
    name: t("training"),
    description: "Display training material and track completion",
    icon: "graduation-cap",
    modalDescription: {
      opening: comesWith,
      items: [
        "Training Material (attachment field)",
        "Duration field",
        "Description field",
        "Contact field",
        "viewer_input field",
        "Days to Complete field",
      ],
      closing: dashboard("a training dashboard for this room to track user progress."),
    },
    required: ["title", "viewer_input", "contact", "training_material"],
    immutableFields: ["viewer_input"],
    fields: [
      {
        name: "training_material",
        type: "atoms",
        label: {
          input: "Add Video / PowerPoint / PDF / Document",
          post: "Training Material",
          search: "",
          button_label_label: "Label for contact button",
          input_search: "Select Person/Room to handle request",
        },
        search_rules: "none",
        options: { allow_requirements: 1 },
        disabledLabels: ["name", "search", "post", "input"],
      },
      { name: "duration", type: "input", label: posted("Duration") },
      {
        name: "body",
        type: "textarea",
        label: posted("Onboarding Task Description"),
        search_rules: "none",
        disabledLabels: ["search"],
      },
      contact("Training Contact"),
      {
        name: "viewer_input",
        type: "viewer_input",
        search_rules: "none",
        options: {
          type: "checkbox",
          values: ["0", "1"],
          label: ["Mark as Completed", "Completed"],
          list_label: ["Incomplete", "Completed"],
        },
        disabledLabels: ["search"],
      },
      { name: "days_to_complete", type: "input_long", label: posted("Days to Complete"), disabledLabels: [] },
    ],
  },
  {
    form_type_name: "event",
    name: t("events"),
    description: "Display time and location date and track RSVPs",
    icon: "calendar-check",
    modalDescription: {
      opening: comesWith,
      items: [
        "Datetime field (required)",
        "Description field",
        "Location field",
        "viewer_input field (required - allows users to RSVP)",
      ],
      closing: dashboard("a calendar within the room for viewing events."),
    },
    required: ["title", "event_datetime", "viewer_input"],
    immutableFields: ["event_datetime", "viewer_input"],
    fields: [
      eventTime,
      {
        name: "event_location",
        type: "input",
        label: { input: "Location (Address or Web link)", post: "Location", search: "", input_search: "" },
      },
      {
        name: "body",
        type: "textarea",
        label: posted("Event Description"),
        search_rules: "none",
        disabledLabels: ["search"],
      },
      {
        name: "viewer_input",
        type: "viewer_input",
        search_rules: "none",
        options: {
          type: "radio",
          values: ["Attending", "Not Attending"],
          max_responses: "creator_defined",
          max_response_label: "Enter Max number of Attendees. (Leave Blank if there is no limit)",
        },
        disabledLabels: ["search"],
      },
    ],
  },
  {
    form_type_name: "event_vo",
    name: t("non_rsvp_events"),
    description: "Create display only events without attendance data",
    icon: "calendar",
    modalDescription: {
      opening: comesWith,
      items: ["Datetime field (required)", "Location field", "Description field"],
      closing: dashboard("a calendar within the room for viewing events."),
    },
    required: ["title", "event_datetime"],
    immutableFields: ["event_datetime"],
    fields: [
      eventTime,
      {
        name: "event_location",
        type: "input",
        label: { input: "Location (Address or Web link)", post: "Location", search: "" },
      },
      {
        name: "body",
        type: "textarea",
        label: everywhere("Event Description"),
        search_rules: "none",
        disabledLabels: ["search"],
      },
    ],
  },
  {
    form_type_name: "pocket_listing",
    name: t("listings"),
    description: "Form for displaying property listings",
    icon: "house",
    modalDescription: {
      opening: comesWith,
      items: [
        "Property Description field",
        "Address field",
        "Price field",
        "Square Footage field",
        "Bedrooms field",
        "Baths field",
        "Basement field",
        "Garage field",
        "School District field",
      ],
    },
    required: ["title"],
    immutableFields: [],
    fields: [
      { name: "description", type: "textarea", label: everywhere("Property Description") },
      { name: "address", type: "input", label: everywhere("Address") },
      { name: "price", type: "input_double", label: everywhere("Price") },
      { name: "square_footage", type: "input", label: everywhere("Square Footage") },
      choice("bedrooms", "Bedrooms", ",Studio ,1,2,3,4,5,6"),
      choice("baths", "Baths", "1,1.5,2,2.5,3,3.5,4,4.5,5,5.5,6"),
      choice("basement", "Basement", ",none,unfinished,finished"),
      choice("garage", "Garage", ",none,1,1.5,2,2.5,3,3.5,4,4.5,5"),
      { name: "school_district", type: "input", label: everywhere("School District") },
    ],
  },
  {
    form_type_name: "custom",
    name: t("custom"),
    description: "Build a new form from scratch",
    icon: "file",
    modalDescription: { opening: "Build a new form from scratch" },
    required: ["title"],
    immutableFields: [],
    fields: [{ name: "body", type: "textarea", search_rules: "none", disabledLabels: ["search"] }],
  },
];

/**
 * Accepts any string, so a stored type can be passed without a check first. A missing or unknown
 * type gives undefined; "profile", for example, has no row. `fieldLocks` and `labelLocks` accept
 * that: the field then counts as neither required nor immutable and has no locked choices, and the
 * label locks come from the field's type alone. The row returned is the table's own object, not a
 * copy, so callers have to copy its fields before changing them.
 */
export const templateOf = (type?: string): FormTypeRow | undefined =>
  FormTypeTemplate.find(({ form_type_name }) => form_type_name === type);
