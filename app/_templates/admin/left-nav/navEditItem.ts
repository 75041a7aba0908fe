/** The rows of the classic menu's editor, a template a kind of entry. */

const pencil = `<i class="navEditEntry fa fa-pencil"></i>`;
const dimBox = `<div class="navDimBox"></div>`;

/**
 * The first of icon, iconSrc and iconFa that is set decides the image. An entry with none of them
 * gets no icon element.
 */
const ownIcon = `
  <% if (obj.icon) { %>
    <div class="trayIcon" id="{{ icon }}"></div>
  <% } else if (obj.iconSrc) { %>
    <img class="trayIcon" src="{{ iconSrc }}" width="34" height="34" alt="" style="background: #ccc">
  <% } else if (obj.iconFa) { %>
    <i class="fa-trayIcon fa {{ iconFa }}"></i>
  <% } %>`;

/**
 * The uid stands in for a missing id, so the element id is never left without a suffix as long as
 * one of them is set. Without an href the anchor has no target.
 */
const link = `${pencil}${dimBox}
<a class="navLink" id="navEdit{{ obj.id || uid }}"<% if (obj.href) { %> href="{{ href }}"<% } %>>${ownIcon}{{ title }}</a>`;

/**
 * Only the string "0" closes a section: a number 0 or a missing expand leaves it open. The empty
 * element at the end carries the uid, so that sections don't share it.
 */
const section = `${pencil}${dimBox}
<% const isClosed = obj.expand === "0"; %>
<div class="navSectionHeader{{ isClosed ? " navSectionCollapsed" : "" }}">
  <i class="navArrow fa fa-chevron-{{ isClosed ? "right" : "down" }}"></i>
  <div class="navTitleEdit">{{ title }}</div>
</div>
<div id="navChildren{{ uid }}"></div>`;

const unsorted = `${dimBox}<div class="navUnsorted">New &amp; {{ title }} will go here</div>`;

/**
 * The icon's element id is the plugin's id followed by "Icon", so both change together.
 */
const plugin = `${pencil}${dimBox}
<div class="navLink pluginLink" id="{{ obj.id }}"<% if (obj.href) { %> href="{{ href }}"<% } %>>
  <% if (obj.iconFa) { %>
    <i class="fa-trayIcon fa {{ iconFa }}"></i>
  <% } else { %>
    <div class="trayIcon" id="{{ obj.id }}Icon" style="{{ obj.style }}"></div>
  <% } %>
  {{ title }}
</div>`;

const sectionEnd = `${dimBox}<div class="navSubEnd"></div>`;

/**
 * Links and chats share one string, so a change to it alters both.
 */
export const navEditItemTemplates = {
  linkTemplate: link,
  chatTemplate: link,
  sectionTemplate: section,
  unsortedTemplate: unsorted,
  pluginTemplate: plugin,
  sectionEndTemplate: sectionEnd,
};
