import { openAddress } from "app/_helpers/addresses";
import { flags } from "app/_helpers/y/platform";

/** Pages, pictures and documents that can hold script, and whatever a browser would take for a page by its looks. */
const mayHoldScript = (type: string) =>
  !/^[\w.+-]+\/[\w.+-]+/.test(type) || /html|svg|xml|unknown|multipart/i.test(type);

function download(file: File, address: string): void {
  const link = document.createElement("a");
  link.href = address;
  link.download = file.name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(address), 60_000);
}

/** Opens a file that somebody outside has made. In a window of the app's own origin its script would have the app's rights. */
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
