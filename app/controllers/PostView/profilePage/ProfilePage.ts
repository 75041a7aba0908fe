import type { Profile } from "app/_models/Profile";
import { type Host, ProfilePageBase } from "./ProfilePageBase";
import { withAdministration } from "./withAdministration";
import { withGroups } from "./withGroups";
import { withLists } from "./withLists";
import { withMember } from "./withMember";
import { withPictures } from "./withPictures";
import { withTours } from "./withTours";

const Member = withTours(withLists(withPictures(withMember(ProfilePageBase))));

/** A member's page that has just been drawn. */
export class ProfilePage extends withAdministration(withGroups(Member)) {
  constructor(place: HTMLElement, profile: Profile, host: Host) {
    super(place, profile, host);
    this.begin();
    this.showAddresses();
  }

  /** The member's e-mail addresses are a separate screen inside the page. */
  private showAddresses(): void {
    const [box] = this.$("#emailSettingsContent");
    if (box && this.viewer.mayChange) ZELTO.emailSettingsView.setElement(box).render(this.userId, true);
  }
}
