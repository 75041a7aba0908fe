/*
 * Presets of `LoginInput` for an email address and a new password. The caller's attributes are
 * spread last and so win: a `className` passed in replaces the preset one.
 */
import { t } from "app/_helpers/translator";
import type { ComponentProps } from "react";
import LoginInput from "./LoginInput";

type Attributes = Omit<ComponentProps<"input">, "placeholder">;

export const EmailInput = (attributes: Attributes) => (
  <LoginInput className="email" type="email" placeholder={t("email")} autoComplete="email" {...attributes} />
);

interface NewPasswordProps extends Attributes {
  /** Asks for the same password again. */
  isRepeated?: boolean;
}

/**
 * `isRepeated` is taken out here, as it only picks the placeholder and is no attribute of an
 * input.
 */
export const NewPasswordInput = ({ isRepeated, ...attributes }: NewPasswordProps) => (
  <LoginInput
    className="password"
    type="password"
    placeholder={t(isRepeated ? "login_confirm_password" : "login_password")}
    autoComplete="new-password"
    {...attributes}
  />
);
