import type { Jodit } from "jodit/esm/jodit.js";

const colours: Record<string, string> = {
  "#000000": "Black",
  "#FF6600": "Orange",
  "#008000": "Green",
  "#0000FF": "Blue",
  "#FF0000": "Red",
  "#800080": "Purple",
};

/** Colours for the text. Pasted backgrounds can only be taken away. */
export const colour = {
  icon: "brush",
  tooltip: "Text colour",
  popup(editor: Jodit, _current: unknown, close: () => void): HTMLElement {
    const box = document.createElement("div");
    box.className = "textColours";
    const add = (label: string, run: () => void) => {
      const button = document.createElement("button");
      Object.assign(button, { type: "button", title: label, ariaLabel: label });
      // The text keeps its selection.
      button.addEventListener("mousedown", (event) => event.preventDefault());
      button.addEventListener("click", () => {
        close();
        run();
      });
      box.append(button);
      return button;
    };
    for (const [code, name] of Object.entries(colours)) {
      add(name, () => editor.execCommand("forecolor", false, code)).style.background = code;
    }
    add("Remove colour", () => {
      editor.execCommand("forecolor", false, "");
      editor.execCommand("background", false, "");
    }).textContent = "REMOVE";
    return box;
  },
};
