/** Who may see an entry of the chat room's options menu. */
export const AccessLevel = { ADMIN: "admin", ALL: "all" } as const;
export type AccessLevel = (typeof AccessLevel)[keyof typeof AccessLevel];

/** Kinds of the error banner. */
export const ErrorType = { warning: "warning", error: "error" } as const;
export type ErrorType = keyof typeof ErrorType;

/** The content of the error banner. */
export interface ShownError {
  type: ErrorType;
  message: string;
}
