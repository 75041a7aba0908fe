import { randomBytes } from "node:crypto";
import type { MemberRecord } from "./records.ts";

export interface Session {
  shared_key: string;
  session_key: string;
  member: MemberRecord;
  /** Set while somebody acts as another member. */
  origin?: MemberRecord;
}

/**
 * Makes a new key. Real keys contain the characters "+", "%" and "=", each of which has broken an address or a cookie
 * before.
 */
const newKey = (mark: string) => `${randomBytes(12).toString("hex")}+%${mark}=`;

export class Sessions {
  private readonly open = new Set<Session>();

  start(member: MemberRecord, origin?: MemberRecord): Session {
    const session = { shared_key: newKey("s"), session_key: newKey("k"), member, origin };
    this.open.add(session);
    return session;
  }

  /** Finds a session by both keys. Sockets get their keys from an address, in which a "+" arrives as a blank. */
  find(sharedKey: string | null | undefined, sessionKey: string | null | undefined): Session | undefined {
    const is = (key: string, given: string | null | undefined) => given === key || given === key.replaceAll("+", " ");
    return [...this.open].find((session) => is(session.shared_key, sharedKey) && is(session.session_key, sessionKey));
  }

  /** Finds a session by the shared key, for pages of plug-ins: their addresses have no other key. */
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
