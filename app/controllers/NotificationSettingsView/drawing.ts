/*
 * Builds the markup of the notification settings as a string. Importing the module registers the
 * template, and `drawSettings` then renders it from the settings and language it is given,
 * together with the member's chat rooms and the available languages, which it reads from `ZELTO`.
 * It changes neither its arguments nor the store, so a later change shows only after drawing
 * again.
 */
import { t } from "app/_helpers/translator";
import "app/_css/settings/pane.css";
import "app/_css/settings/notification.css";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { registerTemplates, render } from "app/_helpers/render";
import notificationSettingsTemplate from "app/_templates/settings/notificationSettingsTemplate.html?raw";
import type { NotificationSettings } from "app/types/inbox";

registerTemplates({ notificationSettingsTemplate });

interface Action {
  name: keyof NotificationSettings;
  phrase: string;
  /** The entry has a link to the member's subscriptions. */
  isSubscription?: true;
}

const actions: Action[] = [
  { name: "subscribed_search", phrase: "notification_sub_search", isSubscription: true },
  { name: "subscribed_members", phrase: "notification_sub_member", isSubscription: true },
  { name: "subscribed_posts", phrase: "notification_sub_posts", isSubscription: true },
  { name: "subscribed_loops_folders", phrase: "notification_sub_loops", isSubscription: true },
  { name: "added_to_loop", phrase: "notification_add_loop" },
  { name: "mentions", phrase: "mentions" },
  { name: "likes", phrase: "likes" },
];
/**
 * Kept apart from `actions`, because it is appended only for members who are in a chat room.
 */
const chat: Action = { name: "chat", phrase: "notification_sub_chats", isSubscription: true };

/** The choices for the minutes after which the member is notified of an unread chat message. */
const delays = [0, 1, 2, 5, 15, 20, 30];

/** If the member is in only one chat room, the service sends its id instead of a list. */
function hasChats(): boolean {
  const { realtime_loops: rooms } = ZELTO.store.getState().userSettings;
  // An empty list counts as no chats, and so does a missing value. A single id is tested by its
  // type, not by its truth.
  return Array.isArray(rooms) ? rooms.length > 0 : typeof rooms === "number";
}

export function drawSettings(settings: Partial<NotificationSettings>, language: string): string {
  // Decides both the chat row and the choice of delays, so the two appear or disappear together.
  const isInChats = hasChats();
  const languages = ZELTO.availableLanguages ?? [];
  // Zero minutes is falsy and therefore reads as "immediately" instead of a count. Languages are
  // offered only if there are at least two. `language` must have the form code-region to match:
  // code "en" and region "US" give "en-US", while "en" alone would leave no language chosen.
  return render("notificationSettingsTemplate", {
    settings,
    actions: isInChats ? [...actions, chat] : actions,
    delays: (isInChats ? delays : []).map((minutes) => ({
      value: minutes,
      text: minutes ? t("inChatNotifOps", { smart_count: minutes }) : t("immediately"),
      isChosen: looselyEqual(minutes, settings.inactiveChatMsg),
    })),
    languages: (languages.length > 1 ? languages : []).map(({ code, region, language: name }) => ({
      value: `${code}-${region}`,
      text: `${name} (${code}-${region})`,
      isChosen: `${code}-${region}` === language,
    })),
  });
}
