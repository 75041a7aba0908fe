import type { Atom } from "../../app/types/posts.ts";
import { allow, memberOf, numberOf, type Request, refuse, routes } from "../http.ts";
import { nextId, type Organisation } from "../organisation.ts";
import { presentAtom } from "../present/atoms.ts";
import type { AtomRecord } from "../records.ts";
import { isRoomAdministrator, mayEdit } from "../rights.ts";
import { contentOf } from "../uploads.ts";
import { postOf } from "./posts.ts";

type Home = Pick<Atom, "post_id" | "comment_id" | "field_id">;

/** Allows files for everybody who may change the text to which they are attached. */
function allowChange(c: Request, { post_id, comment_id }: Home): void {
  const { organisation } = c.get("service");
  const member = memberOf(c);
  const post = postOf(c, post_id);
  const comment = organisation.comments.get(comment_id);
  if (!comment_id) allow(mayEdit(organisation, member, post));
  else allow(comment?.user_id === member.user_id || isRoomAdministrator(organisation, member, post));
}

function atomOf(c: Request): AtomRecord {
  const atom = c.get("service").organisation.atoms.get(numberOf(c, "atom"));
  allow(atom);
  postOf(c, atom.post_id);
  return atom;
}

function changedAtomOf(c: Request): AtomRecord {
  const atom = atomOf(c);
  allowChange(c, atom);
  return atom;
}

/** All attachments at the same post, comment or field, in their order. */
const besides = ({ atoms }: Organisation, { post_id, comment_id, field_id }: Home): AtomRecord[] =>
  [...atoms.values()]
    .filter((atom) => atom.post_id === post_id && atom.comment_id === comment_id && atom.field_id === field_id)
    .sort((one, other) => one.sort_index - other.sort_index);

/**
 * The uploaded file. For a picture from another page only the address is sent, and the local service draws one instead.
 */
function fileIn(c: Request): File {
  const { atom, file, url } = c.get("body");
  const sent = atom instanceof File ? atom : file;
  if (sent instanceof File) return sent;
  if (!url) refuse(400, "No file came.");
  return new File([], String(url).split("/").pop() || "picture.jpg", { type: "image/url" });
}

function makeCover({ atoms }: Organisation, cover: AtomRecord): void {
  for (const atom of atoms.values()) if (atom.post_id === cover.post_id) atom.cover = atom === cover ? 1 : 0;
}

async function add(c: Request): Promise<AtomRecord> {
  const { organisation } = c.get("service");
  const numberIn = (name: string) => Number(c.req.query(name) ?? 0);
  const [comment_id, field_id] = [numberIn("comment_id"), numberIn("field_id")];
  // The request for the banner of a member's page has the page's id in place of a room's.
  const post_id = numberIn("post_id") || numberIn("loop_id");
  const home: Home = { post_id, comment_id, field_id };
  allowChange(c, home);
  const atom_id = nextId(organisation.atoms);
  const atom: AtomRecord = {
    ...home,
    atom_id,
    note: "",
    cover: 0,
    sort_index: besides(organisation, home).length,
    watched: new Map(),
    completed_by: new Set(),
    text: "",
    module_type: "files",
    thumbnail_url: "",
    content: {},
  };
  // The attachment is stored before its file is read, so that the next one gets a new id and place.
  organisation.atoms.set(atom_id, atom);
  Object.assign(atom, await contentOf(organisation, atom, fileIn(c)));
  if (Number(c.get("body").make_cover)) makeCover(organisation, atom);
  return atom;
}

/** Moves an attachment before or after another one. */
function move(organisation: Organisation, atom: AtomRecord, neighbour: number, isBehind: boolean): void {
  const others = besides(organisation, atom).filter((other) => other !== atom);
  const place = others.findIndex(({ atom_id }) => atom_id === neighbour);
  if (place < 0) return;
  others.splice(place + (isBehind ? 1 : 0), 0, atom);
  for (const [sort_index, other] of others.entries()) other.sort_index = sort_index;
}

const receipt = ({ atom_id, thumbnail_url }: AtomRecord) => ({ atom_id, thumbnail_url });

/** Attachments are uploaded and changed one by one. The client never sends a list of a post's attachments. */
export const uploads = routes((app) => {
  for (const path of ["/atoms", "/files"]) app.post(path, async (c) => c.json(receipt(await add(c))));

  /** Replaces the video of a field. */
  app.post("/atoms/:atom", async (c) => {
    const atom = changedAtomOf(c);
    Object.assign(atom, await contentOf(c.get("service").organisation, atom, fileIn(c)));
    return c.json(receipt(atom));
  });

  app.get("/files/0/atoms/:atom", (c) => c.json({ files: [presentAtom(atomOf(c))] }));
  app.get("/videos/:atom", (c) => c.json({ videos: [presentAtom(atomOf(c))] }));

  app.put("/atoms/:atom", (c) => {
    const { organisation } = c.get("service");
    const atom = changedAtomOf(c);
    const { note, make_required, make_cover, thumbnail_url, sort_before, sort_after } = c.get("body");
    if (note !== undefined) atom.note = String(note);
    if (thumbnail_url !== undefined) atom.thumbnail_url = String(thumbnail_url);
    if (make_required !== undefined) atom.content.required = Number(make_required) ? 1 : 0;
    if (make_cover !== undefined) makeCover(organisation, atom);
    if (sort_before !== undefined) move(organisation, atom, Number(sort_before), false);
    if (sort_after !== undefined) move(organisation, atom, Number(sort_after), true);
    return c.json({});
  });

  app.delete("/atoms/:atom", (c) => {
    c.get("service").organisation.atoms.delete(changedAtomOf(c).atom_id);
    return c.json({});
  });
});
