import { type ChangeEvent, useState } from "react";

type Texts<Name extends string> = Record<Name, string>;

export type HandleChange<Name extends string> = (
  field: Name,
) => (event: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) => void;

/** The texts of some fields by name, and the handlers for their changes. */
export function useFields<Name extends string>(start: Texts<Name>) {
  const [values, setValues] = useState(start);
  const change = (changed: Partial<Texts<Name>>) => setValues((known) => ({ ...known, ...changed }));
  const handleChange: HandleChange<Name> = (field) => (event) =>
    change({ [field]: event.target.value } as Partial<Texts<Name>>);
  return { values, change, handleChange };
}
