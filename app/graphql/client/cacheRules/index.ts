import type { TypePolicies } from "@apollo/client";
import { messages } from "./messages";
import { rooms } from "./rooms";

/** How the cache keeps answers, a file a subject. */
export const cacheRules: TypePolicies = { ...rooms, ...messages };
