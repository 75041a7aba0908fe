import { View } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { userAvatar } from "app/_helpers/y/people";
import { flags, MOBILE } from "app/_helpers/y/platform";
import type { Loop } from "app/_models/Loop";
import { type Choice, selectBoxOf } from "app/adapters/selectBox";
import { beginPost, fillEditor } from "app/controllers/PostEditView/fillEditor";
import jQuery from "jquery";
import "app/_css/loop-view/private-messages.css";

type Id = number | string;

/** A member in any of the forms that records have. Plug-ins pass them, too. */
interface Recipient {
  user_id?: Id;
  display_user_name?: string;
  alias?: string;
  user_avatar_src?: string;
}

interface MessageOptions {
  fromContactButton?: 1;
  setLoopId?: Id;
}

/** Milliseconds until the editor is ready. */
const openingTime = 250;

const toChoice = ({ user_id, user_avatar_src: avatar = "" }: Recipient, text = ""): Choice => ({
  id: String(user_id),
  text,
  avatar,
});

/** From a list of members, those without an id or a name are left out. */
function toChoices(members: Recipient | Recipient[]): Choice[] {
  if (!Array.isArray(members)) return [toChoice(members, members.display_user_name)];
  return members.flatMap((member) => {
    const name = [member.display_user_name, member.alias].find((each) => each?.trim());
    return member.user_id && name ? [toChoice(member, name)] : [];
  });
}

/** Adds each member once. Does nothing if the editor has no field for recipients. */
function addRecipients(choices: Choice[]): void {
  const [field] = jQuery<HTMLInputElement>("#postPMTo");
  const box = field && selectBoxOf(field);
  for (const choice of choices) box?.add(choice);
}

/**
 * Opens the editor with a message to certain members. In rooms that have only private messages, it also replaces the
 * room's page.
 */
export class PrivateMessages extends View {
  constructor() {
    super({ el: document.body });
    this.listenTo(ZELTO.hooks, "loopView:render", (_suffix: string, _id: Id, room: Loop) => this.loopMod(room));
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap .pmButton": this.showMembers,
      // The editor itself adds the members of the room.
      "tap #infoViewContent #startNewPM": () => ZELTO.postEditView.loadEditorNew(1),
    };
  }

  loadInMember(members: Recipient | Recipient[], title = "", body = "", options: MessageOptions = {}): void {
    beginPost(1, options, () => {
      setTimeout(() => addRecipients(toChoices(members)), openingTime);
      if (title) fillEditor(title, body);
    });
  }

  /** Adds all members of a room as recipients. The editor calls this in rooms of private messages. */
  async loadInPMppl(roomId: Id): Promise<void> {
    jQuery("#pmTab").trigger("tap");
    try {
      const path = `/loops/${roomId}/members.json?fields=email,user_id,user_avatar_src`;
      const { members } = await requestOrThrow<{ members: (Recipient & { email: string })[] }>(path);
      addRecipients(members.map((member) => toChoice(member, member.email)));
    } catch (failure) {
      tellFailure(failure);
    }
  }

  /** Replaces the page of a room that has private messages only. */
  private loopMod(room: Loop): void {
    const { visibility, members = [] } = room.attributes;
    if (visibility !== "private_posts") return;
    const avatars = members.map(
      (member) => html`<a class="appLink" href="/members/${member.user_id}/profiles">${userAvatar(member, 48, 48)}</a>`,
    );
    const button = html`<button type="button" id="startNewPM" class="button">${t("pm_start")}</button>`;
    jQuery("#infoViewContent").html(
      String(html`<div id="pmPanel"><div id="pmInfo"><div id="pmInfoBox">${avatars}</div>${button}</div></div>`),
    );
  }

  /** Opens the pane for the link of a private post, which the list covers on phones. */
  private showMembers(): void {
    if (flags.device === MOBILE) setTimeout(() => ZELTO.tweens.onInfo(), openingTime);
  }
}

declare global {
  interface Zelto {
    privateMessages: PrivateMessages;
  }
}
