/*
 * Builds the list of form records. Small functions make the fields that several forms share,
 * further ones put fields together into forms, and allForms sets the order. createForms then looks
 * up the descriptions by form id. Being functions and not constants, they give new objects on each
 * call, so a change to one form built here does not reach the next.
 */
import type { FormRecord } from "../records.ts";
import { body, everywhere, field, form } from "./formFields.ts";
import { createSpecialForms } from "./specialForms.ts";

const assignedTo = () =>
  field("assigned_to", "mention", {
    label: everywhere("Assigned to"),
    search_rules: "mention",
    options: { groupMention: 1 },
  });

const dueDate = () =>
  field("due_date", "date", {
    label: { input: "Due Date (MM/DD/YYYY)", post: "Due Date", search: "Due Date (MM/DD/YYYY)" },
    search_rules: "range",
  });

/**
 * The choices are one string with commas here, while the viewer_input fields below hold theirs as
 * arrays.
 */
const priority = () =>
  field("priority", "dropdown", {
    label: everywhere("Priority"),
    search_rules: "checkbox",
    values: "high,medium,low",
    options: { blankOption: true },
  });

const prerequisites = () => field("prereq_ids", "prereq_ids", { label: everywhere("To be completed first") });

/**
 * Used by forms 2 and 3. Here required replaces the 0 that form() would set.
 */
const eventTime = () =>
  field("event_datetime", "event_datetime", {
    label: { input: "Event Date", post: "Event Date", search: "Event Start Date", end_label: "to" },
    required: 1,
    search_rules: "range",
  });

const place = () =>
  field("event_location", "input", {
    label: { input: "Location (Address or Web link)", post: "Location", search: "" },
  });

const discussion = () =>
  form(
    1,
    "Discussion",
    "discussion",
    [body(), field("attachments", "atoms", { label: everywhere("Attachments"), options: { allow_requirements: 0 } })],
    { folder_creation_permissions: "external" },
  );

/**
 * The empty label of viewer_input matters: without it, form() would fall back to the field's name
 * and the label would read "viewer_input".
 */
const event = () =>
  form(2, "Event", "event", [
    eventTime(),
    place(),
    body(),
    field("viewer_input", "viewer_input", {
      label: "",
      options: {
        type: "radio",
        values: ["Attending", "Not Attending"],
        max_responses: "creator_defined",
        max_response_label: "Enter Max number of Attendees. (Leave Blank if there is no limit)",
      },
    }),
    prerequisites(),
  ]);

/**
 * The state is a field of the task itself, named done, so there is one state for the whole task.
 * Form 5 has no such field and puts its states into viewer_input.
 */
const task = () =>
  form(4, "Task", "task", [
    body(),
    dueDate(),
    assignedTo(),
    field("done", "dropdown", {
      label: everywhere("Status"),
      search_rules: "checkbox",
      values: "not started,in progress,completed",
    }),
    priority(),
  ]);

/**
 * Makes a new array on each call, so values and list_label in form 5 hold equal texts but do not
 * share one array.
 */
const statuses = () => ["Not Started", "In Progress", "Completed"];

/**
 * The type is "task", like that of form 4. The defaultValue is a plain string that must be spelled
 * like an entry of statuses(); renaming the entry there does not rename it here.
 */
const groupTask = () =>
  form(5, "Group task", "task", [
    body(),
    dueDate(),
    assignedTo(),
    field("viewer_input", "viewer_input", {
      label: "",
      options: { type: "radio", values: statuses(), list_label: statuses(), defaultValue: "Not Started" },
    }),
    priority(),
  ]);

/**
 * The three lists of viewer_input belong together by position: the value "0" goes with the label
 * "Mark as Completed" and the list label "Incomplete", the value "1" with "Completed" in both. Add
 * or move a choice in all three at once.
 */
const lesson = () =>
  form(6, "Lesson", "training", [
    field("training_material", "atoms", {
      label: { input: "Add Video / PowerPoint / PDF / Document", post: "Training Material", search: "" },
      options: { allow_requirements: 1 },
    }),
    field("video", "video_private", {
      label: everywhere("Video"),
      options: { allow_requirements: 1, show_download: 0, show_embed: 0, show_view_report: 1 },
    }),
    field("duration", "input", { label: { input: "Duration", post: "Duration", search: "" } }),
    body(),
    field("viewer_input", "viewer_input", {
      label: "",
      options: {
        type: "checkbox",
        values: ["0", "1"],
        label: ["Mark as Completed", "Completed"],
        list_label: ["Incomplete", "Completed"],
        require_approval: 1,
        require_approval_label: "Completion needs the approval of an administrator",
      },
    }),
    prerequisites(),
    field("alt_post_id", "alt_post_id", { label: everywhere("Unique id") }),
  ]);

/**
 * A saved search in inbox.ts names this form's id and the fields ticket_status and urgency, so
 * these must be renamed together. The choices of urgency start with a comma: split at the commas,
 * they give an empty first choice and then three texts. Spreading assignedTo() adds security to a
 * copy, which leaves the field of the task forms as it is.
 */
