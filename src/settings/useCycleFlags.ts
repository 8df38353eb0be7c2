import { useLocalSearchParams } from "expo-router";
import { useState } from "react";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import { type CycleFlags, parseCycleFlags } from "./settingsRoute";

/** The address tells how things were when the page opened; a cycle that has ended since is over. */
export function useCycleFlags(): CycleFlags {
  const flags = parseCycleFlags(useLocalSearchParams());
  const { hasSessionSummary } = useVererazuFocusDisplay();
  const [hadSession] = useState(hasSessionSummary);
  return hadSession && !hasSessionSummary ? { cycleActive: false, firstCycle: false } : flags;
}
