import { failureText } from "app/_helpers/ServiceError";
import { useEffect, useEffectEvent, useRef } from "react";
import LoadFailed from "./LoadFailed";
import type { PagesState } from "./Pages";
import PlaceholderRows from "./PlaceholderRows";

interface Props extends Pick<PagesState<unknown>, "isLoading" | "hasMore" | "failure"> {
  next: () => void;
}

/** The end of a list. Asks for the next page when it comes near the view, and shows that this is loading or failed. */
export default function MoreRows({ isLoading, hasMore, failure, next }: Props) {
  const end = useRef<HTMLDivElement>(null);
  const ask = useEffectEvent(([entry]: IntersectionObserverEntry[]) => {
    if (entry?.isIntersecting) next();
  });
  const isWaiting = hasMore && !isLoading && !failure;
  useEffect(() => {
    if (!isWaiting || !end.current) return;
    const watch = new IntersectionObserver((entries) => ask(entries), { rootMargin: "400px" });
    watch.observe(end.current);
    return () => watch.disconnect();
  }, [isWaiting]);
  return (
    <div ref={end}>
      {isLoading && <PlaceholderRows amount={3} />}
      {failure && <LoadFailed retry={next}>{failureText(failure)}</LoadFailed>}
    </div>
  );
}
