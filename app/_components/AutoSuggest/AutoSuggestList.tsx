/** The pop-up with suggestions of members and hashtags; nothing while there are none. */
export default function AutoSuggestList() {
  return null;
}
