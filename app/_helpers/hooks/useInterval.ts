import { useEffect, useRef } from "react";

/**
 * Calls the latest callback every `delay` ms; null stops. A new callback does not restart the time. No screen uses it
 * yet.
 */
export function useInterval(callback: () => void, delay: number | null): void {
  const latest = useRef(callback);
  useEffect(() => {
    latest.current = callback;
  });
  useEffect(() => {
    if (delay === null) return;
    const timer = setInterval(() => latest.current(), delay);
    return () => clearInterval(timer);
  }, [delay]);
}
