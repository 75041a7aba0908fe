/*
 * Turns the model of one menu entry into markup, choosing by its type between a section, a link
 * and a plug-in's entry. A section collects the items of ZELTO.navItems that name it as parent and
 * calls generateHtml on each one's view, so sections inside sections are drawn by recursion. The
 * flag hasChats is handed down that path unchanged.
 */
import type { Model } from "app/_helpers/DataLayerOverride";
import { html, type Markup } from "app/_helpers/html";
import { decodeEntities } from "app/_helpers/y/format";
import type { NavEntry } from "app/types/menu";
import { View } from "./View";

type Entry = Partial<NavEntry>;

/**
 * For these keys hasChats alone decides: without a chat the section stays hidden even if it has
 * entries.
 */
const chatSections = ["chatsSection", "directMessagesSection"];

const glyph = (name: string) => html`<i class="fa-trayIcon fa ${name}" aria-hidden="true"></i>`;

function linkIcon({ icon, iconSrc, iconFa = "" }: Entry): Markup {
  // The order matters: icon wins over iconSrc, and iconFa counts only if both are missing.
  if (icon) return html`<div class="trayIcon" id="${icon}"></div>`;
  if (!iconSrc) return glyph(iconFa);
  return html`<div class="trayIcon"><img src="${iconSrc}" width="25" height="25" alt=""></div>`;
}

/** Draws an entry of the older left menu: a link, or a section with all its entries. */
export class NavListItem extends View {
  declare model: Model<Entry>;

  /** The sections for chats are shown as soon as the member has a chat, even if they are empty. */
  generateHtml(hasChats = false): Markup {
    const { type } = this.model.attributes;
    if (type === "section") return this.section(hasChats);
    if (type === "link") return this.link();
    return type === "plugin" ? this.plugin() : html``;
  }

  private get title(): string {
    return decodeEntities()(this.model.attributes.title);
  }

  private section(hasChats: boolean): Markup {
    const { uid = "", id, expand } = this.model.attributes;
    const content = ZELTO.navItems
      .filter((item) => item.get("parent") === uid)
      .map(({ view }) => view.generateHtml(hasChats));
    // Content is compared as text, so a section whose children all draw nothing disappears as
    // well.
    const isShown = chatSections.includes(uid) ? hasChats : String(html`${content}`) !== "";
    if (!isShown) return html``;
    // Only the string "0" folds a section; a missing value leaves it open.
    const isFolded = expand === "0";
    return html`<div class="navSection" id="${id || `${uid}NavHeader`}">
      <div class="navSectionHeader${isFolded && " navSectionCollapsed"}">
        <div class="navArrow"><i class="fa fa-chevron-${isFolded ? "right" : "down"}" aria-hidden="true"></i></div>
        <div class="updateMarker"></div>
        <button type="button" class="navHeaderTitle" aria-expanded="${String(!isFolded)}">${this.title}</button>
      </div>
      <div class="navSectionContents"${isFolded && html` style="display: none"`}>${content}</div>
    </div>`;
  }

  private link(): Markup {
    const { attributes } = this.model;
    const { uid, id, href, loopType } = attributes;
    // Without an id, the uid "Home" gives "navLinkHome".
    return html`<a class="navLink" data-type="${loopType}" id="${id || `navLink${uid}`}"${href && html` href="${href}"`}>${linkIcon(attributes)}${this.title}</a>`;
  }

  /** A plug-in's entry is no link that the browser could follow: the plug-in decides what opens. */
  private plugin(): Markup {
    const { id, href, iconFa, style } = this.model.attributes;
    // Without iconFa the box stays empty, and the entry's style has to bring the picture, as a
    // background for instance.
    const icon = iconFa ? glyph(iconFa) : html`<div class="trayIcon" id="${id}Icon" style="${style}"></div>`;
    return html`<div class="navLink pluginLink" role="link" tabindex="0" data-type="plugin" id="${id}"${href && html` href="${href}"`}>${icon}${this.title}</div>`;
  }
}
