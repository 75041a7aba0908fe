import _ from "underscore";
import { Markup } from "./html";

declare global {
  interface Window {
    _: typeof _;
  }
}

declare module "underscore" {
  interface UnderscoreStatic {
    getPath: typeof getPath;
    putPath: typeof putPath;
  }
}

/** A path as text has a dot before each step, the first one too: ".content.form". */
type Path = string | string[];
type Fields = Record<string, unknown>;

const stepsOf = (path: Path) => (typeof path === "string" ? path.split(".").slice(1) : path);

/** The value at a path; false where there is none. */
export function getPath(object: unknown, path: Path): unknown {
  let value = object;
  for (const step of stepsOf(path)) {
    if (value === undefined || value === null) return false;
    value = (value as Fields)[step];
  }
  return value === undefined ? false : value;
}

/** Puts a value at a path, and makes the records that are missing on the way. */
export function putPath(object: unknown, path: Path, value: unknown): unknown {
  const [step, ...further] = stepsOf(path);
  if (step === undefined) return value;
  const record = (typeof object === "object" && object !== null ? object : {}) as Fields;
  record[step] = putPath(record[step], further, value);
  return record;
}

_.mixin({ getPath, putPath });

const escapeText = _.escape;
_.escape = (value: unknown) => (value instanceof Markup ? value.text : escapeText(value as string));

/**
 * "<% %>" runs code, "{{ }}" inserts a value: escaped, unless it is `Markup`. "<%= %>" inserts it unescaped; only
 * templates of organisations use it.
 */
_.templateSettings = {
  evaluate: /<%([\s\S]+?)%>/g,
  interpolate: /<%=([\s\S]+?)%>/g,
  escape: /\{\{(.+?)\}\}/g,
};

// Templates and plug-in code use the library as a global of the page.
window._ = _;

interface WithForm {
  content?: { form?: Record<string, { value?: unknown } | undefined> };
}

/** The functions that templates of post rows can call as `funcs`. */
export class templateFuncs {
  private readonly post: WithForm;

  constructor(post: WithForm) {
    this.post = post;
  }

  getField(name: string): unknown {
    return this.post.content?.form?.[name]?.value;
  }
}
