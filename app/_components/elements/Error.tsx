import styled from "app/theme/styled";
import type { ShownError } from "app/types";
import { type ComponentProps, useEffect, useState } from "react";

const looks = {
  warning: { color: "#856404", borderColor: "#ffeeba", background: "#fff3cd" },
  error: { color: "#a94442", borderColor: "#ebcccc", background: "#f2dede" },
};

const Banner = styled.div<{ $type: keyof typeof looks; $hidden: boolean }>(
  {
    width: "fit-content",
    margin: "0 auto",
    padding: "0.2rem 1rem",
    border: "1px solid",
    borderRadius: "0.2rem",
    textAlign: "center",
    overflowWrap: "anywhere",
    transition: "opacity 0.2s, visibility 0.2s",
  },
  ({ $type }) => looks[$type],
  ({ $hidden }) => $hidden && { opacity: 0, visibility: "hidden" },
);

interface Props extends ComponentProps<"div"> {
  /** Its message wins over the children. */
  error?: ShownError | null;
  /** Milliseconds after which the banner disappears for good. If left out, it stays. */
  fadeOutTimeout?: number;
}

/** Exported as `Error`; in here the name still means the language's own. */
export default function ErrorBanner({ error, children, fadeOutTimeout, ...others }: Props) {
  const [hidden, setHidden] = useState(false);
  useEffect(() => {
    if (!fadeOutTimeout) return;
    const timer = setTimeout(() => setHidden(true), fadeOutTimeout);
    return () => clearTimeout(timer);
  }, [fadeOutTimeout]);
  return (
    <Banner role="alert" $type={error?.type === "warning" ? "warning" : "error"} $hidden={hidden} {...others}>
      {error ? error.message : children}
    </Banner>
  );
}
