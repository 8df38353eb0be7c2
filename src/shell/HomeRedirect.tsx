import { router } from "expo-router";
import { useEffect } from "react";

/** Back to the home that lies below; the router's own redirect would put a second one above it. */
export function HomeRedirect() {
  useEffect(() => router.dismissTo("/"), []);
  return null;
}
