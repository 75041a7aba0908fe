export { default as AsyncSearchAutoComplete } from "./AsyncSearchAutoComplete";
