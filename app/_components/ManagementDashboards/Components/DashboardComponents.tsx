import Loader from "app/_components/elements/Loader";
import { StyledSubHeader } from "app/_components/StyledComponents/StyledSubHeader";
import { t } from "app/_helpers/translator";
import { decodeEntities } from "app/_helpers/y/format";
import { imageSize } from "app/_helpers/y/people";
import { flags } from "app/_helpers/y/platform";
import type { Loop } from "app/types/rooms";
import type { ChangeEventHandler, KeyboardEventHandler, MouseEventHandler, ReactElement, ReactNode, Ref } from "react";
import FilterInput from "./FilterInput";
import Section from "./Section";
import "app/_css/training/management-lists.css";

interface SubHeaderProps {
  icon?: ReactNode;
  label?: ReactNode;
  extra?: ReactNode;
}

/** The header bar of the management screens that fill the wide pane. */
export const DashboardSubHeader = (props: SubHeaderProps) => (
  <StyledSubHeader className="widescreen-dashboard-subheader" {...props} />
);

/** In the phone app the keyboard leaves less room for a list. */
const scrollable = () => `scrollable-component ${flags.isNative ? "in-phone-app" : ""}`;

interface ListProps {
  label?: ReactNode;
  /** Comes after the label. */
  info?: ReactNode;
  loading?: boolean;
}

type Room = Pick<Loop, "loop_id" | "name" | "loop_icon">;

interface ListSearchableProps extends ListProps {
  items?: Room[];
  /** The id of the marked room. */
  selected?: number | string;
  /** Makes the handler of a room's row. */
  onClick: (roomId: number) => MouseEventHandler;
  /** Makes the handlers of the two icons in the field. */
  onFilterClick: (icon: "filter" | "clear") => MouseEventHandler;
  onInputChange?: ChangeEventHandler<HTMLInputElement>;
  onKeyPress?: KeyboardEventHandler<HTMLInputElement>;
  /** The field keeps its own text: through this the screen empties it. */
  propRef?: Ref<HTMLInputElement>;
  /** The screen's copy of the text. */
  filterValue?: string;
}

const decoded = decodeEntities();

function ListSearchableItem({
  name,
  loop_icon,
  selected,
  onClick,
}: Room & { selected: boolean; onClick: MouseEventHandler }) {
  return (
    <button type="button" className="listsearchable-item" aria-pressed={selected} onClick={onClick}>
      <img src={imageSize(loop_icon, 30, 30, true)} alt="" loading="lazy" />
      <span>{decoded(name)}</span>
    </button>
  );
}

/** Rooms to choose from, with a field that filters them. */
export function ListSearchable({
  label,
  info,
  loading = false,
  items = [],
  selected,
  onClick,
  onFilterClick,
  onInputChange,
  onKeyPress,
  propRef,
  filterValue,
}: ListSearchableProps) {
  return (
    <Section
      head={
        <>
          {label} {info}
        </>
      }
      className="widescreen-dashboard-section widescreen-dashboard-listsearchable"
    >
      <div className="listsearchable-filter-container">
        <FilterInput
          ref={propRef}
          aria-label={t("filter")}
          hasText={Boolean(filterValue)}
          onChange={onInputChange}
          onKeyDown={onKeyPress}
          onSearch={onFilterClick("filter")}
          onClear={onFilterClick("clear")}
        />
      </div>
      <Loader loading={loading}>
        <ul className={`listsearchable-list ${scrollable()}`}>
          {items.map((room) => (
            <li key={room.loop_id}>
              <ListSearchableItem
                {...room}
                selected={String(room.loop_id) === String(selected)}
                onClick={onClick(room.loop_id)}
              />
            </li>
          ))}
        </ul>
      </Loader>
    </Section>
  );
}

interface ListGenericProps extends ListProps {
  /** Ready rows, each with a key. */
  items?: ReactElement[];
  /** Between the title and the list. */
  extraTop?: ReactNode;
  showExtraTop?: boolean;
  extraBottom?: ReactNode;
}

/** A list of rows that the screen has drawn. */
export function ListGeneric({
  label,
  info,
  loading = false,
  items = [],
  extraTop,
  showExtraTop = false,
  extraBottom,
}: ListGenericProps) {
  return (
    <Section
      head={
        <>
          {label} {info}
        </>
      }
      className="widescreen-dashboard-section widescreen-dashboard-listgeneric"
    >
      {showExtraTop && extraTop}
      <div className={`widescreen-dashboard-listgeneric-body ${scrollable()}`}>
        <Loader loading={loading} className="list-loader" width="80px">
          <ul>
            {items.map((item) => (
              <li key={item.key}>{item}</li>
            ))}
          </ul>
        </Loader>
      </div>
      {extraBottom}
    </Section>
  );
}

interface CheckBoxProps {
  label?: ReactNode;
  handleChange?: ChangeEventHandler<HTMLInputElement>;
}

/** A check box that starts empty and keeps its own state. The screen hears of each change. */
export function CheckBox({ label, handleChange }: CheckBoxProps) {
  return (
    <label className="dashboard-checkbox-container">
      <span className="label">{label}</span>
      <input type="checkbox" onChange={handleChange} />
      <span className="checkmark" />
    </label>
  );
}
