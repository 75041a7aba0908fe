import type { ComponentProps } from "react";

interface Props extends ComponentProps<"input"> {
  placeholder: string;
}

/** A field whose placeholder says what belongs there. The browser insists on a value, unless `required` is false. */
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
