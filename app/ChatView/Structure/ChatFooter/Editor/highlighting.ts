/*
 * Decides whether a pasted text is code and, if so, returns it as markup for a block of code. A
 * cheap pattern turns away plain prose first; the rest goes to highlight.js, which guesses among
 * the languages registered here when the module loads. The guess counts only if a supported
 * language is among its two best, and undefined tells the caller to paste the text as it is.
 */
import hljs from "highlight.js/lib/core";
import abnf from "highlight.js/lib/languages/abnf";
import actionscript from "highlight.js/lib/languages/actionscript";
import ada from "highlight.js/lib/languages/ada";
import angelscript from "highlight.js/lib/languages/angelscript";
import apache from "highlight.js/lib/languages/apache";
import applescript from "highlight.js/lib/languages/applescript";
import asciidoc from "highlight.js/lib/languages/asciidoc";
import autohotkey from "highlight.js/lib/languages/autohotkey";
import avrasm from "highlight.js/lib/languages/avrasm";
import awk from "highlight.js/lib/languages/awk";
import axapta from "highlight.js/lib/languages/axapta";
import basic from "highlight.js/lib/languages/basic";
import ceylon from "highlight.js/lib/languages/ceylon";
import cos from "highlight.js/lib/languages/cos";
import css from "highlight.js/lib/languages/css";
import dart from "highlight.js/lib/languages/dart";
import dts from "highlight.js/lib/languages/dts";
import ebnf from "highlight.js/lib/languages/ebnf";
import elm from "highlight.js/lib/languages/elm";
import erlangRepl from "highlight.js/lib/languages/erlang-repl";
import excel from "highlight.js/lib/languages/excel";
import gml from "highlight.js/lib/languages/gml";
import inform7 from "highlight.js/lib/languages/inform7";
import javascript from "highlight.js/lib/languages/javascript";
import json from "highlight.js/lib/languages/json";
import livecodeserver from "highlight.js/lib/languages/livecodeserver";
import mipsasm from "highlight.js/lib/languages/mipsasm";
import monkey from "highlight.js/lib/languages/monkey";
import nestedtext from "highlight.js/lib/languages/nestedtext";
import nginx from "highlight.js/lib/languages/nginx";
import pgsql from "highlight.js/lib/languages/pgsql";
import php from "highlight.js/lib/languages/php";
import python from "highlight.js/lib/languages/python";
import scss from "highlight.js/lib/languages/scss";
import subunit from "highlight.js/lib/languages/subunit";
import vbnet from "highlight.js/lib/languages/vbnet";
import vim from "highlight.js/lib/languages/vim";
import xml from "highlight.js/lib/languages/xml";

/** The languages that become a block of code. */
const supportedLanguages = { javascript, json, php, python, xml, css, scss, angelscript };

/** Nobody pastes these languages. They catch prose, which resembles one of them more than a supported one. */
const catchingProse = {
  abnf,
  actionscript,
  ada,
  apache,
  applescript,
  asciidoc,
  autohotkey,
  avrasm,
  awk,
  axapta,
  basic,
  ceylon,
  cos,
  dart,
  dts,
  ebnf,
  elm,
  erlangRepl,
  excel,
  gml,
  inform7,
  livecodeserver,
  mipsasm,
  monkey,
  nestedtext,
  nginx,
  pgsql,
  subunit,
  vbnet,
  vim,
};

// The keys become the names that highlightAuto reports, so a result can be looked up in
// supportedLanguages by the same key.
for (const [name, language] of Object.entries({ ...supportedLanguages, ...catchingProse })) {
  hljs.registerLanguage(name, language);
}

/**
 * One such sign anywhere is enough, but a round bracket counts only right after a letter, digit or
 * underscore: "f(x)" passes, "see (below)" doesn't. A square bracket counts only at the start of
 * the text, as in "[1, 2]".
 */
const signOfCode = /[{}<>;=]|\w\(|^\s*[[{]/;

function isJson(text: string): boolean {
  try {
    JSON.parse(text);
    return true;
  } catch {
    return false;
  }
}

/** The text as coloured markup, where it is code. */
export function highlightedCode(text: string): string | undefined {
  if (!signOfCode.test(text)) return undefined;
  const code = text.replaceAll("\t", "  ");
  const { language = "", secondBest, value } = hljs.highlightAuto(code);
  // The runner-up counts too, because short code is easily taken for one of the catching
  // languages: nginx first and css second is still code, nginx first and vim second is prose. A
  // missing guess becomes an empty name, which is no key here.
  const isCode = [language, secondBest?.language ?? ""].some((name) => name in supportedLanguages);
  if (!isCode) return undefined;
  // JSON with names such as "table" is taken for a style sheet.
  return isJson(text) ? hljs.highlight(code, { language: "json" }).value : value;
}
