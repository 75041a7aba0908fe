/** A request that the service refused. */
export class ServiceError extends Error {
  override readonly name = "ServiceError";
  readonly status: number;
  /** What the service answered, parsed; callers read further fields (`file_error`) from it. */
  readonly body: unknown;

  constructor(message: string, status: number, body?: unknown) {
    super(message);
    this.status = status;
    this.body = body;
  }
}
