import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import type { GroupHit } from "app/types/lookup";
import type { MiniAppDetails, PlatformAccount } from "app/types/platform";
import { useEffect, useEffectEvent, useState } from "react";
import { endpointOf, groupsOf } from "./miniAppDetails";
import type { MiniAppRow } from "./miniAppRow";

/** The loaded details, with the values of dialogs that were closed without saving. A new answer replaces all of it. */
interface Known {
  details: MiniAppDetails;
  endpoint: string;
  groups: GroupHit[];
}

/** The details of an app. Each new list of the account brings a new row, for which they are loaded again. */
export function useMiniAppDetails(row: MiniAppRow, accountId: PlatformAccount["platform_account_id"]) {
  const [known, setKnown] = useState<Known>();
  const [hasFailed, setHasFailed] = useState(false);
  const [turn, setTurn] = useState(0);

  const ask = async (signal?: AbortSignal) => {
    const path = `/apps/${accountId}/platform/${row.id}.json`;
    return (await requestOrThrow<{ app: MiniAppDetails }>(path, { signal })).app;
  };
  const load = useEffectEvent(async (signal: AbortSignal) => {
    try {
      const details = await ask(signal);
      const { app_url, groups } = details.metadata;
      if (!signal.aborted) setKnown({ details, endpoint: endpointOf(app_url), groups: groupsOf(groups) });
    } catch (failure) {
      if (signal.aborted) return;
      tellFailure(failure);
      setHasFailed(true);
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of these is a reason to ask
  useEffect(() => {
    const question = new AbortController();
    load(question.signal);
    return () => question.abort();
  }, [row, accountId, turn]);

  return {
    known,
    /** Reads the details as others have left them by now. */
    ask,
    /** There is nothing to show. */
    hasFailed: hasFailed && !known,
    refresh: () => {
      setKnown(undefined);
      setHasFailed(false);
      setTurn((before) => before + 1);
    },
    keep: (changed: Partial<Pick<Known, "endpoint" | "groups">>) =>
      setKnown((before) => before && { ...before, ...changed }),
  };
}
