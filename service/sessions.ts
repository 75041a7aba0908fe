import { randomBytes } from "node:crypto";
import type { MemberRecord } from "./records.ts";

export interface Session {
  shared_key: string;
  session_key: string;
  member: MemberRecord;
  /** Set while somebody acts as another member. */
  origin?: MemberRecord;
}

/** Real keys hold these characters, and each has broken an address or a cookie once. */
const newKey = (mark: string) => `${randomBytes(12).toString("hex")}+%${mark}=`;

export class Sessions {
  private readonly open = new Set<Session>();

  start(member: MemberRecord, origin?: MemberRecord): Session {
    const session = { shared_key: newKey("s"), session_key: newKey("k"), member, origin };
    this.open.add(session);
    return session;
  }

  /** Sockets receive their keys from an address, where a "+" arrives as a blank. */
  find(sharedKey: string | null | undefined, sessionKey: string | null | undefined): Session | undefined {
    const is = (key: string, given: string | null | undefined) => given === key || given === key.replaceAll("+", " ");
    return [...this.open].find((session) => is(session.shared_key, sharedKey) && is(session.session_key, sessionKey));
  }

  /** Pages of plug-ins are framed with the shared key alone. */
  findByShared(sharedKey: string | undefined): Session | undefined {
    return [...this.open].find((session) => session.shared_key === sharedKey);
  }

  end(session: Session): void {
    this.open.delete(session);
  }

  endAllOf(member: MemberRecord): void {
    for (const session of this.open) if (session.member === member) this.open.delete(session);
  }

  clear(): void {
    this.open.clear();
  }
}
