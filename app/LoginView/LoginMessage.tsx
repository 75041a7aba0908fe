/** The message above a signed-out screen. */
export default function LoginMessage({ text }: { text?: string | false }) {
  return text ? (
    <div className="login-error-msg" role="alert">
      {text}
    </div>
  ) : null;
}
