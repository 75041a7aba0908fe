import { useEffect, useState } from "react";
import { flushSync } from "react-dom";

/**
 * True while the browser prints the page. What depends on it is drawn before the browser breaks the page into sheets:
 * whatever grows after that is cut off at the end.
 */
export function useIsPrinting(): boolean {
  const [isPrinting, setIsPrinting] = useState(false);
  useEffect(() => {
    const begin = () => flushSync(() => setIsPrinting(true));
    const end = () => setIsPrinting(false);
    window.addEventListener("beforeprint", begin);
    window.addEventListener("afterprint", end);
    return () => {
      window.removeEventListener("beforeprint", begin);
      window.removeEventListener("afterprint", end);
    };
  }, []);
  return isPrinting;
}
