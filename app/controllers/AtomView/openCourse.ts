import { getMainDomain } from "app/_helpers/auth";
import { phoneShell } from "app/_helpers/phoneShell";
import { flags } from "app/_helpers/y/platform";
import { getCookie } from "app/_helpers/y/session";
import type { Atom } from "app/types/posts";
import type { UserSettings } from "app/types/userSettings";
import jQuery from "jquery";

/** Milliseconds after which the drawn post is in the page. */
const delay = 50;
const windowFeatures =
  "location=no, menubar=no, resizable=no, status=no, titlebar=no,toolbar=no, top=0, left=0, width=900, height=700";

type Student = Partial<Pick<UserSettings, "first_name" | "last_name" | "alias" | "user_id">>;

/** The address of the service's player for a course. It saves the member's result, and so needs their keys. */
export function courseAddress(
  { atom_id, content }: Atom,
  { first_name = "", last_name = "", alias, user_id }: Student,
): string {
  const name = `${first_name} ${last_name}`;
  const values = {
    courseId: atom_id,
    studentName: name.trim() ? name : alias,
    studentId: user_id,
    courseDirectory: content.scorm_folder_url,
    shared_key: getCookie("shared_key"),
    session_key: getCookie("session_key"),
  };
  const query = Object.entries(values).map(([key, value]) => `&${key}=${encodeURIComponent(String(value ?? ""))}`);
  return `${getMainDomain()}/views?scorm_frame=1${query.join("")}`;
}

function openWindow(atomId: number, address: string): void {
  if (flags.isNative) phoneShell.openWindow(address, "_system", windowFeatures);
  // The name of the window lets a course that is opened again use the same one.
  else window.open(address, `VEX_scormWindow${atomId}`, windowFeatures);
}

/** Loads a course into its frame, and lets its button open it in a window. */
export function openCourse(atom: Atom): void {
  const { atom_id } = atom;
  const address = courseAddress(atom, ZELTO.store.getState().userSettings);
  setTimeout(() => {
    jQuery(`[id="iframe${atom_id}"]:not([src])`).attr("src", address);
    jQuery(`[id="scormBtn${atom_id}"]`)
      .off("tap")
      .on("tap", () => openWindow(atom_id, address));
  }, delay);
}
