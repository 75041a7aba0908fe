import { safeAddress } from "app/_helpers/addresses";
import { t } from "app/_helpers/translator";
import { flags, isFirefox } from "app/_helpers/y/platform";
import { CLOSE_MODAL, OPEN_MODAL } from "app/_reducers/modalReducer";
import type { Thunk } from "app/_reducers/store";
import { type ComponentType, type CSSProperties, lazy, type ReactNode, Suspense } from "react";

/** The properties of "CONFIRM" and "GENERIC" dialogs. */
export interface ModalWrapperProps {
  title?: ReactNode;
  titleStyle?: CSSProperties;
  closeStyle?: CSSProperties;
  body?: ReactNode;
  /** The style of the box around the body; for "GENERIC" only. */
  style?: CSSProperties;
  wrapperStyle?: CSSProperties;
  /** Position of the layer over the page in narrow windows. */
  wrapperPositionOverride?: CSSProperties["position"] | false;
  showButton?: boolean;
  buttonText?: string;
  buttonStyle?: CSSProperties;
  buttonDisabled?: boolean;
  /** Runs when the button is pressed; the dialog always closes after it. */
  buttonFunc?: () => void;
  /** True for dialogs about the app as a whole: they stay open when the member goes elsewhere. */
  isOfTheApp?: boolean;
  /** Runs before the dialog closes without its button. */
  closeBehavior?: () => void;
}

/** Opens the page's only dialog. Like all actions here, this has to be dispatched. */
export const openModal =
  (modalType: string, modalProps?: object): Thunk =>
  (dispatch) => {
    dispatch(modalProps ? { type: OPEN_MODAL, modalType, modalProps } : { type: OPEN_MODAL, modalType });
  };

export const hideModal = (): Thunk => (dispatch) => {
  dispatch({ type: CLOSE_MODAL });
};

const nothing = () => {};
const fullSize: CSSProperties = { position: "relative", height: "100%" };

export function openGenericModal(props: ModalWrapperProps = {}, fullHeight = false): Thunk {
  return openModal("GENERIC", {
    title: "",
    showButton: true,
    buttonFunc: nothing,
    buttonText: t("cancel_send"),
    buttonDisabled: false,
    wrapperStyle: {},
    body: <div />,
    style: fullHeight ? { ...fullSize, height: "calc(100vh - 200px)" } : fullSize,
    ...props,
  } satisfies ModalWrapperProps);
}

function frameStyles(): Pick<ModalWrapperProps, "style" | "wrapperStyle"> {
  if (flags.isNative || innerWidth < 800) {
    return {
      wrapperStyle: { height: "100%", width: "100%", padding: 0, marginTop: "unset" },
      style: { ...fullSize, height: "calc(100vh - 5px)" },
    };
  }
  return {
    wrapperStyle: { height: "90%", width: "60%", padding: 0 },
    style: isFirefox ? { ...fullSize, height: "calc(100vh - 200px)" } : fullSize,
  };
}

/** Shows another page inside the dialog. */
export function openModaliFrame(
  url: string | undefined,
  options: { mobilePosition?: CSSProperties["position"] },
): Thunk {
  if (!url) {
    return openModal("CONFIRM", {
      title: t("error"),
      body: "Sorry, Url was not found...",
      showButton: true,
      buttonText: t("cancel_send"),
      buttonFunc: nothing,
      buttonDisabled: false,
    } satisfies ModalWrapperProps);
  }
  const address = safeAddress(url);
  if (!address) return nothing;
  const style = { width: "100%", height: "100%", transform: "translate3d(0px, 0px, 0px)" };
  return openModal("GENERIC", {
    body: <iframe seamless frameBorder="0" src={address} title={address} style={style} />,
    ...frameStyles(),
    title: "",
    titleStyle: { margin: 0 },
    showButton: false,
    buttonFunc: nothing,
    buttonDisabled: true,
    wrapperPositionOverride: options.mobilePosition || false,
  } satisfies ModalWrapperProps);
}

// Imported by its path, because the page uses the actions above: a plain import would be circular.
const supportPages = import.meta.glob<{ default: ComponentType }>("../_components/Pages/SupportTicketing/index.tsx");
const SupportTicketing = lazy(Object.values(supportPages)[0] as () => Promise<{ default: ComponentType }>);

export function openSupportModal(): Thunk {
  return openModal("GENERIC", {
    body: (
      <Suspense>
        <SupportTicketing />
      </Suspense>
    ),
    showButton: false,
    title: t("support", { appName: ` ${ZELTO.appSettings?.app_name}` }),
  } satisfies ModalWrapperProps);
}
