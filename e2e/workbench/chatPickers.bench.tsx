/*
 * Shows three pickers for people and groups with differing abilities: several choices with pasting
 * and new entries, a single choice, and several choices without these extras. They share one
 * function that appends each report to a visible list, so the order and number of reports can be
 * read. The pickers stand inside the providers for settings, theme and GraphQL client.
 */
import { ApolloProvider } from "@apollo/client/react";
import { AsyncSearchAutoComplete } from "app/_components/AutoComplete";
import { getCachedClient } from "app/graphql/client/client";
import { withSettingsAsyncProvider } from "app/graphql/hooks/settings/SettingsContext";
import { ThemeProvider } from "app/theme/ThemeProvider";
import type { SearchEntity } from "app/types/lookup";
import { useState } from "react";

function Pickers() {
  const [told, setTold] = useState<string[]>([]);
  // Builds on the previous list, so that reports in quick succession are all kept. Ids 5 and 7
  // become "[5,7]", and an emptied choice is still recorded, as "[]".
  const tell = (entities: SearchEntity[]) => setTold((before) => [...before, `[${entities.map(({ id }) => id)}]`]);
  return (
    <div style={{ display: "grid", gap: 24, maxWidth: 480, padding: 16 }}>
      <AsyncSearchAutoComplete
        type="userAndGroup"
        label="Several"
        multiple
        allowPaste
        allowCreateOption
        suppressionList={[14]}
        onStateChange={tell}
      />
      <AsyncSearchAutoComplete type="user" label="One" onStateChange={tell} />
      <AsyncSearchAutoComplete type="user" label="Typed only" multiple onStateChange={tell} />
      <ol aria-label="told">
        {told.map((text, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: entries are only added
          <li key={index}>{text}</li>
        ))}
      </ol>
    </div>
  );
}

/**
 * The settings have to be there first, as both the theme and the client are taken from them.
 */
const Screen = withSettingsAsyncProvider(({ settings }) => (
  <ThemeProvider theme={settings.theme}>
    <ApolloProvider client={getCachedClient(settings.app)}>
      <Pickers />
    </ApolloProvider>
  </ThemeProvider>
));

export default Screen;
