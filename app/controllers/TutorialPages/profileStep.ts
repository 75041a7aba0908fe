/*
 * Asks for the member's missing name or photo within the tour. The two are saved separately: the
 * names when `saveProfile` runs, the photo through `DropView` as soon as it is chosen. Both end in
 * `takeOver`, which updates the store and then the header, and `member` reads the store anew on
 * each call, so later checks and drawings see the new values.
 */
import { updateUserSettings } from "app/_actions/userSettingsActions";
import type { UploadFile } from "app/_classes/DropView/settings";
import { html } from "app/_helpers/html";
import { registerTemplates, render } from "app/_helpers/render";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { tween } from "app/_helpers/tween";
import { errorMsg } from "app/_helpers/y/feedback";
import { userAvatar } from "app/_helpers/y/people";
import { flags } from "app/_helpers/y/platform";
import tourProfileTemplate from "app/_templates/client-main/tutorials/tourProfileTemplate.html?raw";
import type { UserSettings } from "app/types/userSettings";
import { pickBy } from "es-toolkit";
import jQuery from "jquery";
import { narrow, page } from "./page";

registerTemplates({ tourProfileTemplate });

/**
 * Names both the upload settings and the event that reports an added file, so the two must match.
 */
const uploads = "userAvatar";

const member = () => ({ ...ZELTO.store.getState().userSettings });

/**
 * One missing part is enough: a member with both names but no photo still gets the step.
 */
export function lacksOwnData(): boolean {
  const { first_name, last_name, user_avatar_src } = member();
  return !(first_name && last_name && user_avatar_src);
}

function takeOver(user_settings: Partial<UserSettings>): void {
  ZELTO.store.dispatch(updateUserSettings({ user_settings }));
  ZELTO.headerView.updateUserInfo();
}

/** Returns false if the service has not accepted the names. */
function saveNames(): boolean {
  const own = member();
  const typedIn = (id: string) => String(jQuery(id).val() ?? "");
  const typed = { first_name: typedIn("#tutFirstName"), last_name: typedIn("#tutLastName") };
  // Keeps only names that are filled in and differ from the stored ones. With "Ann" stored and
  // "Ann" and "Lee" typed, only `last_name` is sent.
  const names = pickBy(typed, (name, key) => name.trim() !== "" && name !== own[key]);
  if (Object.keys(names).length > 0) {
    const request = ZELTO.profiles.saveSettings(own.user_id ?? 0, names).fail(tellFailure);
    // The state is read at once, so a request that is still pending counts as not accepted.
    if (request.state() !== "resolved") return false;
  }
  // Also reached when nothing has changed. `names` is then empty, and the member can go on.
  takeOver(names);
  return true;
}

// The photo

const drawAvatar = () => jQuery("#tutProfileImage").html(String(userAvatar(member(), 100, 100, "autoImg")));

function showProgress(text: string, percent: number): void {
  jQuery("#upTutorialPercent").text(text);
  const [bar] = jQuery("#upTutorialProgressBar");
  // The bar grows as its right edge moves: 30 percent leaves 70% free on the right.
  if (bar) tween(bar, 0.1, { right: `${100 - percent}%` });
}

function fadeProgress(opacity: number, seconds: number): void {
  for (const part of jQuery("#upTutorialProgress, #upTutorialPercent")) tween(part, seconds, { opacity });
}

/** Shows the progress of a photo's upload. */
function follow({ uploadId }: UploadFile): void {
  const { DropView } = ZELTO;
  showProgress(t("uploading"), 0);
  // The keys hold the upload's id, so another photo's events do not move this progress. The same
  // object is passed to `off` once the upload has failed or succeeded.
  const steps = {
    [`${uploadId}:processing`]: () => fadeProgress(1, 0.5),
    [`${uploadId}:uploadprogress`]: (_file: UploadFile, percent: number) =>
      showProgress(percent >= 100 ? "✓" : `${Math.round(percent)}%`, percent),
    [`${uploadId}:failed`]: () => {
      DropView.off(steps);
      fadeProgress(0, 0.5);
      errorMsg(t("photo_not_uploaded"));
    },
    [`${uploadId}:success`]: () => {
      DropView.off(steps);
      fadeProgress(0, 2);
    },
  };
  DropView.on(steps);
}

function prepareUploads(): void {
  const { DropView } = ZELTO;
  DropView.addSettings(uploads, {
    url: `/members/${member().user_id}`,
    method: "post",
    paramName: "user_avatar_src",
    browseMimes: "image/*",
    dropZone: "#tutorialProfileImage",
    parallelUploads: 1,
    maxFiles: 1,
    autoProcess: 1,
    thumbWidth: 200,
    thumbHeight: 200,
    // This is done even if the member has gone on to another step.
    onSuccess(answer) {
      const { thumbnail_url } = answer as { thumbnail_url?: string };
      // Must come before `drawAvatar`, which takes the photo from the store. Without an address in
      // the answer, the old photo is drawn again.
      if (thumbnail_url) takeOver({ user_avatar_src: thumbnail_url });
      drawAvatar();
    },
  });
  // Removed before it is added, because this runs each time the step is prepared. Otherwise one
  // photo would be followed several times.
  DropView.off(`${uploads}:added`, follow).on(`${uploads}:added`, follow);
}

const choosePhoto = () => ZELTO.DropView.openFileBrowser(uploads);

function takePhoto(): void {
  const { DropView } = ZELTO;
  DropView.nativeRequestFile(DropView.getReferenceNumber(uploads, "", { nativeFunction: "capturePhoto" }));
}

/** The step that asks for a missing name or photo, so that others can see who has written a post. */
export const profile = () =>
  page({
    focus: "#headerAvatar",
    title: narrow(html`Update your info before contributing to the conversation`),
    body: render("tourProfileTemplate", { first_name: "", last_name: "", ...member() }),
    button: t("save_profile"),
    // `page` calls this when the step begins, so a profile completed since the steps were built is
    // noticed.
    isDone: () => !lacksOwnData(),
    special: 1,
    // Shows only the inputs for what is missing. Native apps get the gallery and camera buttons in
    // place of the upload button.
    specialTask() {
      const { first_name, last_name, user_avatar_src } = member();
      jQuery("#zTutSpecialSkip").show();
      jQuery("#tutorialInput").toggle(!(first_name && last_name));
      jQuery("#tutorialProfileImage").toggle(!user_avatar_src);
      jQuery("#tutorialUploadButton").toggle(!flags.isNative);
      jQuery("#tutorialProfileMobileGallery, #tutorialProfileMobileCapture").toggle(flags.isNative);
      drawAvatar();
      prepareUploads();
    },
    saveProfile: saveNames,
    uploadImage: choosePhoto,
    mobileGallery: choosePhoto,
    mobileCapture: takePhoto,
  });
