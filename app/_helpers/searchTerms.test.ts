// @vitest-environment jsdom
import { Forms } from "app/_collections/Forms";
import { expect, it } from "vitest";
import { searchTerms } from "./searchTerms";

window.ZELTO = { appSettings: { theme_color_a: "#268FCE" } } as unknown as Zelto;
// The search reads its forms from this global, so it has to be filled before a query is read.
ZELTO.forms = new Forms();
ZELTO.forms.add({
  form_id: 7,
  name: "Ticket",
  fields: [
    { name: "ticket_status", label: { post: "Status", input: "The ticket's status" } },
    { name: "color", label: "Colour" },
    { name: "owner", label: { input: "Owner" } },
  ],
} as object);
// Shares the field name "color" with form 7 under another label. When both forms are searched, the
// form named first in the address gives the label, so "colour" wins over "paint".
ZELTO.forms.add({ form_id: 8, name: "Request", fields: [{ name: "color", label: "Paint" }] } as object);

const shown = (query: string) =>
  Object.values(searchTerms(query))
    .map(({ name, nameVal }) => `${name}: ${nameVal}`)
    .join(", ");

// Terms follow the order of the form's fields, not that of the address: status comes before colour
// even where the address has colour first. "owner" has no label for posts, so its name is empty.
// Forms 12 and 13 are unknown, so their fields are unknown too and the status is dropped.
it.each([
  ["&q=team%20lunch", "terms: team lunch"],
  ["&q=100%", "term: 100%"],
  ["?q=", ""],
  ["&q=printer&urgency=||&ticket_status=Open&form_id_i=7", "term: printer, type: Ticket, status: Open"],
  ["q=&form_id_i=7&color=||", "type: Ticket"],
  ["q=&form_id_i=7&color=a%7C%7Cb&ticket_status=", "type: Ticket, colour: a or b"],
  ["q=&owner=5 || 7&txt_owner=Peter%20PlainxxORxxJohn Doe&form_id_i=7", "type: Ticket, : Peter Plain OR John Doe"],
  ["q=&form_id_i=7%2C8&color=a&ticket_status=Open", "type: Ticket or Request, status: Open, colour: a"],
  ["q=&form_id_i=12,13&ticket_status=Open", ""],
  [
    "adv_has_image=1&q=&adv_members=12&txt_adv_members=Ann%20Lee&adv_sort_relevance=1",
    "Has attachment: Images, members: Ann Lee",
  ],
])("reads %s", (query, terms) => {
  expect(shown(query)).toBe(terms);
});
