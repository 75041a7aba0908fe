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

/** Milliseconds in which whoever has just sent a message begins the next one. */
const pause = 500;

interface Box extends Unsent {
  isEmpty: boolean;
  fill: (content: string) => void;
}

/** Gives a room's texts back, one at a time, and keeps what is being written when the member goes elsewhere. */
export function useUnsentTexts({ roomId, content, isEmpty, fill }: Box): void {
  useState(bringKeptTexts);
  const next = useReactiveVar(unsentTexts).find((text) => text.roomId === roomId);
  const arrived = useArrivedMarks({ roomId });
  const given = useRef<Unsent>(undefined);
  const isKnown = !next?.uuid || arrived !== undefined;

  const giveBack = useEffectEvent(() => {
    if (!next || !isEmpty || !isKnown) return;
    unsentTexts(unsentTexts().filter((text) => text !== next));
    forgetText(next);
    if (next.uuid && arrived?.has(next.uuid)) return;
    given.current = next;
    fill(next.content);
  });
  const leave = useEffectEvent(() => {
    // Before what was refused meanwhile.
    if (!isEmpty) unsentTexts([setAside({ roomId, content }), ...unsentTexts()]);
  });
  useEffect(() => {
    giveBack();
    return () => leave();
  }, []);
  useEffect(() => {
    if (!next || !isEmpty || !isKnown) return;
    const timer = setTimeout(() => giveBack(), pause);
    return () => clearTimeout(timer);
  }, [next, isEmpty, isKnown]);

  // The page may start anew at any moment.
  useEffect(() => {
    if (isEmpty) forgetText({ roomId, content });
    else keepText({ roomId, content });
  }, [roomId, content, isEmpty]);

  /** A slow line brought the message after all: in the box it would be sent twice. */
  const takeBack = useEffectEvent(() => {
    const { current: text } = given;
    if (!text?.uuid || !arrived?.has(text.uuid)) return;
    given.current = undefined;
    if (stripTags(text.content) === stripTags(content)) fill("");
  });
  useEffect(() => {
    if (arrived) takeBack();
  }, [arrived]);
}
