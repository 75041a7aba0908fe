import type { ComponentProps } from "react";

interface Props extends ComponentProps<"input"> {
  placeholder: string;
}

/** A field that says inside what belongs there. The browser asks for it, unless it may stay empty. */
export default function LoginInput({ className = "", placeholder, ...attributes }: Props) {
  return (
    <input
      className={`login-input ${className}`}
      placeholder={placeholder}
      aria-label={placeholder}
      autoCapitalize="none"
      required
      {...attributes}
    />
  );
}
