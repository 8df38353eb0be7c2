import { asArray, asFields } from "@/core/parse";
import { nativeModule } from "@/platform/nativeModule";

/** The app's own connection to a paired watch. What waits there is kept until it is acknowledged. */
export interface WatchNative {
  getStatus(): Promise<unknown>;
  publish(message: string): Promise<void>;
  receipts(): Promise<unknown[]>;
  acknowledge(receiptId: string): Promise<void>;
  habitOperations(): Promise<unknown[]>;
  acknowledgeHabit(result: string): Promise<void>;
  publishHabits(snapshot: string): Promise<void>;
  /** The watch's state, or what waits, has changed. */
  addListener(event: "change", listener: (event?: { error?: unknown }) => void): { remove(): void };
}

export interface WatchStatus {
  supported: boolean;
  paired: boolean;
  initializing: boolean;
  installed: boolean;
  reachable: boolean;
  acknowledgedIds: string[];
}

export const EMPTY_WATCH_STATUS: WatchStatus = {
  supported: false,
  paired: false,
  initializing: false,
  installed: false,
  reachable: false,
  acknowledgedIds: [],
};

/** Null where the device has no such connection. */
export function getWatchNative(): WatchNative | null {
  return nativeModule<WatchNative>("watchNative");
}

export async function readWatchStatus(watch = getWatchNative()): Promise<WatchStatus> {
  const status = asFields(await watch?.getStatus()) ?? {};
  return {
    supported: status.supported === true,
    paired: status.paired === true,
    initializing: status.initializing === true,
    installed: status.installed === true,
    reachable: status.reachable === true,
    acknowledgedIds: asArray(status.acknowledgedIds)?.filter((id) => typeof id === "string") ?? [],
  };
}
