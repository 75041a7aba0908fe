export { default as NewButton } from "./NewButton";
export { default as NewInput } from "./NewInput";
