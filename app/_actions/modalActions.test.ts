// @vitest-environment jsdom
import { type ModalAction, modalReducer } from "app/_reducers/modalReducer";
import { beforeEach, describe, expect, it } from "vitest";
import {
  hideModal,
  type ModalWrapperProps,
  openGenericModal,
  openModal,
  openModaliFrame,
  openSupportModal,
} from "./modalActions";

let state = modalReducer(undefined, { type: "CLOSE_MODAL" });
const dispatch = (thunk: ReturnType<typeof openModal>) => {
  thunk(
    ((action: ModalAction) => {
      state = modalReducer(state, action);
    }) as never,
    undefined as never,
    undefined,
  );
  return state.modalProps as ModalWrapperProps;
};

beforeEach(() => {
  dispatch(hideModal());
  window.innerWidth = 1024;
  window.ZELTO = {
    ___: { t: (key: string, values?: object) => key + JSON.stringify(values ?? "") },
    appSettings: { app_name: "Acme" },
  } as unknown as Zelto;
});

describe("the page's one dialog", () => {
  it("is replaced by the next one, and gone after closing", () => {
    dispatch(openModal("CONFIRM", { title: "A" }));
    dispatch(openModal("MEMBERS"));
    expect(state).toEqual({ modalType: "MEMBERS", modalProps: undefined });
    dispatch(hideModal());
    expect(state).toEqual({ modalType: null, modalProps: {} });
  });

  it("closes by one button where its opener says nothing else", () => {
    expect(dispatch(openGenericModal({ body: "B" }))).toMatchObject({
      title: "",
      body: "B",
      showButton: true,
      buttonText: 'cancel_send""',
      style: { position: "relative", height: "100%" },
    });
    expect(dispatch(openGenericModal({}, true)).style?.height).toBe("calc(100vh - 200px)");
    expect(dispatch(openGenericModal({ style: { color: "red" } }, true)).style).toEqual({ color: "red" });
  });

  it("names the app when it offers support", () => {
    expect(dispatch(openSupportModal())).toMatchObject({ title: 'support{"appName":" Acme"}', showButton: false });
  });
});

describe("another page in the dialog", () => {
  it("fills a narrow window", () => {
    expect(dispatch(openModaliFrame("https://a.test", {}))).toMatchObject({
      wrapperStyle: { height: "90%", width: "60%", padding: 0 },
      style: { height: "100%" },
      wrapperPositionOverride: false,
      showButton: false,
    });
    window.innerWidth = 799;
    expect(dispatch(openModaliFrame("https://a.test", { mobilePosition: "fixed" }))).toMatchObject({
      wrapperStyle: { height: "100%", width: "100%", padding: 0, marginTop: "unset" },
      style: { height: "calc(100vh - 5px)" },
      wrapperPositionOverride: "fixed",
    });
  });

  it("says so when there is no address, and does nothing with a script address", () => {
    dispatch(openModaliFrame("", {}));
    expect(state).toMatchObject({ modalType: "CONFIRM", modalProps: { body: "Sorry, Url was not found..." } });
    dispatch(hideModal());
    dispatch(openModaliFrame("javascript:alert(1)", {}));
    expect(state.modalType).toBeNull();
  });
});
