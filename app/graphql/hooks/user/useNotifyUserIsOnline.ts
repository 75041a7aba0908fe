import { gql, type TypedDocumentNode } from "@apollo/client";
import { useMutation } from "@apollo/client/react";

const NOTIFY_USER_IS_ONLINE: TypedDocumentNode<{ notifyUserIsOnline: boolean | null }, Record<string, never>> = gql`
  mutation NotifyUserIsOnline {
    notifyUserIsOnline
  }
`;

/** Tells all who see the member in their chat that the member is online. No screen uses it yet. */
export function useNotifyUserIsOnline() {
  const [notify] = useMutation(NOTIFY_USER_IS_ONLINE, { context: { useWS: true } });
  return { notifyUserIsOnline: () => notify() };
}
