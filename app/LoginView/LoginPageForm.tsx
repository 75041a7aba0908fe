import { DESKTOP, flags } from "app/_helpers/y/platform";
import type { ReactNode } from "react";

interface Props {
  onSubmit: () => void;
  children: ReactNode;
}

/** On desktops the next field to fill in gets the focus. On phones the keyboard would cover the screen. */
function focusNext(form: HTMLFormElement | null) {
  if (flags.device !== DESKTOP) return;
  const find = (selector: string) => form?.querySelector<HTMLInputElement>(selector);
  (find("input:invalid, input[type=password]") ?? find("input"))?.focus();
}

/** A form whose fields the browser checks. Sending the form loads no page. */
export default function LoginPageForm({ onSubmit, children }: Props) {
  return (
    <form
      ref={focusNext}
      className="login-form"
      onSubmit={(event) => {
        event.preventDefault();
        onSubmit();
      }}
    >
      {children}
    </form>
  );
}
