/*
 * Tries the GraphQL client with a query and a subscription. Nothing is asked before "Open" is
 * pressed: only then does GraphqlBench draw Screen, whose wrapper supplies the settings. These
 * choose the theme and the client, and Member asks and listens through that client.
 */
import { gql } from "@apollo/client";
import { ApolloProvider, useQuery, useSubscription } from "@apollo/client/react";
import NewProfileIcon from "app/_components/elements/NewProfileIcon";
import { getCachedClient } from "app/graphql/client/client";
import { useAppSettings } from "app/graphql/hooks/settings";
import { withSettingsAsyncProvider } from "app/graphql/hooks/settings/SettingsContext";
import { ThemeProvider } from "app/theme/ThemeProvider";
import { useState } from "react";

interface Me {
  getMySettings: { id: number; displayName: string; avatarSrc: string };
}

const GET_ME = gql`
  query GetMySettings {
    getMySettings {
      id
      displayName
      avatarSrc
    }
  }
`;

const HEAR_OF = gql`
  subscription UserOnlineNotification($userId: Int!) {
    userOnlineNotification(userId: $userId) {
      type
      id
    }
  }
`;

/**
 * Has to stand inside Screen, as it needs both the settings and the Apollo client from above it.
 */
function Member() {
  const { app_name } = useAppSettings();
  const { data } = useQuery<Me>(GET_ME);
  const [heard, setHeard] = useState<string[]>([]);
  // The id is fixed and not taken from the query's answer, so listening need not wait for that
  // answer.
  useSubscription<{ userOnlineNotification: { type: string } }>(HEAR_OF, {
    variables: { userId: 5 },
    // Adding to the previous list keeps both notices when two arrive before the next drawing. One
    // without a type is kept as an empty text, and then counts as the latest. After ["checkIn"]
    // the member is online, and any other type that follows ends that.
    onData: ({ data: notice }) => setHeard((before) => [...before, notice.data?.userOnlineNotification.type ?? ""]),
  });
  // Stands below all hooks, which must run in the same order at each drawing. Notices that arrive
  // before the member is known are still kept.
  if (!data) return null;
  return (
    <>
      <NewProfileIcon user={data.getMySettings} showOnlineStatus isOnline={heard.at(-1) === "checkIn"} />
      <p>
        {data.getMySettings.displayName} of {app_name}
      </p>
      <output>{heard.join(" ")}</output>
    </>
  );
}

/**
 * Made once, outside any component: made while drawing, it would be a new component each time, and
 * React would throw away Member with all it has heard.
 */
const Screen = withSettingsAsyncProvider(({ settings }) => (
  <ThemeProvider theme={settings.theme}>
    <ApolloProvider client={getCachedClient(settings.app)}>
      <Member />
    </ApolloProvider>
  </ThemeProvider>
));

export default function GraphqlBench() {
  const [open, setOpen] = useState(false);
  return open ? (
    <Screen />
  ) : (
    <button type="button" onClick={() => setOpen(true)}>
      Open
    </button>
  );
}
