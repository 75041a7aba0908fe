/*
 * Stores a member's answer to a post, and queues reminders and exports in the outbox. An answer is
 * first checked against the form's field, the post's prerequisites and then the rules for a tick
 * or a choice; only after that is it saved. The reply tells what the answer changed: the training
 * totals of the room and the posts that have just opened. Reminders and exports are for those who
 * manage the post, and each request picks its recipients anew.
 */
import type { Flag } from "../../app/types/flags.ts";
import type { FieldOptions } from "../../app/types/forms.ts";
import type { ViewerAnswer } from "../../app/types/posts.ts";
import { answerOf, assigneesOf, attendeesOf, concerns, hasOpenRequirement, isOfType, trainingOf } from "../answers.ts";
import { eventSpan } from "../eventSpan.ts";
import { allow, memberOf, numberOf, type Request, refuse, routes } from "../http.ts";
import { type Organisation, postsOf } from "../organisation.ts";
import { atomsOf } from "../present/atoms.ts";
import { presentPrerequisites } from "../present/values.ts";
import type { MemberRecord, PostRecord } from "../records.ts";
import { maySee } from "../rights.ts";
import { concernedBy, managedPostOf, select } from "./attendees.ts";
import { postOf } from "./posts.ts";

/**
 * Completion is judged for this member, so the same post can be open to one reader and closed to
 * another. A post without prerequisites is never closed.
 */
function hasOpenPrerequisite(organisation: Organisation, member: MemberRecord, post: PostRecord): boolean {
  const { prereq_ids = [] } = post.values;
  if (prereq_ids.length === 0) return false;
  return presentPrerequisites(organisation, member, prereq_ids).some(({ completed }) => !completed);
}

/** The stored value of a tick. If answers need approval, it is "pending", whatever the page sent. */
function tickFor(organisation: Organisation, member: MemberRecord, post: PostRecord, sent: unknown): Flag | "pending" {
  // Whatever is neither "pending" nor 1 clears the tick, and it does so before the attachments are
  // checked, so a tick can be taken back at any time. Both "1" and 1 count as set.
  if (sent !== "pending" && Number(sent) !== 1) return 0;
  if (hasOpenRequirement(member, atomsOf(organisation, post.post_id))) refuse(400, "Something is still to be seen.");
  return post.values.viewer_input?.require_approval ? "pending" : 1;
}

/**
 * Checks a choice from a list, such as "Attending", and returns it as text. The checks run from
 * the general to the particular, and the first that fails decides the message.
 */
function choiceFor(c: Request, post: PostRecord, choices: string[], sent: unknown): string {
  const { organisation, clock } = c.get("service");
  const member = memberOf(c);
  const choice = String(sent);
  if (!choices.includes(choice)) refuse(400, "That is no answer to this post.");
  // A task takes answers only from those it is assigned to; other posts skip this check.
  if (isOfType(organisation, post, "task")) allow(concerns(member, post.values.assigned_to));
  if (eventSpan(post.values.event_datetime).start < clock.now()) refuse(400, "This event has already started.");
  // A missing, empty, zero or non-numeric maximum becomes NaN or 0, and so means no limit; "12"
  // gives 12.
  const limit = Number(post.values.viewer_input?.max_responses) || Number.POSITIVE_INFINITY;
  // Only a change to "Attending" needs a seat. Someone who already attends can send the same
  // answer again when the event is full, and declining is possible too.
  const isNew = choice === "Attending" && answerOf(member, post) !== choice;
  if (isNew && attendeesOf(post).length >= limit) refuse(400, "This event is full.");
  return choice;
}

/**
 * Turns the sent value into the one to be stored, or refuses the request. It changes nothing
 * itself, so a refused answer leaves the post as it was.
 */
function answerFrom(c: Request, post: PostRecord): ViewerAnswer {
  const { organisation } = c.get("service");
  const member = memberOf(c);
  const { value } = c.get("body");
  const fields = organisation.forms.get(post.form_id)?.fields ?? [];
  // The field in the address has to be the answer field of this post's form; the id of another
  // field is not accepted.
  const field = fields.find(({ type, field_id }) => type === "viewer_input" && field_id === numberOf(c, "field"));
  allow(field && post.status === "visible" && value !== undefined);
  if (hasOpenPrerequisite(organisation, member, post)) refuse(400, "Other posts have to be completed first.");
  const { type, values = [], list_label } = field.options as FieldOptions;
  // Choices may come from the values, the labels or both. They are made text because the sent
  // value is compared as text.
  return type === "checkbox"
    ? tickFor(organisation, member, post, value)
    : choiceFor(c, post, [...values, ...(list_label ?? [])].map(String), value);
}

/** Members' answers to a post, and reminders for those who have not answered. */
export const answers = routes((app) => {
  app.put("/posts/:post/viewer_input/:field", (c) => {
    const { organisation, clock } = c.get("service");
    const member = memberOf(c);
    const post = postOf(c);
    const value = answerFrom(c, post);
    const posts = [...organisation.posts.values()].filter(({ status }) => status === "visible");
    const isClosed = (other: PostRecord) => hasOpenPrerequisite(organisation, member, other);
    // The closed posts have to be collected before the answer is stored. Taken afterwards, the
    // list would lack those that the answer opens, and nothing would be reported as new.
    const closed = posts.filter((other) => maySee(organisation, member, other) && isClosed(other));
    // Replaces the whole record, so answering again also removes a check-in.
    post.answers.set(member.user_id, { value, checked_in: 0, answered_at: clock.now() });
    // A post outside any room, such as a profile, gets totals over an empty list.
    const room = organisation.rooms.get(post.loop_id);
    const opened = closed.filter((other) => !isClosed(other));
    return c.json({
      training: trainingOf(organisation, member, room ? postsOf(organisation, room) : []),
      newly_available_posts: opened.map(({ post_id, title }) => ({ post_id, title })),
    });
  });

  app.get("/csv/:room/viewer_input/:post", (c) => {
    const { post_id, title } = managedPostOf(c);
    // The export is only queued for the given address; the reply itself carries no data.
    c.get("service").outbox.push({ kind: "answers", to: c.req.query("email") ?? "", post_id, title });
    return c.json({});
  });

  const remind = (c: Request, post: PostRecord, members: MemberRecord[]) => {
    const { outbox } = c.get("service");
    // Disabled members are passed over here, so callers can hand in their whole selection.
    for (const { email, status } of members)
      if (status === "active") outbox.push({ kind: "reminder", to: email, post_id: post.post_id, title: post.title });
    return c.json({});
  };

  app.post("/renotify_no_response/1/notifications/:post", (c) => {
    const { organisation } = c.get("service");
    const post = managedPostOf(c);
    return remind(c, post, select(organisation, post, concernedBy(organisation, post), "no_response"));
  });

  /** Without a status the same address reminds those who have not read the post. */
  app.post("/renotify/:post/notifications/1", (c, next) => {
    const { organisation } = c.get("service");
    const { input_value } = c.get("body");
    if (typeof input_value !== "string") return next();
    const post = managedPostOf(c);
    // The sent status picks among the assignees, whereas the route above always picks those
    // without a response.
    return remind(c, post, select(organisation, post, assigneesOf(organisation, post), input_value));
  });
});