const ticket = () =>
  form(7, "Ticket", "help_desk", [
    body(),
    field("ticket_status", "dropdown", {
      label: everywhere("Status"),
      search_rules: "checkbox",
      values: "Open,Assigned,In%20Review,Closed",
      disabledValues: ["Closed"],
      options: { default_value: "Open", allowInlineEditingBlocks: 1 },
    }),
    field("urgency", "dropdown", {
      label: { input: "What is the impact on your work?", post: "Urgency", search: "Urgency" },
      search_rules: "checkbox",
      values: ",Unable to work,Able to work but hampered,Not time sensitive",
    }),
    { ...assignedTo(), security: "owners_only" },
    field("ticket_id", "input", {
      label: { input: "", post: "Ticket ID", search: "Ticket ID" },
      search_rules: "string",
      editable: 0,
      options: { default_value: ":post_id" },
    }),
  ]);

const policy = () =>
  form(8, "Policy", "policy", [
    field("attachments", "atoms", {
      label: { input: "Add Video / PowerPoint / PDF / Document", post: "Policy Material", search: "" },
    }),
    body(),
    field("contact", "contact", {
      label: {
        input: "Policy Contact",
        post: "",
        search: "",
        input_search: "Select Person/Room to handle request",
        button_label_label: "Label for contact button",
      },
    }),
    field("viewer_input", "viewer_input", {
      label: "",
      options: {
        type: "checkbox",
        values: ["0", "1"],
        label: ["Accept", "Accepted"],
        list_label: ["Unacknowledged", "Accepted"],
      },
    }),
  ]);

/**
 * writePaintOrders fills these fields by name, so a renamed field needs the same name there. The
 * supplier field picks from data set 1, which createDataSets builds; a stored value is a code such
 * as "S01", not the supplier's name.
 */
const paintOrder = () =>
  form(9, "Paint order", "custom", [
    body("What it is for"),
    field("color", "checkbox", { label: everywhere("Color"), search_rules: "checkbox", values: "Red,Blue" }),
    field("size", "radio", { label: everywhere("Size"), search_rules: "radio", values: "Small,Large" }),
    field("amount", "input_long", { label: everywhere("Amount"), search_rules: "range" }),
    field("ordered_on", "date", { label: everywhere("Ordered on"), search_rules: "range" }),
    field("supplier", "dataset_select", {
      label: everywhere("Supplier"),
      search_rules: "string",
      options: { data_set_id: 1 },
    }),
    field("contact_person", "mention", { label: everywhere("Contact person"), search_rules: "mention" }),
    // A checkbox that starts ticked: its "values" is a number.
    field("rush", "checkbox", { label: everywhere("Rush order"), search_rules: "checkbox", values: 1 }),
  ]);

const targetedNews = () =>
  form(10, "Targeted news", "targeted", [
    body(),
    field("targeted", "mention", {
      label: everywhere("For"),
      search_rules: "mention",
      options: { groupMention: 1, searchAllRooms: 1 },
    }),
  ]);

/** Team lists and training reports filter by the texts department and city; nothing searches by cost centre. */
const profile = () => {
  // Sets no search_rules, so form() leaves these fields at "none"; department and city set
  // "string" themselves.
  const contact = (name: string, label: string) => field(name, "input", { label, es_type: "none" });
  return form(
    11,
    "Profile",
    "profile",
    [
      field("department", "input", { label: "Department", search_rules: "string" }),
      field("city", "input", { label: { input: "City", post: "City", search: "City" }, search_rules: "string" }),
      field("cost_center", "input", { label: "Cost center", es_type: "none" }),
      contact("job_title", "Job title"),
      field("biography", "textarea", { label: "About me" }),
      contact("email", "Email"),
      contact("mobile_number", "Mobile"),
      contact("office_number", "Office"),
      contact("location", "Location"),
      contact("company", "Company"),
      field("external_user", "input", { label: "External", editable: 0, es_type: "none" }),
    ],
    { folder_creation_permissions: "system", postable: 0 },
  );
};

/**
 * Keyed by form id. Forms 3, 9, 10 and 11 have no entry and get an empty description.
 */
const descriptions: Record<number, string> = {
  1: "News, questions and ideas",
  2: "Meetings and courses, with those who come",
  4: "Work for a member or a group, with a due date",
  5: "Work that everybody in a group does for himself",
  6: "Training material, and who has finished it",
  7: "Form for reporting issues or making requests that can be assigned with a due date",
  8: "Key documents, and who has accepted them",
  12: "What happened on the way",
};

/**
 * The description set here replaces the one in the record, so a text given to form() would be
 * lost; texts belong in the table above. allForms is a constant declared further down, which works
 * because this body runs when createForms is called and not while the module loads.
 */
export const createForms = (): FormRecord[] =>
  allForms().map((form) => ({ ...form, description: descriptions[form.form_id] ?? "" }));

/**
 * All forms in the order of their ids, except the task forms: the screens look for a member's tasks by the last form of
 * that type, and most tasks are single ones.
 */
const allForms = (): FormRecord[] => [
  discussion(),
  event(),
  form(3, "Announcement of events", "event_vo", [eventTime(), place(), body()]),
  groupTask(),
  task(),
  lesson(),
  ticket(),
  policy(),
  paintOrder(),
  targetedNews(),
  profile(),
  form(12, "Trip report", "", [
    body(),
    field("destination", "input", { label: "Destination", search_rules: "string" }),
  ]),
  ...createSpecialForms(),
];
