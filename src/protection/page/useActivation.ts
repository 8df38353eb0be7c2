/*
 * Moves through stages to tell a setup completed during this visit from one that was already
 * there, and celebrates only the former. The stage changes during render, and an effect on
 * isActivated then gives the haptic, the announcement and the bounce.
 */
import { useIsFocused } from "expo-router";
import { useEffect, useEffectEvent, useState } from "react";
import { AccessibilityInfo, Animated } from "react-native";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { appStrings } from "@/core/texts/appStrings";
import { useNativeDriver } from "@/platform/view/animation";
import type { SetupFlow } from "./useSetupFlow";

/** Celebrates a setup that the user has just finished, once nothing covers the page. */
export function useActivation(isSetUp: boolean, { hasActed, isGuideOpen }: SetupFlow) {
  const isFocused = useIsFocused();
  const reduceMotion = useReduceMotion();
  const [scale] = useState(() => new Animated.Value(1));
  const [stage, setStage] = useState<"unfinished" | "finished" | "pending" | "activated">(
    isSetUp ? "finished" : "unfinished",
  );
  // True only when stage and setup disagree, so setting state during render settles after one
  // pass. A setup completed without any step taken here goes straight to finished; otherwise it
  // waits as pending until the page is focused and the guide is closed.
  if (isSetUp === (stage === "unfinished"))
    setStage(!isSetUp ? "unfinished" : hasActed ? "pending" : "finished");
  else if (stage === "pending" && isFocused && !isGuideOpen) setStage("activated");

  const celebrate = useEffectEvent(() => {
    successFeedback();
    AccessibilityInfo.announceForAccessibility(appStrings.focusProtection.setup.activatedTitle);
    // Reduced motion drops only the bounce; the haptic and the announcement have already been
    // given.
    if (reduceMotion) return;
    Animated.sequence([
      Animated.timing(scale, { toValue: 0.82, duration: 110, useNativeDriver }),
      Animated.spring(scale, { toValue: 1, damping: 8, stiffness: 240, useNativeDriver }),
    ]).start();
  });
  const isActivated = stage === "activated";
  useEffect(() => {
    if (isActivated) celebrate();
  }, [isActivated]);

  return { isActivated, scale };
}
