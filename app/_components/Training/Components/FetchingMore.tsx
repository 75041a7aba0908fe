import { useEffect } from "react";
import "app/_css/training/scroller.css";

function ActivityIndicator() {
  useEffect(() => {
    ZELTO.tweens.trainingListLoad();
    return () => ZELTO.tweens.trainingListLoadKill();
  }, []);
  return <div id="fetchingMore" />;
}

/** Under a list. It keeps its place, so that the end of the list does not move when a page is asked for. */
export function FetchingMore({ isFetching }: { isFetching: boolean }) {
  return <div className="training-fetching-more">{isFetching && <ActivityIndicator />}</div>;
}
