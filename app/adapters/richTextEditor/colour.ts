import { t } from "app/_helpers/translator";
import type { Jodit } from "jodit/esm/jodit.js";

const colours = {
  "#000000": "editor_black",
  "#FF6600": "editor_orange",
  "#008000": "editor_green",
  "#0000FF": "editor_blue",
  "#FF0000": "editor_red",
  "#800080": "editor_purple",
};

/** The tool for the colour of the text. Backgrounds, which come with pasted texts, can only be removed. */
export const colour = {
  icon: "brush",
  tooltip: "Text color",
  popup(editor: Jodit, _current: unknown, close: () => void): HTMLElement {
    const box = document.createElement("div");
    box.className = "textColours";
    const add = (label: string, run: () => void) => {
      const button = document.createElement("button");
      Object.assign(button, { type: "button", title: label, ariaLabel: label });
      // A press on the button must not remove the text's selection.
      button.addEventListener("mousedown", (event) => event.preventDefault());
      button.addEventListener("click", () => {
        close();
        run();
        editor.focus();
      });
      box.append(button);
      return button;
    };
    for (const [code, name] of Object.entries(colours)) {
      add(t(name), () => editor.execCommand("forecolor", false, code)).style.background = code;
    }
    add(t("editor_color_remove"), () => {
      editor.execCommand("forecolor", false, "");
      editor.execCommand("background", false, "");
    }).textContent = "REMOVE";
    return box;
  },
};
