import { useReactiveVar } from "@apollo/client/react";
import { stripTags } from "app/_helpers/y/format";
import {
  bringKeptTexts,
  forgetText,
  keepText,
  setAside,
  type Unsent,
  unsentTexts,
  useArrivedMarks,
} from "app/graphql/hooks/chat";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { isEmpty } from "./isEmpty";

/** Milliseconds that members have, after sending a message, to begin the next one before an unsent text comes back. */
const pause = 500;

interface Box {
  roomId: number;
  fill: (content: string) => void;
}

/**
 * The text in a room's composer. It is kept at once, for the page may start anew at any moment, and the member may go
 * elsewhere. Brings the room's unsent texts back, one at a time.
 */
export function useUnsentTexts({ roomId, fill }: Box) {
  useState(bringKeptTexts);
  const [content, setContent] = useState("");
  /** The text as it was typed last: the screen may close before it has drawn that. */
  const latest = useRef("");
  const hasNone = isEmpty(content);
  const next = useReactiveVar(unsentTexts).find((text) => text.roomId === roomId);
  const arrived = useArrivedMarks({ roomId });
  const given = useRef<Unsent>(undefined);
  const isKnown = !next?.uuid || arrived !== undefined;

  const write = (text: string) => {
    latest.current = text;
    if (isEmpty(text)) forgetText({ roomId, content: text });
    else keepText({ roomId, content: text });
    setContent(text);
  };
  const giveBack = useEffectEvent(() => {
    if (!next || !isEmpty(latest.current) || !isKnown) return;
    unsentTexts(unsentTexts().filter((text) => text !== next));
    const hasArrived = next.uuid && arrived?.has(next.uuid);
    if (!hasArrived) {
      given.current = next;
      fill(next.content);
    }
    forgetText(next);
  });
  const leave = useEffectEvent(() => {
    // This text comes back first, then the refused ones.
    if (!isEmpty(latest.current)) unsentTexts([setAside({ roomId, content: latest.current }), ...unsentTexts()]);
  });
  useEffect(() => {
    giveBack();
    return () => leave();
  }, []);
  useEffect(() => {
    if (!next || !hasNone || !isKnown) return;
    const timer = setTimeout(() => giveBack(), pause);
    return () => clearTimeout(timer);
  }, [next, hasNone, isKnown]);

  /** Empties the composer when its message arrived after all, over a slow line: else it would be sent twice. */
  const takeBack = useEffectEvent(() => {
    const { current: text } = given;
    if (!text?.uuid || !arrived?.has(text.uuid)) return;
    given.current = undefined;
    if (stripTags(text.content) === stripTags(content)) fill("");
  });
  useEffect(() => {
    if (arrived) takeBack();
  }, [arrived]);

  return { content, write };
}
