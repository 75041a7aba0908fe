// These modules act when they are loaded, and each uses the ones before it.
import "app/_helpers/browserInfo";
import "app/_helpers/CustomPolyfill";
import y from "app/_helpers/y";
import "app/_helpers/DomLibrarySetup";
import "app/_classes/zelBridge";
import "app/_helpers/MobileLoadCheck";

import "app/_css/index.css";
import { phoneShell } from "app/_helpers/phoneShell";
import { isDesktopApp } from "app/_helpers/y/platform";
import { BrevantaApp } from "./BrevantaApp";

// The bridge's code is fetched while the page and its shell get ready.
const inShell = phoneShell.isPresent() || isDesktopApp();
const bridge = inShell ? import("app/_classes/ZeltoNativeBridge") : undefined;

async function ready(): Promise<void> {
  const nothing = () => {};
  window.console ??= { log: nothing } as unknown as Console;
  window.d___ = nothing;
  window.p = nothing;

  const app = new BrevantaApp();
  window.ZELTO = app as BrevantaApp & Zelto;
  window.zelto = window.ZELTO;
  window.brevanta = window.ZELTO;
  ZELTO.y = y;
  ZELTO.tfunc = y;

  // Headers that were kept may have old keys: the service's cookies and the shell can bring new ones.
  y.dropHeaderCache();
  y.syncCookiesToLocalStorage();
  if (bridge) {
    const { ZeltoNativeBridge } = await bridge;
    ZELTO.nativeBridge = new ZeltoNativeBridge();
    ZELTO.nativeBridge.init();
  }
  app.init();
}

if (phoneShell.isPresent()) document.addEventListener("deviceready", ready, { once: true });
else if (document.readyState === "loading") document.addEventListener("DOMContentLoaded", ready, { once: true });
else ready();
