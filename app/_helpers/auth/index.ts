export { authHandler, getAuthHeaders, getMainDomain, isNative } from "./utils";
