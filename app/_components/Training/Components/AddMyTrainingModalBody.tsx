/*
 * Lists rooms as checkboxes with a picture and a name. Nothing chosen is kept here: each box
 * reports to the handler that `on_change` made for its room, and the caller has to collect the
 * choices.
 */
import { CheckBox } from "app/_components/ManagementDashboards/Components/DashboardComponents";
import { decodeEntities } from "app/_helpers/y/format";
import { imageSize } from "app/_helpers/y/people";
import type { Loop } from "app/types/rooms";
import type { ChangeEventHandler } from "react";
import "app/_css/training/filters.css";

interface Props {
  joinable_courses: Pick<Loop, "loop_id" | "name" | "loop_icon">[];
  /** Makes the handler of a room's box. */
  on_change: (roomId: number) => ChangeEventHandler<HTMLInputElement>;
}

/**
 * Made once for the module and used for the name of every room.
 */
const decoded = decodeEntities();

/** Training rooms to choose from. The boxes start empty and keep their own state. */
export function AddMyTrainingModalBody({ joinable_courses, on_change }: Props) {
  // `on_change` itself runs for each room at every render, so it should only build a handler. The
  // key ties a box's own state to its room if the list changes.
  return (
    <div className="training-joinable">
      {joinable_courses.map(({ loop_id, name, loop_icon }) => (
        <CheckBox
          key={loop_id}
          handleChange={on_change(loop_id)}
          label={
            <>
              <img src={imageSize(loop_icon, 30, 30, true)} alt="" loading="lazy" />
              <span>{decoded(name)}</span>
            </>
          }
        />
      ))}
    </div>
  );
}
