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
