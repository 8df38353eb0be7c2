import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { HomeRedirect } from "@/shell/HomeRedirect";

/** A link that leads nowhere opens home. */
export default function NotFoundRoute() {
  useAppLaunchScreenReady(true);
  return <HomeRedirect />;
}
