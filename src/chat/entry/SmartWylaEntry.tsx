/*
 * Passes a screen's round, focus surface and scope on to the chat through effects, and draws
 * nothing itself. Each effect follows only its own values, so a new scope does not publish the
 * round again. The focus surface is withdrawn when the component goes.
 */
import { useEffect, useEffectEvent } from "react";
import { useWylaFocusCompanionSetting } from "@/companion/focus/useWylaFocusCompanionSetting";
import type { RoundContext } from "@/companion/store/chatShare";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { useWylaVoiceSetting } from "@/companion/voice/useWylaVoiceSetting";

interface Props {
  context: Omit<RoundContext, "tone" | "recordedMuted">;
  /** A touch on him opens the chat while this holds. */
  focusSurface?: boolean;
  onResume?: () => void;
  scope?: string | null;
}

/** Tells the chat what goes on around it. */
export function SmartWylaEntry({ context, focusSurface = false, onResume, scope = null }: Props) {
  const setFocusSurface = useSmartWyla((wyla) => wyla.setFocusSurface);
  const publishRound = useSmartWyla((wyla) => wyla.publishRound);
  const setConversationScope = useSmartWyla((wyla) => wyla.setConversationScope);
  const { tone } = useWylaFocusCompanionSetting();
  const { muted: recordedMuted } = useWylaVoiceSetting();

  // Calls the newest onResume, so a caller may pass a new function at every draw without the
  // surface being withdrawn and set again.
  const resume = useEffectEvent(() => onResume?.());
  useEffect(() => {
    setFocusSurface(focusSurface, () => resume());
    return () => setFocusSurface(false);
  }, [focusSurface, setFocusSurface]);
  useEffect(
    () => publishRound({ ...context, tone, recordedMuted }),
    [context, publishRound, recordedMuted, tone],
  );
  useEffect(() => setConversationScope(scope), [scope, setConversationScope]);
  return null;
}
