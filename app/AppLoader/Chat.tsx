import { ApolloProvider } from "@apollo/client/react";
import { ModalProvider } from "app/_components/Modals/ModalContext";
import UnbuiltScreen from "app/_components/UnbuiltScreen";
import { getCachedClient } from "app/graphql/client/client";
import { SettingsProvider } from "app/graphql/hooks/settings/SettingsContext";
import { ThemeProvider } from "app/theme/ThemeProvider";
import { SnackbarProvider } from "notistack";

interface Props {
  roomId: number;
}

/** The chat and what it needs around it. It asks over GraphQL and has dialogs of its own, but no store. */
export default function Chat(_props: Props) {
  return (
    <SettingsProvider>
      <ThemeProvider>
        <ApolloProvider client={getCachedClient(ZELTO.store.getState().appSettings.app_settings)}>
          <SnackbarProvider maxSnack={10} classes={{ containerAnchorOriginTopCenter: "snackbar-top-center" }}>
            <ModalProvider>
              <UnbuiltScreen />
            </ModalProvider>
          </SnackbarProvider>
        </ApolloProvider>
      </ThemeProvider>
    </SettingsProvider>
  );
}
