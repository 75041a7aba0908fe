import type { SocketEvents } from "../app/types/socket.ts";
import { Clock } from "./clock.ts";
import { MetricsQueue } from "./metricsQueue.ts";
import { createOrganisation, type Organisation } from "./organisation.ts";
import { PubSub } from "./pubSub.ts";
import type { MemberRecord } from "./records.ts";
import { RequestLog } from "./requestLog.ts";
import { Rules } from "./rules.ts";
import { Sessions } from "./sessions.ts";

export interface Sockets {
  send<Event extends keyof SocketEvents>(to: MemberRecord | "all", event: Event, payload?: SocketEvents[Event]): void;
  /** Cuts the member's connections. The client connects again by itself. */
  disconnect(member: MemberRecord): void;
  /** Stops answering new connections and cuts the open ones, until it is up again. */
  setDown(down: boolean): void;
  onlineMembers(): MemberRecord[];
}

interface Letter {
  kind: string;
  to: string;
  [field: string]: unknown;
}

/** One running local service: all that its routes read and change. */
export class Service {
  readonly clock = new Clock();
  readonly sessions = new Sessions();
  readonly log = new RequestLog();
  readonly rules = new Rules();
  readonly subscriptions = new PubSub();
  /**
   * Whether senders get the echo of their own chat message before or after the answer. If not set, the quicker one
   * comes first.
   */
  echo?: "before" | "after";
  metrics = new MetricsQueue();
  /** The seed for records with missing values; 0 for complete ones. See `withHoles`. */
  holes = 0;
  /** The e-mails that the real service would send. */
  outbox: Letter[] = [];
  /** Changes to the settings of the app; null removes a key. */
  settingsPatch: Record<string, unknown> = {};
  organisation: Organisation = createOrganisation(this.clock.now());
  /** Set once the service is attached to its server. */
  sockets!: Sockets;

  reset({ now = null, settings = {} }: { now?: number | null; settings?: Record<string, unknown> } = {}): void {
    this.clock.set({ now });
    this.organisation = createOrganisation(this.clock.now());
    this.settingsPatch = settings;
    this.rules.clear();
    this.log.clear();
    this.outbox = [];
    this.metrics = new MetricsQueue();
    this.echo = undefined;
    this.holes = 0;
    this.sessions.clear();
  }
}
