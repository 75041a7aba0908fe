import { openAddress } from "app/_helpers/addresses";
import { flags } from "app/_helpers/y/platform";

/**
 * Whether a file may hold script: pages, pictures and documents of some types, and every type for which a browser would
 * guess a page from the content.
 */
const mayHoldScript = (type: string) =>
  !/^[\w.+-]+\/[\w.+-]+/.test(type) || /html|svg|xml|unknown|multipart/i.test(type);

function download(file: File, address: string): void {
  const link = document.createElement("a");
  link.href = address;
  link.download = file.name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(address), 60_000);
}

/**
 * Opens a file from outside. Files that may hold script are downloaded: in a window of the app's own origin the script
 * would have the app's rights.
 */
export function openFile(file: File): void {
  const { writeToLocalAndLaunchFile } = window.zelBridge;
  if (flags.isNative && writeToLocalAndLaunchFile) {
    writeToLocalAndLaunchFile(file, file.type, file.name);
    return;
  }
  const address = URL.createObjectURL(file);
  if (mayHoldScript(file.type)) download(file, address);
  else openAddress(address);
}
