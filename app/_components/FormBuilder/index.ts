export { default } from "./Views/ViewsController";
