import { showNothing } from "app/controllers/unbuilt/nothing";

export const setUpBlacklist = () => showNothing("uMContent");
