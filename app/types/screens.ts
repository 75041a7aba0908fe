/** The properties that the root component passes to the sign-in view and to the signed-in shell. */
export interface ScreenProps {
  /** Called by the sign-in view once a member has signed in. */
  loginParent: (loggedIn?: boolean) => void;
}
