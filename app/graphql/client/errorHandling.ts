/** Texts of the service that may reach the member as they are. */
export const predefinedErrors: string[] = [];

/** The service also reports failures with status 200. */
export function checkFor200ErrorResponse({ res }: { res: unknown }): void {
  const { error } = Object(res) as { error?: unknown };
  if (!error) return;
  const isPredefined = typeof error === "string" && predefinedErrors.includes(error);
  throw new Error(isPredefined ? error : "An error occurred while making this request");
}
