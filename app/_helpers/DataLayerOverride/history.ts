import { isInShell } from "app/_helpers/y/platform";
import { History, history, type NavigateOptions } from "backbone";

declare module "backbone" {
  interface History {
    /** The current address, without its leading "/" or "#". */
    fragment: string;
    /** True while a route runs because of the browser's own Back or Forward. */
    isTravelling?: boolean;
  }
}

/** The framework's history, with the members that it keeps to itself. */
interface Internals extends Omit<History, "_updateHash"> {
  root: string;
  location: Location;
  history: globalThis.History;
  _usePushState: boolean;
  _wantsHashChange: boolean;
  _updateHash(location: Location, fragment: string, replace: boolean): void;
}

const framework = History.prototype as unknown as Internals;
const { decodeFragment } = framework;

Object.assign(framework, {
  /**
   * Changes the address and, with `trigger`, runs its route, also when the address is the current one: that is how a
   * screen is shown again.
   */
  navigate(this: Internals, address?: string, options?: NavigateOptions | boolean): boolean | undefined {
    if (!History.started) return false;
    const { trigger = false, replace = false } = options === true ? { trigger: true } : options || {};
    const fragment = this.getFragment(address || "");
    if (fragment !== this.fragment) {
      this.fragment = fragment;
      if (isInShell()) {
        this._usePushState = false;
        this._wantsHashChange = true;
      }
      if (this._usePushState) {
        try {
          this.history[replace ? "replaceState" : "pushState"]({}, document.title, this.root + fragment);
        } catch {
          // Browsers refuse too many changes in a row. The screen changes all the same.
        }
      } else {
        this._updateHash(this.location, fragment, replace);
      }
    }
    return trigger ? this.loadUrl(fragment) : undefined;
  },

  /** Addresses of saved searches may hold a lone "%", which cannot be decoded. */
  decodeFragment(this: Internals, fragment: string): string {
    try {
      return decodeFragment.call(this, fragment);
    } catch {
      return fragment;
    }
  },
});

const current = history as unknown as Internals;
const { checkUrl } = current;

// Behind "#" the browser writes blanks and quotes in its own way. That is no new address and must not run the route
// again.
current.checkUrl = (event) => {
  const written = new URL(`#${current.fragment}`, current.location.href).hash;
  if (!current._usePushState && written === current.location.hash) return false;
  current.isTravelling = true;
  try {
    return checkUrl(event);
  } finally {
    current.isTravelling = false;
  }
};
