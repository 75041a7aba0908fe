export default function LoginBackLink({ onClick }: { onClick: () => void }) {
  return (
    <button type="button" className="login-link login-back" onClick={onClick}>
      {ZELTO.___.t("back_arrows")}
    </button>
  );
}
