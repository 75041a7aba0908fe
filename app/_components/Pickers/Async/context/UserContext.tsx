import type { MemberHit } from "app/types/lookup";
import { createContext, type ReactNode, useContext, useEffect, useState } from "react";
import { getDefaultValue, lookUp } from "../shared/utils";

/** The chosen members; a single picker holds one, its name, or nothing. */
export type ChosenMembers = MemberHit[] | MemberHit | string | null;

interface UserContextState {
  loading: boolean;
  options: MemberHit[];
  inputValue: string;
  selectedValue: ChosenMembers;
  setInputValue: (text: string) => void;
  setSelectedValue: (chosen: ChosenMembers) => void;
}

const UserContext = createContext<UserContextState | undefined>(undefined);

export function useUserContextState(): UserContextState {
  const state = useContext(UserContext);
  if (!state) throw new Error("useUserContextState must be used within a UserContextStateProvider");
  return state;
}

interface Props {
  loopId?: number | string;
  defaultValue?: ChosenMembers;
  multiple?: boolean;
  /** Ids of members who are never offered. */
  suppressionList?: (number | string)[];
  children: ReactNode;
}

/** What a member picker looks for, has found and holds. */
export function UserContextStateProvider({
  loopId = 0,
  defaultValue = [],
  multiple = false,
  suppressionList = [],
  children,
}: Props) {
  const [loading, setLoading] = useState(false);
  const [options, setOptions] = useState<MemberHit[]>([]);
  const [inputValue, setInputValue] = useState("");
  const [selectedValue, setSelectedValue] = useState<ChosenMembers>(() => getDefaultValue({ defaultValue, multiple }));
  // As text: callers make a new list at each drawing.
  const suppressed = suppressionList.map((id) => `users-${id}`).join();

  useEffect(() => {
    const asking = new AbortController();
    setLoading(true);
    lookUp<MemberHit>({ type: 1, text: inputValue, loopId, signal: asking.signal }).then(
      (hits) => {
        const hidden = new Set(suppressed.split(","));
        setOptions(hits.filter((hit) => !hidden.has(hit._id)));
        setLoading(false);
      },
      // The members found before stay, and the next text asks again.
      () => {},
    );
    return () => asking.abort();
  }, [inputValue, loopId, suppressed]);

  const state = { loading, options, inputValue, selectedValue, setInputValue, setSelectedValue };
  return <UserContext value={state}>{children}</UserContext>;
}
