export { default } from "./AutoComplete";
