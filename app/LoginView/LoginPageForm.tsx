import { DESKTOP, flags } from "app/_helpers/y/platform";
import type { ReactNode } from "react";

interface Props {
  onSubmit: () => void;
  children: ReactNode;
}

/** With a real keyboard, the next thing to type has the focus. A phone's would cover the screen. */
function focusNext(form: HTMLFormElement | null) {
  if (flags.device !== DESKTOP) return;
  const find = (selector: string) => form?.querySelector<HTMLInputElement>(selector);
  (find("input:invalid, input[type=password]") ?? find("input"))?.focus();
}

/** The browser checks the fields, and the page stays. */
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
