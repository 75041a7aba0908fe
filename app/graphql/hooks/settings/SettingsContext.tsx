import ErrorBanner from "app/_components/elements/Error";
import NewLoader from "app/_components/elements/NewLoader";
import type { ShownError } from "app/types";
import type { AppSettings } from "app/types/appSettings";
import { type ComponentType, createContext, type ReactNode, useContext } from "react";
import { type Settings, useLoadSettings } from "./useLoadSettings";

interface SettingsState {
  loading: boolean;
  error: ShownError | null;
  settings: Settings | null;
}

export const SettingsContext = createContext<SettingsState | null>(null);

export const SETTINGS_SETUP_ERROR_TEXT =
  "You need to set up SettingsProvider in Root Application and handle Loading and Error states";

/** Settings for a component root outside the store. The children are drawn before the settings are there. */
export function SettingsProvider({ children }: { children?: ReactNode }) {
  const { loading, error, data } = useLoadSettings();
  return <SettingsContext value={{ loading, error, settings: data }}>{children}</SettingsContext>;
}

export function useSettings(): Settings {
  const state = useContext(SettingsContext);
  if (!state?.settings || state.loading || state.error) throw new Error(SETTINGS_SETUP_ERROR_TEXT);
  return state.settings;
}

export const useAppSettings = (): AppSettings => useSettings().app;

/** Draws the component that it gets as its child once the settings are there; a loader or the error until then. */
export function SettingsLoadWrapper<Props extends object>({
  children: Screen,
  ...props
}: Props & { children: ComponentType<Props & { settings: Settings }> }) {
  const state = useContext(SettingsContext);
  if (state?.error) return <ErrorBanner error={state.error} />;
  if (!state?.settings) return <NewLoader size={150} />;
  return <Screen {...(props as unknown as Props)} settings={state.settings} />;
}

/** Wraps a screen that needs the settings: it is drawn only once they are there. */
export function withSettingsAsyncProvider<Props extends object>(Screen: ComponentType<Props & { settings: Settings }>) {
  return function WithSettings(props: Props) {
    return (
      <SettingsProvider>
        <SettingsLoadWrapper {...props}>{Screen}</SettingsLoadWrapper>
      </SettingsProvider>
    );
  };
}
