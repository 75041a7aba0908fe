import { hideModal, type ModalWrapperProps } from "app/_actions/modalActions";
import FailureBoundary from "app/_components/FailureBoundary";
import { keepTabInside } from "app/_helpers/takeFocus";
import { onLeaving } from "app/_helpers/visit";
import { flags } from "app/_helpers/y/platform";
import { useAppDispatch } from "app/_reducers/store";
import { ThemeProvider } from "app/theme/ThemeProvider";
import {
  type CSSProperties,
  type PointerEvent,
  type ReactNode,
  type RefObject,
  useEffect,
  useEffectEvent,
  useId,
  useRef,
  useState,
} from "react";
import "app/_css/client-main/modals.css";

interface Props extends Omit<ModalWrapperProps, "body" | "style"> {
  children: ReactNode;
}

/** The frame of the store-driven dialogs. */
export default function ModalWrapper({
  title = "",
  titleStyle,
  closeStyle,
  wrapperStyle,
  wrapperPositionOverride,
  showButton = true,
  buttonText = "Confirm",
  buttonStyle,
  buttonDisabled = false,
  buttonFunc,
  closeBehavior,
  isOfTheApp = false,
  children,
}: Props) {
  const dispatch = useAppDispatch();
  const box = useRef<HTMLDivElement>(null);
  const pressBeganInside = useRef(false);
  const id = useId();
  useKeyboardFocus(box);

  const dismiss = () => {
    closeBehavior?.();
    dispatch(hideModal());
  };
  const settle = useRef(() => {});
  const leave = useEffectEvent(dismiss);
  useEffect(() => {
    if (isOfTheApp) return;
    settle.current = onLeaving(() => leave());
    return () => settle.current();
  }, [isOfTheApp]);
  const confirm = () => {
    // The action may lead to another address, which must not count as dismissing the dialog.
    settle.current();
    buttonFunc?.();
    dispatch(hideModal());
  };
  const answerKey = (event: Pick<KeyboardEvent, "key" | "shiftKey" | "defaultPrevented" | "preventDefault">) => {
    if (event.key === "Escape" && !event.defaultPrevented) dismiss();
    if (box.current) keepTabInside(box.current, event);
  };
  // When the control that had the keyboard is gone, the keys reach only the page itself.
  const answerStrayKey = useEffectEvent(answerKey);
  useEffect(() => {
    const hear = (event: KeyboardEvent) => {
      if (event.target === document.body) answerStrayKey(event);
    };
    document.addEventListener("keydown", hear);
    return () => document.removeEventListener("keydown", hear);
  }, []);
  // Selecting text may end beside the box: the browser then reports a click on the element around both places.
  const notePress = ({ target, currentTarget }: PointerEvent) => {
    pressBeganInside.current = target !== currentTarget;
  };

  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the cross is the button; a press beside the box is a short cut
    // biome-ignore lint/a11y/noStaticElementInteractions: as above
    <div
      className="modalOverlay"
      style={{ "--narrow-position": wrapperPositionOverride || undefined } as CSSProperties}
      onPointerDown={notePress}
      onClick={({ target, currentTarget }) => {
        if (target === currentTarget && !pressBeganInside.current && !flags.isNative) dismiss();
      }}
    >
      <div
        ref={box}
        id={id}
        className="modalInnerWrapper"
        style={wrapperStyle}
        role="dialog"
        aria-modal
        onKeyDown={answerKey}
        aria-labelledby={title ? `${id}title` : id}
        tabIndex={-1}
      >
        <div id={`${id}title`} className="modalTitle" style={titleStyle}>
          {title}
        </div>
        <button
          type="button"
          className="modalClose"
          style={closeStyle}
          aria-label={ZELTO.___?.t("cancel_send") ?? "Close"}
          onClick={dismiss}
        >
          ×
        </button>
        <FailureBoundary>
          <ThemeProvider>{children}</ThemeProvider>
        </FailureBoundary>
        {showButton && (
          <div className="modalButtonWrapper">
            <button
              type="button"
              className="button modalButton"
              style={buttonStyle}
              disabled={buttonDisabled}
              onClick={confirm}
            >
              {buttonText}
            </button>
          </div>
        )}
      </div>
    </div>
  );
}

/** The keyboard follows into the dialog, and afterwards returns to where it was opened. */
function useKeyboardFocus(box: RefObject<HTMLElement | null>): void {
  const [opener] = useState(() => document.activeElement);
  useEffect(() => {
    if (!box.current?.contains(document.activeElement)) box.current?.focus({ preventScroll: true });
    return () => {
      // The dialog's own action may have moved the keyboard elsewhere.
      if (document.activeElement === document.body && opener instanceof HTMLElement) {
        opener.focus({ preventScroll: true });
      }
    };
  }, [box, opener]);
}
