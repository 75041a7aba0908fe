/**
 * Something that is on or off at the service. It may be turned while an earlier request is on its way: the service hears of
 * the last turn only when it has answered, and not at all when that is what it has.
 */
export class SavedSwitch {
  /** What the service has. */
  isOn: boolean;
  private wanted: boolean;
  private isSending = false;
  private readonly send: (isOn: boolean) => Promise<unknown>;

  constructor(isOn: boolean, send: (isOn: boolean) => Promise<unknown>) {
    this.isOn = isOn;
    this.wanted = isOn;
    this.send = send;
  }

  /** Resolves at once while a request is on its way: whoever sent that hears how it ends. */
  async turn(isOn: boolean): Promise<void> {
    this.wanted = isOn;
    if (this.isSending) return;
    this.isSending = true;
    try {
      while (this.wanted !== this.isOn) {
        const next = this.wanted;
        await this.send(next);
        this.isOn = next;
      }
    } finally {
      this.isSending = false;
    }
  }
}

/** The switches of which the service is still to hear, by name. */
export class SavedSwitches {
  private readonly turning = new Map<string, SavedSwitch>();
  private readonly tell: (failure: never) => void;

  constructor(tell: (failure: never) => void) {
    this.tell = tell;
  }

  /** Shows the turn at once. A refusal is told, and what the service has shows again: then it gives false. */
  async turn(
    name: string,
    isOn: boolean,
    show: (isOn: boolean) => void,
    send: (isOn: boolean) => Promise<unknown>,
  ): Promise<boolean> {
    show(isOn);
    const known = this.turning.get(name);
    const one = known ?? new SavedSwitch(!isOn, send);
    this.turning.set(name, one);
    try {
      await one.turn(isOn);
      return true;
    } catch (failure) {
      show(one.isOn);
      this.tell(failure as never);
      return false;
    } finally {
      if (!known) this.turning.delete(name);
    }
  }
}
