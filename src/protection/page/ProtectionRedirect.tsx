import { router, useIsFocused } from "expo-router";
import { useEffect } from "react";

/** Back to the protection page where it lies below; else it takes this page's place. */
export function ProtectionRedirect() {
  const isFocused = useIsFocused();
  useEffect(() => {
    if (isFocused) router.dismissTo("/focus-protection");
  }, [isFocused]);
  return null;
}
