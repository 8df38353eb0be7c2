/*
 * Shares the state of the watch connection through a React context, and turns a status into the
 * one setup stage to show.
 */
import { createContext, use } from "react";
import { EMPTY_WATCH_STATUS, type WatchStatus } from "./watchNative";

export interface WatchCompanion {
  status: WatchStatus;
  statusLoaded: boolean;
  syncing: boolean;
  error: boolean;
  /** Completes when both exchanges have run. */
  refresh(): Promise<unknown>;
}

/** On a device without a watch connection. */
export const NO_WATCH: WatchCompanion = {
  status: EMPTY_WATCH_STATUS,
  statusLoaded: true,
  syncing: false,
  error: false,
  refresh: async () => undefined,
};

export const WatchCompanionContext = createContext<WatchCompanion | null>(null);

export function useWatchCompanion(): WatchCompanion {
  const companion = use(WatchCompanionContext);
  if (!companion) throw new Error("WatchCompanionProvider missing");
  return companion;
}

/**
 * The first condition that is not met names the stage, so an unpaired watch gives "pair" whatever
 * installed says. An error counts only while the status is not loaded or is initializing.
 */
export function getWatchSetupStage(status: WatchStatus, statusLoaded: boolean, error = false) {
  if (!statusLoaded || status.initializing) return error ? "error" : "loading";
  if (!status.supported) return "unavailable";
  if (!status.paired) return "pair";
  return status.installed ? "ready" : "install";
}
