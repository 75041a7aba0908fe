/**
 * Gives the core build the types of the whole "video.js" package.
 */
declare module "video.js/core" {
  export { default } from "video.js";
}
