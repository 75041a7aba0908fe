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

/** As any record brings a member; plug-ins send them too. */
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

/** The editor has set itself up by then. */
const openingTime = 250;

const toChoice = ({ user_id, user_avatar_src: avatar = "" }: Recipient, text = ""): Choice => ({
  id: String(user_id),
  text,
  avatar,
});

/** Of several members those without an id or a name are left out. */
function toChoices(members: Recipient | Recipient[]): Choice[] {
  if (!Array.isArray(members)) return [toChoice(members, members.display_user_name)];
  return members.flatMap((member) => {
    const name = [member.display_user_name, member.alias].find((each) => each?.trim());
    return member.user_id && name ? [toChoice(member, name)] : [];
  });
}

/** Each member once, and nobody where the editor has no box for recipients. */
function addRecipients(choices: Choice[]): void {
  const [field] = jQuery<HTMLInputElement>("#postPMTo");
  const box = field && selectBoxOf(field);
  for (const choice of choices) box?.add(choice);
}

/** Opens the editor on a message to certain members, and takes the place of a room's page where there is nothing else. */
export class PrivateMessages extends View {
  constructor() {
    super({ el: document.body });
    this.listenTo(ZELTO.hooks, "loopView:render", (_suffix: string, _id: Id, room: Loop) => this.loopMod(room));
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap .pmButton": this.showMembers,
      // The editor finds out by itself who is in the room.
      "tap #infoViewContent #startNewPM": () => ZELTO.postEditView.loadEditorNew(1),
    };
  }

  loadInMember(members: Recipient | Recipient[], title = "", body = "", options: MessageOptions = {}): void {
    beginPost(1, options, () => {
      setTimeout(() => addRecipients(toChoices(members)), openingTime);
      if (title) fillEditor(title, body);
    });
  }

  /** The editor asks for it in a room of private messages: they go to all of its members. */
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

  /** A room of private messages has no page of its own. */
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

  /** On a phone the list covers what the link of a private post leads to. */
  private showMembers(): void {
    if (flags.device === MOBILE) setTimeout(() => ZELTO.tweens.onInfo(), openingTime);
  }
}

declare global {
  interface Zelto {
    privateMessages: PrivateMessages;
  }
}
