// @vitest-environment jsdom
import { createTranslator } from "app/_helpers/translator";
import { act } from "react";
import { createRoot } from "react-dom/client";
import { renderToString } from "react-dom/server";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { useAppSettings } from "./index";
import { withSettingsAsyncProvider } from "./SettingsContext";

vi.mock("app/_helpers/translator", async (original) => {
  const real = await original<typeof import("app/_helpers/translator")>();
  return {
    createTranslator(phrases: Record<string, string>, locale?: string) {
      if (phrases.hello === "refused") throw new Error("No phrase");
      return real.createTranslator(phrases, locale);
    },
  };
});

const AppName = () => useAppSettings().app_name;
const Screen = withSettingsAsyncProvider(({ settings }) => (
  <>
    <AppName /> {settings.theme.color.primary}
  </>
));

beforeEach(() => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  window.ZELTO = { ___: createTranslator({ hello: "Hello" }, "en") } as unknown as Zelto;
});
afterEach(() => vi.unstubAllGlobals());

async function shown(answer: object): Promise<string> {
  vi.stubGlobal("fetch", async () => Response.json(answer));
  const box = document.createElement("div");
  const root = createRoot(box);
  act(() => root.render(<Screen />));
  expect(box.querySelector("img")?.alt).toBe("Loading");
  await act(async () => new Promise((resolve) => setTimeout(resolve)));
  return `${box.textContent} | ${ZELTO.___.t("hello")}`;
}

test.each([
  [
    { app_settings: { app_name: "Acme", theme_color_a: "#102030" }, language_map: { hello: "Hallo" } },
    "Acme #102030 | Hallo",
  ],
  [{ language_map: { hello: "Hallo" } }, "Error when loading settings. | Hallo"],
  [{ app_settings: { app_name: "Acme" }, language_map: { hello: "refused" } }, "Acme #268fce | Hello"],
  [{ error: "Out of order" }, "Error when loading settings. | Hello"],
])("settings %j show as %s", async (answer, text) => {
  expect(await shown(answer)).toBe(text);
});

test("settings are refused where nobody provides them", () => {
  expect(() => renderToString(<AppName />)).toThrow(
    "You need to set up SettingsProvider in Root Application and handle Loading and Error states",
  );
});
