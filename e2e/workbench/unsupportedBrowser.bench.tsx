/*
 * Draws the warning for unsupported browsers in a box as high as the window.
 */
import { UnsupportedBrowserWarning } from "app/_components/UnsupportedBrowserWarning";

export default function UnsupportedBrowserBench() {
  return (
    <div style={{ height: "100vh" }}>
      <UnsupportedBrowserWarning appIcon="brevanta" />
    </div>
  );
}
