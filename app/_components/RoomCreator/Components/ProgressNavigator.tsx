/*
 * Draws the steps of the room creator as icons joined by lines, coloured up to the current page.
 * In the main view it draws nothing. The steps can be pressed only in the edit_room view, where a
 * press hands the page number, counted from 1, to handleNavigate.
 */
import Icon from "app/_components/elements/Icon";
import { t } from "app/_helpers/translator";
import type { RoomCreatorState } from "app/_reducers/roomCreatorReducer";
import styled from "app/theme/styled";
import { Fragment } from "react";

/**
 * The order is binding: a step's index plus one is its page number, and it must agree with the
 * pages that RoomEditor picks for 1 to 4.
 */
const steps = [
  { label: "Details", title: "Info", icon: "circle-info" },
  { label: "Folders", title: "Folders", icon: "folder" },
  { label: "Settings", title: "Options", icon: "gear" },
  { label: "Invite", title: "Members", icon: "user-plus" },
];

/**
 * Shared by Step and Line, so that a step and the line leading to it change colour together.
 */
const reachedColour = ({ $reached }: { $reached: boolean }) => ({
  color: $reached ? "var(--theme-ink-a)" : "var(--text-soft)",
});

const Bar = styled.nav({
  flex: 1,
  display: "flex",
  alignItems: "center",
  justifyContent: "center",
  minWidth: 0,
  height: 40,
});

const Step = styled.button<{ $reached: boolean }>(
  {
    flex: "0 1 70px",
    display: "grid",
    justifyItems: "center",
    gap: 2,
    minWidth: 32,
    padding: 0,
    border: 0,
    background: "none",
    fontSize: 18,
    cursor: "pointer",
    ":disabled": { cursor: "default" },
  },
  reachedColour,
  { ":hover:not(:disabled)": { color: "#666" } },
);

/**
 * The transparent border already takes up the underline's height, so a step does not grow when it
 * becomes current. The selector needs the label to be a direct child of the button. Where the
 * label is hidden, the button's aria-label still names the step.
 */
const StepLabel = styled.span({
  borderBottom: "1px solid transparent",
  fontSize: 12,
  fontWeight: 500,
  lineHeight: "16px",
  "[aria-current] > &": { borderColor: "currentColor", fontWeight: 700 },
  "@media (max-width: 800px)": { display: "none" },
});

/**
 * The border names no colour, so it takes the text colour that reachedColour sets.
 */
const Line = styled.span<{ $reached: boolean }>(
  { flex: "0 1 126px", minWidth: 8, borderTop: "3px solid" },
  reachedColour,
);

interface Props {
  page: number;
  currentView: RoomCreatorState["currentView"];
  handleNavigate: (page: number) => void;
}

/** Shows how far the member has come. For a saved room it also leads to each page. */
export default function ProgressNavigator({ page, currentView, handleNavigate }: Props) {
  if (currentView === "main") return null;
  return (
    <Bar aria-label={t("room_creator")}>
      {steps.map(({ label, title, icon }, index) => {
        const number = index + 1;
        // On page 3, steps 1 to 3 are reached, and with them the lines before steps 2 and 3. The
        // line before step 4 stays pale.
        const isReached = number <= page;
        return (
          <Fragment key={label}>
            {index > 0 && <Line $reached={isReached} />}
            <Step
              type="button"
              title={title}
              aria-label={label}
              aria-current={number === page ? "step" : undefined}
              disabled={currentView !== "edit_room"}
              $reached={isReached}
              onClick={() => handleNavigate(number)}
            >
              <Icon name={icon} />
              <StepLabel>{label}</StepLabel>
            </Step>
          </Fragment>
        );
      })}
    </Bar>
  );
}
