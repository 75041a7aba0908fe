import { ApolloProvider } from "@apollo/client/react";
import { ModalProvider } from "app/_components/Modals/ModalContext";
import ChatView from "app/ChatView";
import { getCachedClient } from "app/graphql/client/client";
import { SettingsProvider } from "app/graphql/hooks/settings/SettingsContext";
import { OnlinePresenceContextProvider } from "app/graphql/hooks/user/OnlinePresenceContextProvider";
import { SnackbarProvider } from "notistack";

interface Props {
  roomId: number;
}

/** The chat with its GraphQL client, toasts and dialogs. Another room gets another view, and the rest stays. */
export default function Chat({ roomId }: Props) {
  return (
    <SettingsProvider>
      <ApolloProvider client={getCachedClient(ZELTO.store.getState().appSettings.app_settings)}>
        <OnlinePresenceContextProvider>
          <SnackbarProvider
            maxSnack={10}
            // Toasts are centred in the window: the panel around the chat is wider than its visible part.
            domRoot={document.body}
            classes={{ containerAnchorOriginTopCenter: "snackbar-top-center" }}
          >
            <ModalProvider>
              <ChatView key={roomId} roomId={roomId} />
            </ModalProvider>
          </SnackbarProvider>
        </OnlinePresenceContextProvider>
      </ApolloProvider>
    </SettingsProvider>
  );
}
