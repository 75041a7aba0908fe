/**
 * The client's own texts, for which the service's language map has no phrase. They are looked up like all phrases,
 * `t("reload")`, and a language map that has the key wins.
 */
export const ownTexts = {
  reload: "Reload",
  part_not_loaded: "This part of the app could not be loaded.",
  published_meanwhile: "This post was published meanwhile. Replace its text?",
  changes_restored: "We restored your unsaved changes.",
  file_too_big: "%{name} is too big to upload. A file can have up to %{size}.",
  photo_not_uploaded: "The photo could not be uploaded. Please try again.",
  choose_another_file: "Choose another file",
  storage_blocked:
    "Your browser stores no data for this app. Please allow its cookies and site data, then log in again.",
  join_in_phone_app: "Please use the phone app to join.",
  nobody_chosen: "Nobody is chosen for “%{name}” yet.",
  nobody_reports: "Nobody reports to you.",
  category_in_itself: "A category cannot be placed inside itself",
  save_and_close: "Save & Close",
  suggestions: "Suggestions",
  skip_to_content: "Skip to content",
  messages: "Messages",
  pages: "Pages",
  page_number: "Page %{smart_count}",
  previous_page: "Previous page",
  next_page: "Next page",
  details_of: "Details of %{name}",
  refresh: "Refresh",
  start: "Start",
  pause: "Pause",

  // The tools of the rich-text editor
  editor_bold: "Bold",
  editor_italic: "Italic",
  editor_underline: "Underline",
  editor_font_size: "Font size",
  editor_numbers: "Numbered list",
  editor_bullets: "Bulleted list",
  editor_rule: "Insert horizontal line",
  editor_undo: "Undo",
  editor_redo: "Redo",
  editor_source: "HTML source",
  editor_link: "Insert link",
  editor_link_address: "URL",
  editor_link_text: "Text",
  editor_link_tab: "Open in new tab",
  editor_unlink: "Unlink",
  editor_color: "Text color",
  editor_color_remove: "Remove color",
  editor_black: "Black",
  editor_orange: "Orange",
  editor_green: "Green",
  editor_blue: "Blue",
  editor_red: "Red",
  editor_purple: "Purple",
};

/** One of the client's own texts, also before the first settings and their phrases have arrived. */
export const ownText = (key: keyof typeof ownTexts) => window.ZELTO?.___?.t(key) ?? ownTexts[key];
