import type { ComponentProps } from "react";

/** Every button of the signed-out screens; in a form it sends the form. */
export default function LoginPageButton(attributes: ComponentProps<"input">) {
  return <input type="submit" className="login-button" {...attributes} />;
}
