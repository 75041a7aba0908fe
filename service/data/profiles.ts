/*
 * Writes one profile post for each member, combining what a few members entered themselves with
 * values worked out from the user id. The same id therefore gives the same profile on each run.
 * Names, post ids and the external flag are read from the records during the call, so the members
 * must be complete by then.
 */
import type { MemberRecord, PostRecord } from "../records.ts";
import { pick } from "./range.ts";
import { day, newPost, paragraph } from "./writer.ts";

const departments = ["Sales", "IT", "Production"];
const cities = ["Oslo", "Lyon", "São Paulo"];
const jobs: Record<string, string[]> = {
  Sales: ["Sales representative", "Key account manager", "Order clerk"],
  IT: ["System administrator", "Software developer", "Data analyst"],
  Production: ["Milling operator", "Fitter", "Shift leader", "Quality inspector"],
};

/** The profiles that some members have written. */
const own: Record<number, { department: string; city: string; [field: string]: string }> = {
  2: { department: "IT", city: "Oslo", job_title: "Head of IT" },
  5: {
    department: "Production",
    city: "Oslo",
    job_title: "Milling operator",
    biography: paragraph("At Acme since last year. Before that I repaired bicycles, and I still do at the weekend."),
    mobile_number: "+47 (400) 12.345",
    office_number: "+47 22 00 05",
  },
  12: {
    department: "Sales",
    city: "Lyon",
    job_title: "Head of sales",
    biography: paragraph("Ask me about customers, contracts and good soup."),
    mobile_number: "+33 6 12 34 56",
  },
};

/**
 * Makes the members' pages. Each is a post of the profile form that is in no room. The e-mail address and the flags on
 * it come from the member's record.
 */
export const createProfiles = (members: MemberRecord[], t0: number): PostRecord[] =>
  members.map(({ user_id, profile_post_id, display_user_name, external_user }) => {
    // The city changes only after three ids, so nine ids in a row cover each pair of department
    // and city. Member 7 gets IT (7 % 3 = 1) and São Paulo (7 / 3 rounded down is 2).
    const { department = pick(departments, user_id), city = pick(cities, Math.floor(user_id / 3)) } =
      own[user_id] ?? {};
    // The member's own fields are spread last and win over the computed ones. A job is picked even
    // when it is then replaced, so a department without an entry in the job table makes pick
    // throw.
    return newPost({
      post_id: profile_post_id,
      loop_id: 0,
      folder_id: 0,
      form_id: 11,
      user_id,
      title: display_user_name,
      values: {
        department,
        city,
        cost_center: String(4000 + (user_id % 7) * 10),
        job_title: pick(jobs[department] ?? [], user_id),
        location: city,
        company: external_user ? "Fjord Freight" : "Acme",
        ...own[user_id],
      },
      created: t0 - 300 * day,
    });
  });
