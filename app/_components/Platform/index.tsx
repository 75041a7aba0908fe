import { openPlatform } from "app/_actions/platformActions";
import { useSetUp } from "app/_helpers/hooks";
import { useEffect } from "react";
import PlatformDashboard from "./Views/PlatformDashboard";

export default function Platform() {
  const isSetUp = useSetUp(openPlatform);
  useEffect(() => {
    // The code may arrive after the member has gone elsewhere.
    if (ZELTO.routes.lastRoute === "platform") ZELTO.appRouter.setTitle("MiniApp Management");
  }, []);
  return isSetUp && <PlatformDashboard />;
}
