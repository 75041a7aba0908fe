import type { ReactNode } from "react";
import NewLoader from "../elements/NewLoader";

interface Props {
  loading: boolean;
  InputProps: { endAdornment: ReactNode };
}

/** The end of an input: its own buttons, and the loader before them while a search runs. */
export default function AutoCompleteLoader({ loading, InputProps }: Props) {
  return (
    <>
      {loading && <NewLoader size={25} isRelative style={{ lineHeight: 0 }} />}
      {InputProps.endAdornment}
    </>
  );
}
