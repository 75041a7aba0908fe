import browserInfo from "app/_helpers/browserInfo";

/** Phones and tablets write with a keyboard on the screen, whose Enter begins a line. */
export const isMobileDevice = () => browserInfo.mobile;
