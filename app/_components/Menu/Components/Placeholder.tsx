/*
 * Draws shimmering rows in the shape of menu entries, with an icon and a name of varying width. It
 * needs no data, and the widths are drawn by lot once per mount.
 */
import { keyframes } from "@emotion/react";
import styled from "app/theme/styled";
import { useState } from "react";

const ground = "#434952";

/**
 * The move ends at 83% of the 1.2 seconds, so it takes about 1 second, and the rest is a short
 * pause.
 */
const shimmer = keyframes({ "0%": { backgroundPosition: "100% 0" }, "83%, 100%": { backgroundPosition: "0 0" } });

export const PlaceholderContainer = styled.div({
  display: "flex",
  alignItems: "center",
  gap: 10,
  height: 33,
  paddingLeft: 22,
});

export const PlaceholderIcon = styled.span({
  flex: "none",
  width: 25,
  height: 25,
  borderRadius: "50%",
  background: ground,
});

/**
 * The gradient is three times as wide as the bar, so a third of it shows at a time: 67% to 100% at
 * the start, 0 to 33% at the end. The bright part between 40% and 60% thus begins and ends out of
 * sight, and the loop has no visible jump.
 */
export const PlaceholderName = styled.span({
  height: 12,
  borderRadius: 6,
  background: `linear-gradient(90deg, ${ground} 40%, #5a616b 50%, ${ground} 60%) 100% 0 / 300% 100%`,
  animation: `${shimmer} 1.2s linear infinite`,
  "@media (prefers-reduced-motion: reduce)": { animation: "none" },
});

/**
 * The lottery below multiplies by 3, the length of this list, giving an index from 0 to 2. A
 * fourth width would need that number changed too.
 */
const widths = [160, 120, 200];

/** The shape of the menu, until it is there. */
export default function Placeholder({ amount = 30 }: { amount?: number }) {
  // Kept in state so that a redraw does not change the widths. For the same reason a later change
  // of amount has no effect.
  const [names] = useState(() => Array.from({ length: amount }, () => widths[Math.floor(Math.random() * 3)]));
  return (
    <div className="menuPlaceholder" aria-busy style={{ height: "100%", overflow: "hidden" }}>
      {names.map((width, row) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the rows never change their order
        <PlaceholderContainer key={row}>
          <PlaceholderIcon />
          <PlaceholderName style={{ width }} />
        </PlaceholderContainer>
      ))}
    </div>
  );
}
