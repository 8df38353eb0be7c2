import { router, useIsFocused } from "expo-router";
import { useEffect } from "react";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";

/** Back to the protection page where it lies below; else it takes this page's place. */
export function ProtectionRedirect() {
  const isFocused = useIsFocused();
  useAppLaunchScreenReady(true);
  useEffect(() => {
    if (isFocused) router.dismissTo("/focus-protection");
  }, [isFocused]);
  return null;
}
