import { router } from "expo-router";
import { useEffect } from "react";
import { useAppLaunchScreenReady } from "./AppLaunchProvider";

/**
 * Leads back to the home that lies below, which takes the parameters; the router's own redirect would put
 * a second one above it.
 */
export function HomeRedirect({ params }: { params?: Record<string, string | undefined> }) {
  const given = JSON.stringify(params ?? {});
  useAppLaunchScreenReady(true);
  useEffect(() => router.dismissTo({ pathname: "/", params: JSON.parse(given) }), [given]);
  return null;
}
