import { useEffect, useId } from "react";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { holdAwake, releaseAwake } from "@/platform/keepAwake";

/** Keeps the screen on while `enabled` and the app is in front. Two screens with one tag don't disturb each other. */
export function useScreenAwake(enabled: boolean, tag: string): void {
  const id = useId();
  useEffect(() => {
    if (!enabled) return;
    const ownTag = `${tag}:${id}`;
    const follow = () => (getAppActivity() === "active" ? holdAwake(ownTag) : releaseAwake(ownTag));
    follow();
    const stopFollowing = onAppActivityChange(follow);
    return () => {
      stopFollowing();
      releaseAwake(ownTag);
    };
  }, [enabled, tag, id]);
}
