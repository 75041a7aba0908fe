import { type DatePickerOptions, datePicker } from "app/adapters/datePicker";
import { type ComponentProps, useEffect, useEffectEvent, useRef } from "react";
import Input from "./Input";

interface Props extends Omit<ComponentProps<typeof Input>, "handleChange" | "inputRef"> {
  picker: DatePickerOptions;
  /** The new text, picked or typed; "" when the field was emptied. */
  onChange?: (text: string) => void;
}

/**
 * A field for a day, with a calendar. Its text belongs to the member, like that of every `Input`. Where nothing can be
 * typed, it follows `value`.
 */
export default function DateInput({ picker, onChange, ...field }: Props) {
  const input = useRef<HTMLInputElement>(null);
  const change = useEffectEvent((event: Event) => onChange?.((event.target as HTMLInputElement).value));
  const attach = useEffectEvent((element: HTMLInputElement) => datePicker(element, picker));
  useEffect(() => {
    const element = input.current;
    if (!element) return;
    const attached = attach(element);
    element.addEventListener("change", change);
    return () => {
      element.removeEventListener("change", change);
      attached.remove();
    };
  }, []);
  const { earliest } = picker;
  useEffect(() => {
    if (input.current) attach(input.current).setEarliest(earliest);
  }, [earliest]);
  const { readOnly, value = "" } = field;
  useEffect(() => {
    if (readOnly && input.current) input.current.value = String(value);
  }, [readOnly, value]);
  return <Input autoComplete="off" {...field} inputRef={input} />;
}
