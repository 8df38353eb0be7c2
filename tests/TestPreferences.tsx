import type { PropsWithChildren } from "react";
import { AppPreferencesProvider } from "@/core/preferences/AppPreferencesProvider";
import { preferencesServices } from "@/timer/alerts/preferencesServices";

/** The preferences as the root provides them, for a test on any floor. */
export function TestPreferences({ children }: PropsWithChildren) {
  return <AppPreferencesProvider services={preferencesServices}>{children}</AppPreferencesProvider>;
}
