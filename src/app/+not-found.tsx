import { Redirect } from "expo-router";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";

/** A link that leads nowhere opens home. */
export default function NotFoundRoute() {
  useAppLaunchScreenReady(true);
  return <Redirect href="/" />;
}
