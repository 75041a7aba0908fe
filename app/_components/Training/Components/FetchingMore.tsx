import { useEffect } from "react";
import "app/_css/training/scroller.css";

function ActivityIndicator() {
  useEffect(() => {
    ZELTO.tweens.trainingListLoad();
    return () => ZELTO.tweens.trainingListLoadKill();
  }, []);
  return <div id="fetchingMore" />;
}

/** The loader after a list. Its place is always there, so that the list's end does not move when a page is loading. */
export function FetchingMore({ isFetching }: { isFetching: boolean }) {
  return <div className="training-fetching-more">{isFetching && <ActivityIndicator />}</div>;
}
