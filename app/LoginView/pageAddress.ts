/** The values of the page's address that are used for signing in. */
export interface AddressValues {
  email: string;
  password: string;
  /** Allows its owner to set a new password, once. */
  pw_token: string | null;
}

function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** Reads the values as they are written; only names and e-mail addresses are decoded. */
export function deconstructUrl(query: string): AddressValues {
  const values: AddressValues = { email: "", password: "", pw_token: null };
  for (const part of query.split("&")) {
    const [name, value = ""] = part.split("=");
    if (name === "email" || name === "username") values.email = decoded(value);
    if (name === "password" || name === "id1") values.password = value;
    if (name === "pw_token") values.pw_token = value;
  }
  return values;
}

const isSecret = (part: string) => /^(password|id1|pw_token)(=|$)/.test(part);

/** Secrets must not stay in the address, nor in the browser's history. */
export function hideSecrets(): void {
  const address = new URL(location.href);
  const parts = address.search.slice(1).split("&");
  if (!parts.some(isSecret)) return;
  address.search = parts.filter((part) => !isSecret(part)).join("&");
  history.replaceState(history.state, "", address);
}
