export { LinkTargetType, SearchEntityType } from "app/__generated__/globalTypes";
export * from "./types";
