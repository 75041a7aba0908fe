import Loader from "app/_components/elements/Loader";
import LoadFailed from "app/_components/Lists/LoadFailed";
import type { useSending } from "app/_helpers/hooks";
import type { ReactNode } from "react";

interface Props {
  request: ReturnType<typeof useSending<[]>>;
  children?: ReactNode;
}

/** The details that a row's button has asked for: a loader, a failure or the content. */
export default function Details({ request: { send, isSending, failure }, children }: Props) {
  if (failure && !isSending) return <LoadFailed retry={send}>{failure}</LoadFailed>;
  return (
    <Loader loading={isSending} width={30}>
      {children}
    </Loader>
  );
}
