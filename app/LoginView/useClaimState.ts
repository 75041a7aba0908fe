import { useState } from "react";
import { useFields } from "./useFields";

/** The state of a screen that sends its own request: its fields, and the error of the last try. */
export function useClaimState<Name extends string>(start: Record<Name, string>) {
  const { values: formState, handleChange: handleInputChange } = useFields(start);
  const [headerMsg, setHeaderMsg] = useState("");
  const [isLoading, setLoading] = useState(false);

  /** Shows the text of the error that `request` ends with. */
  async function submit(request: () => Promise<void>) {
    setLoading(true);
    try {
      await request();
    } catch (failure) {
      setHeaderMsg((failure as Error).message);
    }
    setLoading(false);
  }

  return { formState, headerMsg, isLoading, handleInputChange, submit };
}
