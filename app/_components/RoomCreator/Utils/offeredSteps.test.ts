import { expect, it } from "vitest";
import { offeredSteps } from "./offeredSteps";

it.each([
  ["new_room", 1, "", []],
  ["new_room", 1, "named", ["continue"]],
  ["new_room", 3, "whole", ["continue"]],
  ["new_room", 4, "named", ["required"]],
  ["new_room", 4, "whole", ["save"]],
  ["edit_room", 1, "whole", ["continue", "save"]],
  ["edit_room", 2, "named", ["continue"]],
  ["edit_room", 4, "whole", ["save"]],
] as const)("%s, page %i, %s room: %j", (currentView, page, state, offered) => {
  const place = { currentView, page, allowContinue: state !== "", allowSave: state === "whole" };
  expect(offeredSteps(place)).toEqual(offered);
});
