import { requestOrThrow } from "app/_helpers/request";
import { whileHere } from "app/_helpers/visit";
import type { AddressRow } from "./AddressRow";
import { isPhone } from "./addresses";

/** The member with an address. */
export interface KnownMember {
  user_id: number;
  status: string;
}

interface Asking {
  rows: () => AddressRow[];
  /** Passes the answer on to the rows with this address. */
  answered: (address: string, member?: KnownMember) => void;
}

/** Asks the service about the rows' addresses, one after the other, until all are answered. */
export class LookUps {
  /** The reason why the last look-up failed. */
  failure?: unknown;
  private readonly failed = new Set<string>();
  private readonly asking: Asking;
  private readonly signal = whileHere();
  private running: Promise<void> | undefined;

  constructor(asking: Asking) {
    this.asking = asking;
  }

  /** Resolves when no address waits for an answer any more, except those whose look-up failed. */
  run(): Promise<void> {
    this.running ??= this.askAll().finally(() => {
      this.running = undefined;
    });
    return this.running;
  }

  /** Lets a failed address be looked up again, because the member has returned to it. */
  retry(address: string): void {
    this.failed.delete(address);
  }

  private nextRow(): AddressRow | undefined {
    return this.asking.rows().find((row) => row.isWaiting && !this.failed.has(row.address));
  }

  private async askAll(): Promise<void> {
    for (let row = this.nextRow(); row; row = this.nextRow()) await this.ask(row.address);
  }

  private async ask(address: string): Promise<void> {
    const { signal } = this;
    const query = `${isPhone(address) ? "phone_number" : "email"}=${encodeURIComponent(address)}`;
    try {
      const { members } = await requestOrThrow<{ members: KnownMember | object }>(`/members.json?${query}`, { signal });
      this.asking.answered(address, "user_id" in members ? members : undefined);
    } catch (failure) {
      this.failure = failure;
      this.failed.add(address);
    }
  }
}
