import { add_html_string_to_head } from "app/_helpers/y/page";

declare global {
  interface Zelto {
    /** Shared by plug-in code and the shell, keyed by plug-in name. */
    plugins?: Record<string, unknown>;
  }
}

/**
 * Applies the plug-in code that an app's administrators keep on their service. It is meant to run with the rights of
 * the app: hand it nothing but answers of the app's own service.
 */
export class ZeltoPlugins {
  readonly injectCode: string;
  readonly initCode: string;

  constructor(injectCode: string, initCode: string) {
    this.injectCode = injectCode;
    this.initCode = initCode;
  }

  init(): void {
    add_html_string_to_head(this.injectCode);
    ZELTO.plugins ??= {};
    try {
      // Called as a member of the window, `eval` runs the code in the page's scope and not in this function's.
      // biome-ignore lint/security/noGlobalEval: running the code of the app's own plug-ins is the job
      window.eval(this.initCode);
    } catch (failure) {
      // A plug-in that fails must not keep the app from starting, but its author has to read why.
      reportError(failure);
    }
    ZELTO.hooks.trigger("pluginsLoaded");
  }
}
