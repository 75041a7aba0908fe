import { allow, memberOf, numberOf, routes } from "../http.ts";
import { presentForm } from "../present/forms.ts";

export const forms = routes((app) => {
  app.get("/forms/:form", (c) => {
    const { organisation, clock } = c.get("service");
    memberOf(c);
    const form = organisation.forms.get(numberOf(c, "form"));
    allow(form);
    return c.json({ t: clock.now(), forms: [presentForm(organisation, form)] });
  });

  app.get("/fields/:field", (c) => {
    const { organisation, clock } = c.get("service");
    memberOf(c);
    const fields = [...organisation.forms.values()].flatMap((form) => form.fields);
    const field = fields.find((each) => each.field_id === numberOf(c, "field"));
    allow(field);
    return c.json({ t: clock.now(), fields: [field] });
  });
});
