import type { UploadSettings } from "app/_classes/DropView/settings";
import { requestFailureText } from "app/_helpers/ServiceError";
import { t } from "app/_helpers/translator";
import { confirmMsg, errorMsg } from "./y/feedback";
import { flags } from "./y/platform";

/** Upload settings for one picture, which is sent as soon as it is chosen. */
export const onePicture = {
  method: "post",
  browseMimes: "image/*",
  autoProcess: 1,
  maxFiles: 1,
  onFailure: ({ xhr }) => errorMsg(requestFailureText(xhr)),
} satisfies Partial<UploadSettings>;

function askShell(name: string, variant: string, request: object): void {
  ZELTO.DropView.nativeRequestFile(ZELTO.DropView.getReferenceNumber(name, variant, request));
}

/** Lets the member choose a picture for a place of the upload manager. A phone shows its picture library. */
export function choosePicture(name: string, variant = "images"): void {
  if (!flags.isNative) ZELTO.DropView.openFileBrowser(name);
  else askShell(name, variant, { nativeFunction: "getFileFromLibrary", mediaType: "PICTURE" });
}

/** The same, but a phone also offers its camera. */
export function takeOrChoosePicture(name: string): void {
  if (!flags.isNative) {
    choosePicture(name);
    return;
  }
  const takePhoto = () => askShell(name, "", { nativeFunction: "capturePhoto" });
  const openGallery = () => choosePicture(name, "");
  confirmMsg(t("atom_image"), t("atom_capture"), t("atom_capture"), takePhoto, t("atom_gallery"), openGallery);
}
