import { View } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { showBusy } from "app/_helpers/showBusy";
import { tellFailure } from "app/_helpers/tellFailure";
import { attributeRow, attributesSection } from "app/_templates/admin/syncDashboard";
import type { SyncSetting, UserAttributeMapping } from "app/types/directorySync";
import { sendSetting } from "./sendSetting";

/** The names of the profile's fields, in their order. */
const profileFields = (): string[] =>
  (ZELTO.forms.get(ZELTO.appSettings?.profile_form_id ?? 0)?.get("fields") ?? []).map(({ name }) => name);

/** The directory attributes that a sync copies into members' profiles. Each change is saved at once. */
export class AttributeMappings extends View {
  private readonly syncId: number;
  private mappings: UserAttributeMapping[] = [];

  constructor(el: HTMLElement, { sync_setting_id, user_attributes }: SyncSetting) {
    super({ el });
    this.syncId = sync_setting_id;
    this.$el.html(String(attributesSection()));
    this.draw(user_attributes);
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap #syncAddNewAttribute": () => ZELTO.addNewAttributeModal.loadModal(this.freeFields()),
      "tap #navigateToGroupMap": () => ZELTO.memberManagement.showTab("mapping"),
      "tap .uAControlButton": this.drop,
    };
  }

  private freeFields(): string[] {
    return profileFields().filter((name) => !this.mappings.some((each) => each.zelto_field_name === name));
  }

  private draw(mappings: UserAttributeMapping[] | null = []): void {
    this.mappings = mappings ?? [];
    this.$("#attributeRows").html(String(html`${this.mappings.map(attributeRow)}`));
    this.$("#syncAddNewAttribute").toggle(this.freeFields().length > 0);
  }

  private async change(method: "POST" | "DELETE", mapping: UserAttributeMapping): Promise<void> {
    const reply = await sendSetting("user_attributes", method, mapping, this.syncId);
    const [sync] = reply?.sync_settings ?? [];
    if (sync) this.draw(sync.user_attributes);
  }

  /** Adds a mapping. Rejects if the service has refused it. */
  add(mapping: UserAttributeMapping): Promise<void> {
    return this.change("POST", mapping);
  }

  private async drop({ currentTarget }: JQuery.TriggeredEvent): Promise<void> {
    const { attribute, field } = currentTarget.dataset;
    const setBack = showBusy(currentTarget);
    try {
      await this.change("DELETE", { zelto_field_name: field, ad_field_name: attribute });
    } catch (failure) {
      tellFailure(failure);
      setBack();
    }
  }
}
