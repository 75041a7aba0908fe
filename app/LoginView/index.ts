export { default } from "./LoginView";
