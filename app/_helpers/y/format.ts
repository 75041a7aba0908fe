export const monthNames = ["Jan", "Feb", "Mar", "Apr", "May", "June", "July", "Aug", "Sept", "Oct", "Nov", "Dec"];

export const isPositiveInteger = (text: string) => /^\d+$/.test(text);

export function appendParamToUrl(address: string, params: Record<string, string>): string {
  const pairs = Object.entries(params).map(
    ([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value)}`,
  );
  if (pairs.length === 0) return address;
  return `${address}${address.includes("?") ? "&" : "?"}${pairs.join("&")}`;
}

/** The value of the last parameter with that name in the page's address, or null. */
export function findGetParameter(name: string): string | null {
  let found: string | null = null;
  for (const pair of location.search.slice(1).split("&")) {
    const [key, ...value] = pair.split("=");
    if (key === name) found = decodeURIComponent(value.join("="));
  }
  return found;
}

interface Rgb {
  r: number;
  g: number;
  b: number;
}

export function hexToRGB(colour: string): Rgb {
  const channels = /^#?([\da-f]{2})([\da-f]{2})([\da-f]{2})$/i.exec(colour)?.slice(1);
  if (!channels) throw new Error(`Not a colour of six digits: ${colour}`);
  const [r = 0, g = 0, b = 0] = channels.map((channel) => Number.parseInt(channel, 16));
  return { r, g, b };
}

/** The text colour that reads on a background. */
export function getContrast({ r, g, b }: Rgb): "#333" | "#FFF" {
  return Math.round((299 * r + 587 * g + 114 * b) / 1000) > 125 ? "#333" : "#FFF";
}

export const getTextColorFromColor = (colour: string) => getContrast(hexToRGB(colour));
