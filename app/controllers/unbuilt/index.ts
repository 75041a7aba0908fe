/**
 * Screens that are still to come, a file an area. Each stands here under its right name with just what other code
 * already calls, so that the start-up makes every member in its place. Who builds one moves it to a module of its own,
 * with its line of the declaration below it; the last one of an area takes the file along.
 */
export * from "./training";
