import { useEffect, useState } from "react";
import { createLatest } from "@/core/async/latest";
import { onAppReturn } from "@/core/state/onAppReturn";
import { androidApiLevel } from "@/platform/androidApiLevel";
import {
  API_LEVEL_WITH_ACCESS,
  getAndroidExactAlarmAccessAsync,
  requestAndroidExactAlarmAccessAsync,
} from "@/timer/alerts/exactAlarms";

export interface ExactAlarmAccess {
  /** Also where the system knows no such access, and while it isn't needed. */
  granted: boolean;
  requesting: boolean;
  request(): Promise<void>;
}

/** Follows the right to notify on the minute, which the user may give or take in the system's settings. */
export function useExactAlarmAccess(active: boolean): ExactAlarmAccess {
  const isNeeded = active && (androidApiLevel() ?? 0) >= API_LEVEL_WITH_ACCESS;
  const [granted, setGranted] = useState(true);
  const [requesting, setRequesting] = useState(false);
  const [beginCheck] = useState(createLatest);

  useEffect(() => {
    if (!isNeeded) return;
    async function check() {
      const isLatest = beginCheck();
      const answer = await getAndroidExactAlarmAccessAsync();
      if (isLatest()) setGranted(answer);
    }
    void check();
    const stop = onAppReturn(() => void check());
    return () => {
      stop();
      beginCheck();
      setGranted(true);
    };
  }, [beginCheck, isNeeded]);

  async function request() {
    if (requesting) return;
    setRequesting(true);
    if ((await requestAndroidExactAlarmAccessAsync()) === "granted") {
      beginCheck();
      setGranted(true);
    }
    setRequesting(false);
  }

  return { granted, requesting, request };
}
