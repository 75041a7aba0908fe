import { hexToRGBA } from "app/_helpers/y/format";

interface Look {
  background: string;
  border?: string;
  text?: string;
}

const faded = ["Not Attending", "Past Event", "At Capacity", "Closed"];

const withOpacity = (colour: string, opacity: string) =>
  colour.startsWith("#") ? hexToRGBA(colour, opacity) : colour.replace("rgb(", "rgba(").replace(")", `, ${opacity})`);

/**
 * The background of an event by the member's answer to it: pale if nothing is left to do, striped if an answer is
 * missing.
 */
export function lookOf(status: string | undefined, colour: string): Look | undefined {
  if (status === "No Response") {
    const [full, light] = ["1", ".8"].map((opacity) => withOpacity(colour, opacity));
    return { background: `repeating-linear-gradient(-55deg, ${full}, ${full} 5px, ${light} 5px, ${light} 10px)` };
  }
  if (!faded.includes(status ?? "")) return undefined;
  const pale = withOpacity(colour, ".1");
  return { background: pale, border: pale, text: "#333333" };
}
