/*
 * A button that looks like a link; its type keeps it from submitting a form.
 */
import { t } from "app/_helpers/translator";
export default function LoginBackLink({ onClick }: { onClick: () => void }) {
  return (
    <button type="button" className="login-link linkButton login-back" onClick={onClick}>
      {t("back_arrows")}
    </button>
  );
}
