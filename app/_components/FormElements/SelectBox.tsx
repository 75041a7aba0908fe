import { type Choice, type SelectBoxOptions, selectBox } from "app/adapters/selectBox";
import { useEffect, useEffectEvent, useId, useRef } from "react";
import Label from "./Label";

interface Props extends Omit<SelectBoxOptions, "onChange"> {
  label: string;
  labelCSS?: React.ComponentProps<typeof Label>["styles"];
  onChange: (chosen: Choice[]) => void;
}

/** A select box for component screens. Its options are read once: another `key` makes a new box. */
export default function SelectBox({ label, labelCSS, onChange, ...options }: Props) {
  const id = useId();
  const input = useRef<HTMLInputElement>(null);
  const change = useEffectEvent(onChange);
  const attach = useEffectEvent((field: HTMLInputElement) => selectBox(field, { ...options, onChange: change }));
  useEffect(() => {
    if (!input.current) return;
    const box = attach(input.current);
    return () => box.remove();
  }, []);
  return (
    <div>
      <Label htmlFor={id} styles={labelCSS}>
        {label}
      </Label>
      {/* The box puts its own elements beside the field. */}
      <div>
        <input id={id} ref={input} />
      </div>
    </div>
  );
}
