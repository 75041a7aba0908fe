/*
 * Builds the steps of the tour for new members and starts them. `stepsForMember` picks the steps
 * by device and by what the member's profile lacks, and `begin` registers them in that order. The
 * caller must store the list in `ZELTO.tutorialPages.tutorials` before a step begins, because each
 * step finds its dot by its place there.
 */
import { html } from "app/_helpers/html";
import { phrase } from "app/_helpers/phrase";
import { t } from "app/_helpers/translator";
import { flags, MOBILE } from "app/_helpers/y/platform";
import { foldMenu } from "app/controllers/ZeltoTutorials/foldMenu";
import type { TutorialStep } from "app/controllers/ZeltoTutorials/TourBase";
import { narrow, page } from "./page";
import { lacksOwnData, profile } from "./profileStep";

const appName = () => ZELTO.appSettings?.app_name ?? "";
const hasOnePane = () => flags.isNative || flags.device === MOBILE;

function welcome(): TutorialStep {
  const { app_icon_url } = ZELTO.appSettings ?? {};
  const icon = app_icon_url && html`<img id="zTutIcon" src="${app_icon_url}" width="50" height="50" alt="">`;
  return page({
    close: "no_thanks",
    title: html`<div class="tutorialsHeader">${phrase("tutorial_welcome")}
      <div class="tutorialsApp">${icon}<span id="zTutIconLabel">${appName()}</span></div></div>`,
    body: narrow(html`${appName()} ${phrase("tutorial_desc")}
      <div class="tutorialBottonTxt">${phrase("tutorial_lets")}</div>`),
    button: t("start_tour"),
  });
}

const welcomeOnPhone = () =>
  page({
    close: "no_thanks",
    title: html`Welcome to ${appName()}!`,
    body: narrow(html`${phrase("tutorial_alt_home")}<div>or</div>${phrase("tutorial_alt_body")}`),
    button: t("start_tour"),
  });

/**
 * `page` also takes `focus` as the needed element, so the step is skipped if that element is not
 * visible.
 */
const explain = (focus: string, key: string) => page({ focus, body: narrow(phrase(key)) });

/**
 * Does nothing without a room or a form to write with. The tray then stays closed, and `create` is
 * skipped.
 */
function openEditor(): void {
  const mayWrite = ZELTO.loops.length > 0 && ZELTO.forms.formsAllowedToCreate().length > 0;
  if (mayWrite) ZELTO.postEditView.loadEditorNew();
}

const closeEditor = () => ZELTO.postEditView.closeEditor();

/**
 * `init` runs before `page` looks for the tray, so the editor can open in time for that check.
 */
const create = () =>
  page({
    focus: "#headerNewPost",
    needs: "#postEditTrayBox",
    body: narrow(phrase("tutorial_create")),
    init: openEditor,
    clear: closeEditor,
  });

/**
 * Relies on the editor that `create` has opened, so it must come right after it.
 */
const writePost = () =>
  page({ focus: "#postEditTrayBox", body: narrow(phrase("tutorial_create_cont")), cleanup: closeEditor });

const search = () =>
  page({
    focus: "#searchIcon",
    body: narrow(html`You can also search by keyword if you're not sure where to find a topic`),
  });

const finish = () =>
  page({
    focus: "#headerAvatar",
    body: narrow(phrase("tutorial_finish")),
    button: t("finish_tutorial"),
    cleanup: foldMenu,
  });

/**
 * Gives three steps with one pane and six otherwise, plus one if the name or photo is missing.
 */
export const stepsForMember = (): TutorialStep[] => [
  ...(hasOnePane()
    ? [welcomeOnPhone(), search()]
    : [
        welcome(),
        explain("div[data-key='yh']", "tutorial_home"),
        explain("div[class*='mainCategoryContainer']", "tutorial_rooms"),
        create(),
        writePost(),
      ]),
  ...(lacksOwnData() ? [profile()] : []),
  finish(),
];

export function begin(steps: TutorialStep[]): void {
  // `navFreeze` counts only outside phones. A menu that is held open needs no expanding.
  const isHeldOpen = flags.device !== MOBILE && ZELTO.tweens.navFreeze;
  if (!isHeldOpen && !flags.isNative) ZELTO.tweens.navExpand();
  for (const step of steps) ZELTO.tutorials.register(step, steps.length);
}
