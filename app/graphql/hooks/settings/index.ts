export { useAppSettings } from "./SettingsContext";
