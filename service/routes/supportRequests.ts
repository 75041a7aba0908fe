/*
 * Gives the categories for a support request and turns a sent request into an entry in the outbox.
 */
import { memberOf, refuse, routes } from "../http.ts";

const categories = [
  { id: 9, label: "Question" },
  { id: 1, label: "Something does not work" },
  { id: 2, label: "Accounts and signing in" },
  { id: 3, label: "Idea for the app" },
];

/** Members' requests to the makers of the app. */
export const supportRequests = routes((app) => {
  app.get("/support_request", (c) => {
    memberOf(c);
    return c.json({ categories });
  });

  app.post("/support_request", (c) => {
    const { email } = memberOf(c);
    const {
      subject,
      description,
      files = [],
      ...others
    } = c.get("body") as Record<string, unknown> & { files?: File[] };
    if (!subject || !description) refuse(400, "Subject and description are needed.");
    // Further fields of the form travel along in others without being checked by name. Of the
    // files, only the names are kept, not their content.
    const letter = { subject, description, ...others, files: files.map(({ name }) => name) };
    c.get("service").outbox.push({ kind: "support", to: "support@brevanta.example", asked_by: email, ...letter });
    return c.json({});
  });
});
