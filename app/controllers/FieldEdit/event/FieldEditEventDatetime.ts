import { eventMoments } from "app/_helpers/eventText";
import { readDay } from "app/_helpers/readDay";
import { readTime, writeTime } from "app/_helpers/timeOfDay";
import {
  type EventDrawing,
  type EventInput,
  fieldEditEventDatetime,
} from "app/_templates/post-edit/fields-for-edit/fieldEditEventDatetime";
import type { FieldDrawing } from "app/_templates/post-edit/fields-for-edit/fieldLabel";
import { type DatePicker, datePicker } from "app/adapters/datePicker";
import { type TimePicker, timePicker } from "app/adapters/timePicker";
import { FieldEditBase } from "app/controllers/FieldEdit/FieldEditBase";
import type { EventTimes } from "app/types/posts";
import dayjs, { type Dayjs } from "dayjs";
import { type EventPlan, earliestChoices, type Moment, settled } from "./eventPlan";
import { withReminders } from "./withReminders";
import "app/_css/post-edit/event.css";

const format = "YYYY/MM/DD";
const quarter = 15;
const lastMinute = 24 * 60 - 1;

const momentOf = (time: Dayjs): Moment => ({ day: time.format(format), time: time.hour() * 60 + time.minute() });

/** Today, at the next time that the pickers offer. */
function currentMoment(): Moment {
  const { day, time } = momentOf(dayjs());
  return { day, time: Math.min(Math.ceil(time / quarter) * quarter, 24 * 60 - quarter) };
}

const timeText = (minutes?: number) => (minutes === undefined ? "" : writeTime(minutes));

const textsOf = ({ startDate = "", startTime, endDate = "", endTime }: EventPlan): EventDrawing["texts"] => ({
  startDate,
  startTime: timeText(startTime),
  endDate,
  endTime: timeText(endTime),
});

/** In Unix seconds, by the member's own clock; undefined while the day or the time is missing. */
function secondsAt(day: string | undefined, minutes: number | undefined, seconds = 0): string | undefined {
  if (!day || minutes === undefined) return undefined;
  const hour = Math.floor(minutes / 60);
  const time = dayjs(day)
    .hour(hour)
    .minute(minutes - hour * 60);
  return String(time.second(seconds).unix());
}

/** False also if one of the two is missing. */
const endsAfterStart = ({ start_datetime, end_datetime }: Partial<EventTimes>) =>
  Number(end_datetime) >= Number(start_datetime);

/** When an event begins and ends, and for those who attend: reminders, and whether they can withdraw late. */
export class FieldEditEventDatetime extends withReminders(FieldEditBase) {
  override readonly name = "fieldEditDatetime";
  protected override readonly template = (field: FieldDrawing) => fieldEditEventDatetime(field, this.drawing());
  private pickers?: Record<"startDate" | "endDate", DatePicker> & Record<"startTime" | "endTime", TimePicker>;

  override handlers() {
    return {
      ...super.handlers(),
      "change .startDate": () => this.settle("startDate"),
      "change .startTime": () => this.settle("startTime"),
      "change .endDate": () => this.settle("endDate"),
      "change .endTime": () => this.settle("endTime"),
      "change .allDay": this.allDayTapped,
      change: this.markDirty,
    };
  }

  private drawing(): EventDrawing {
    const stored = this.storedRecord<EventTimes>();
    const { allDayChecked = false, lockout = false, reminders } = stored;
    const moments = eventMoments(stored);
    const start = moments.start ? momentOf(moments.start) : currentMoment();
    const end = moments.end && momentOf(moments.end);
    return {
      texts: textsOf({ startDate: start.day, startTime: start.time, endDate: end?.day, endTime: end?.time }),
      isAllDay: allDayChecked,
      attendance: this.hasAttendees()
        ? { hasLockout: lockout, reminders: reminders ?? this.firstReminders() }
        : undefined,
    };
  }

  override afterRender(): void {
    const input = (name: EventInput) => this.$(`.${name}`).get(0) as HTMLInputElement;
    const earliest = dayjs().format("YYYY-MM-DD");
    this.pickers = {
      startDate: datePicker(input("startDate"), { format, earliest }),
      startTime: timePicker(input("startTime")),
      endDate: datePicker(input("endDate"), { format, earliest }),
      endTime: timePicker(input("endTime")),
    };
    this.limitChoices(this.plan(), currentMoment());
  }

  // Days and times

  /** The days and times that are chosen so far. Texts that cannot be read count as missing. */
  private plan(): EventPlan {
    const text = (name: EventInput) => String(this.$(`.${name}`).val() ?? "");
    const day = (name: EventInput) => readDay(text(name))?.format(format);
    return {
      startDate: day("startDate"),
      startTime: readTime(text("startTime")),
      endDate: day("endDate"),
      endTime: readTime(text("endTime")),
    };
  }

  private settle(chosen: EventInput): void {
    const now = currentMoment();
    const plan = settled(this.plan(), chosen, now);
    // A text that could not be read stays, so that the author can correct it.
    for (const [name, text] of Object.entries(textsOf(plan))) if (text) this.$(`.${name}`).val(text);
    this.limitChoices(plan, now);
  }

  private limitChoices(plan: EventPlan, now: Moment): void {
    const { startTime, endDate, endTime } = earliestChoices(plan, now);
    this.pickers?.startTime.setEarliest(startTime);
    this.pickers?.endDate.setEarliest(endDate.replaceAll("/", "-"));
    this.pickers?.endTime.setEarliest(endTime);
  }

  allDayTapped(): void {
    this.$(".startTime, .endTime").closest(".pickerWrapper").prop("hidden", this.isAllDay());
  }

  private isAllDay(): boolean {
    return this.$(".allDay").is(":checked");
  }

  // What is saved

  override passRequired(): boolean {
    return endsAfterStart(this.typedValue());
  }

  override typedValue(): Partial<EventTimes> {
    const { startDate, startTime, endDate, endTime } = this.plan();
    const allDayChecked = this.isAllDay();
    return {
      ...(this.hasAttendees() && { reminders: this.readReminders() }),
      start_datetime: allDayChecked ? secondsAt(startDate, 0, 1) : secondsAt(startDate, startTime),
      end_datetime: allDayChecked ? secondsAt(endDate, lastMinute, 59) : secondsAt(endDate, endTime),
      creator_timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
      lockout: this.$(".lockout").is(":checked"),
      allDayChecked,
    };
  }

  /** While a day or time is missing or wrong, drafts are saved without this field: the stored times stay. */
  override val(): string | false | undefined {
    const event = this.typedValue();
    if (endsAfterStart(event)) return JSON.stringify({ reminders: [], ...event });
    return ZELTO.postEditView.publishing ? false : undefined;
  }

  override cleanup(): void {
    super.cleanup();
    for (const picker of Object.values(this.pickers ?? {})) picker.remove();
  }
}
