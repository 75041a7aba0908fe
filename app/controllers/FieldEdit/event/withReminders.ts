import type { Mixable } from "app/_classes/mixins";
import { reminderRow } from "app/_templates/post-edit/fields-for-edit/reminderRow";
import type { FieldEditBase } from "app/controllers/FieldEdit/FieldEditBase";
import jQuery from "jquery";

type Event = JQuery.TriggeredEvent;
type Reminders = (number | string)[];

const usualReminder = 120;

const rowOf = ({ currentTarget }: Event) => jQuery(currentTarget).closest(".remindSelectWrapper");

/** The reminders that attendees of an event get. */
export const withReminders = <Base extends Mixable<FieldEditBase>>(base: Base) =>
  class extends base {
    override handlers() {
      return {
        ...super.handlers(),
        "change .reminderSelect": this.reminderSelectChanged,
        "beforeinput .customReminderSelect": this.refuseLetters,
        "input .customReminderSelect": this.countHours,
        "tap .customReminderSelectPlus": this.addNewReminder,
        "tap .removeReminder": this.removeReminder,
      };
    }

    /** Only members who have answered are reminded, so the post needs a field for answers. */
    hasAttendees(): boolean {
      const fields = ZELTO.forms.get(this.options.settings.form_id)?.get("fields") ?? [];
      return fields.some(({ type }) => type === "viewer_input");
    }

    /** New events start with a reminder. A published event without reminders was meant to have none. */
    firstReminders(): Reminders {
      return ZELTO.postEditView.editing ? [] : [usualReminder];
    }

    /** The chosen reminders without repetitions: a preset as the text of its option, others as a number of minutes. */
    readReminders(): Reminders {
      const rows = this.$(".remindSelectWrapper").get();
      const reminders = rows.map((row) => {
        const preset = String(jQuery(row).find(".reminderSelect").val());
        const hours = jQuery(row).find(".customReminderSelect");
        return preset === "custom" ? Number(hours.attr("data-minutes") ?? 60 * Number(hours.val())) : preset;
      });
      return [...new Set(reminders)];
    }

    reminderSelectChanged(event: Event): void {
      const isCustom = event.currentTarget.value === "custom";
      rowOf(event).find(".customReminderSelectWrapper").prop("hidden", !isCustom);
      this.countHours(event);
    }

    /** A stored reminder keeps its exact minutes until its row is changed. From then on the typed hours count. */
    private countHours(event: Event): void {
      rowOf(event).find(".customReminderSelect").removeAttr("data-minutes");
    }

    private refuseLetters({ originalEvent }: Event): void {
      const { data } = originalEvent as InputEvent;
      if (data && /\D/.test(data)) originalEvent?.preventDefault();
    }

    addNewReminder(): void {
      this.$("#reminderPh").append(String(reminderRow(usualReminder)));
      this.markDirty();
    }

    removeReminder(event: Event): void {
      rowOf(event).remove();
      this.markDirty();
    }
  };
