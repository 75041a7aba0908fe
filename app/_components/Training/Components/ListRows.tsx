/*
 * Builds the rows of the learner and course lists. Both kinds go through one frame, `ListRow`,
 * which sets picture, name, progress bar and button side by side and puts an optional inner list
 * below them. The exported items only shape the picture and the name and pass the rest on. Whether
 * an inner list is open is up to the caller, who supplies the list and the button.
 */
import Icon from "app/_components/elements/Icon";
import { t } from "app/_helpers/translator";
import type { LessonProgress } from "app/types/training";
import type { MouseEventHandler, ReactNode } from "react";
import { TrainingProgressBar } from "./Progress";
import "app/_css/training/rows.css";

interface RowProps {
  /**
   * May be left out; the progress bar then gets `undefined`, not 0.
   */
  progressPercent?: number;
  progressBarLabel: string;
  /** The list that the row's button opens. */
  innerList?: ReactNode;
}

/**
 * The slots that differ between learners and courses, added to what both rows share.
 */
interface FrameProps extends RowProps {
  picture: ReactNode;
  name: ReactNode;
  button: ReactNode;
}

/** A row of a list with the class "s-listing". */
function ListRow({ picture, name, progressPercent, progressBarLabel, button, innerList }: FrameProps) {
  // The inner list is placed inside the same `li` but after the row's box, so it belongs to the
  // entry without taking part in its layout.
  return (
    <li>
      <div className="training-row">
        <div className="training-row-picture">{picture}</div>
        <div>
          <div className="training-row-name">{name}</div>
          <TrainingProgressBar percent={progressPercent} label={progressBarLabel} />
        </div>
        {button}
      </div>
      {innerList}
    </li>
  );
}

interface LearnersListItemProps extends RowProps {
  /** The learner's picture, 70 px wide. */
  icon: ReactNode;
  username: string;
  contact?: ReactNode;
  coursesButton: ReactNode;
}

export function LearnersListItem({ icon, username, contact, coursesButton, ...row }: LearnersListItemProps) {
  const name = (
    <>
      <span>{username}</span>
      {contact}
    </>
  );
  // `row` holds the progress values and the inner list, which the frame takes unchanged.
  return <ListRow {...row} picture={icon} name={name} button={coursesButton} />;
}

interface CoursesListItemProps extends RowProps {
  /** The address of the room's picture. */
  icon: string;
  loopName: string;
  lessonsButton: ReactNode;
}

export function CoursesListItem({ icon, loopName, lessonsButton, ...row }: CoursesListItemProps) {
  // Here the picture is an address, so the image is made in place. Its `alt` is empty because the
  // room's name stands next to it.
  return <ListRow {...row} picture={<img src={icon} alt="" />} name={<span>{loopName}</span>} button={lessonsButton} />;
}

interface TrainingMoreButtonProps {
  label: string;
  action: MouseEventHandler;
  /** Whether the button's list is open; left out if the button leads to another screen. */
  isOpen?: boolean;
}

export function TrainingMoreButton({ label, action, isOpen }: TrainingMoreButtonProps) {
  // React leaves out `aria-expanded` when `isOpen` is undefined but writes "false" for false, so a
  // button to another screen does not claim to unfold anything.
  return (
    <button type="button" className="training-more" aria-expanded={isOpen} onClick={action}>
      {label}
    </button>
  );
}

/** A button to write to the learner of its row. */
export function TrainingContactButton({ action }: { action: MouseEventHandler }) {
  // The button contains icons alone, so this text serves as both its tooltip and its accessible
  // name.
  const name = t("contact");
  return (
    <button type="button" className="training-contact" title={name} aria-label={name} onClick={action}>
      <Icon name="circle" />
      <Icon name="envelope" />
    </button>
  );
}

export function LessonDetailsList({ lessons }: { lessons?: LessonProgress[] | null }) {
  // Without lessons the list is rendered empty. `Boolean` matters for the tick: a `completed` of 0
  // would otherwise be printed as the text "0" before the title.
  return (
    <ul className="training-lessons">
      {lessons?.map(({ post_id, title, completed }) => (
        <li key={post_id} className={completed ? "is-done" : undefined}>
          {Boolean(completed) && (
            <span role="img" aria-label={t("complete")}>
              <Icon name="check" />
            </span>
          )}
          {title}
        </li>
      ))}
    </ul>
  );
}
