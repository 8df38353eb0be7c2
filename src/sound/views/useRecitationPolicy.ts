/*
 * Rerenders a component when the recitation policy changes, with the same getter for server
 * rendering.
 */
import { useSyncExternalStore } from "react";
import { getRecitationPolicy, subscribeRecitationPolicy } from "@/sound/session/recitationPolicy";

export function useRecitationPolicy() {
  return useSyncExternalStore(subscribeRecitationPolicy, getRecitationPolicy, getRecitationPolicy);
}
