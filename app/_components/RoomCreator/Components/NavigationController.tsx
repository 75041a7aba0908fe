/*
 * Draws the buttons below a page of the editor: cancel, back, and whichever of continue, save and
 * the required notice offeredSteps returns. It keeps no state of its own; each press calls one of
 * the handlers passed in. On a narrow screen or in the native app the buttons become icons.
 */
import Icon from "app/_components/elements/Icon";
import Button from "app/_components/FormElements/Button";
import { useMedia } from "app/_helpers/hooks/useMedia";
import { t } from "app/_helpers/translator";
import { flags } from "app/_helpers/y/platform";
import type { RoomCreatorState } from "app/_reducers/roomCreatorReducer";
import styled from "app/theme/styled";
import { offeredSteps } from "../Utils/offeredSteps";

const Bar = styled.div({
  display: "flex",
  justifyContent: "space-between",
  gap: 10,
  width: "100%",
  maxWidth: 600,
  margin: "var(--space-2) auto 0",
});

const Right = styled.div({ display: "flex", justifyContent: "flex-end", gap: 10 });

/**
 * The page number is kept out of this type because RoomEditor adds it when it passes these props
 * on.
 */
export interface NavigationProps {
  currentView: RoomCreatorState["currentView"];
  allowContinue: boolean;
  allowSave: boolean;
  onContinue: () => void;
  onBack: () => void;
  onCancel: () => void;
  onSave: () => void;
  onRequired: () => void;
}

interface StepProps {
  label: string;
  icon: string;
  type?: string;
  showsIcon: boolean;
  onClick: () => void;
}

/**
 * The label stays the accessible name in both forms: as visible text, or as the name of the span
 * around the icon.
 */
function StepButton({ label, icon, type = "button", showsIcon, onClick }: StepProps) {
  const picture = (
    <span role="img" aria-label={label} title={label}>
      <Icon name={icon} />
    </span>
  );
  return (
    <Button type={type} onClick={onClick} styles={{ width: "auto", minWidth: showsIcon ? 64 : 100 }}>
      {showsIcon ? picture : label}
    </Button>
  );
}

/** The buttons below each page that lead to the others, and save. */
export default function NavigationController({ page, ...props }: NavigationProps & { page: number }) {
  // The hook stands before the || so that it runs on every render, as React requires, whatever
  // flags.isNative holds.
  const isNarrow = useMedia(["(width < 800px)"], [true], false) || flags.isNative;
  const offered = offeredSteps({ page, ...props });
  // Takes a translation key and translates it here. The required button goes round this helper
  // because it shows its icon at every width, and so it translates its own label.
  const step = (label: string, icon: string, onClick: () => void, type?: string) => (
    <StepButton label={t(label)} icon={icon} onClick={onClick} type={type} showsIcon={isNarrow} />
  );
  // On page 1 this is false, which React draws as nothing.
  const back = page > 1 && step("back_arrows", "arrow-left", props.onBack);
  const onwards = (
    <>
      {offered.includes("continue") && step("continue_arrows", "arrow-right", props.onContinue)}
      {offered.includes("save") && step("save", "floppy-disk", props.onSave)}
      {offered.includes("required") && (
        <StepButton
          label={t("required_before_saving")}
          icon="circle-exclamation"
          onClick={props.onRequired}
          type="cancel"
          showsIcon
        />
      )}
    </>
  );
  // When narrow, the buttons are direct children of the bar, so space-evenly spreads them one by
  // one. Otherwise Right holds them together at the far end from cancel.
  return (
    <Bar style={isNarrow ? { justifyContent: "space-evenly" } : undefined}>
      {step("cancel", "xmark", props.onCancel, "cancel")}
      {isNarrow ? (
        <>
          {back}
          {onwards}
        </>
      ) : (
        <Right>
          {back}
          {onwards}
        </Right>
      )}
    </Bar>
  );
}
