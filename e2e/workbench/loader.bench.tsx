/*
 * Draws a Loader around some content, with a button that switches loading off and on again.
 */
import Loader from "app/_components/elements/Loader";
import { useState } from "react";

export default function LoaderBench() {
  const [loading, setLoading] = useState(true);
  return (
    <>
      <button type="button" onClick={() => setLoading(!loading)}>
        Turn
      </button>
      <Loader loading={loading} width="30px">
        Content
      </Loader>
    </>
  );
}
