import { useEffect, useState } from "react";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { getAppActivity, onAppActivityChange, onWindowFocusChange } from "@/platform/appState";

interface BackgroundPlayback {
  reduceMotion: boolean;
  /** The app is in front and its window has the user's attention. */
  isActive: boolean;
}

export function useBackgroundPlayback(): BackgroundPlayback {
  const reduceMotion = useReduceMotion(true);
  const [isInFront, setInFront] = useState(() => getAppActivity() === "active");
  const [isFocused, setFocused] = useState(true);
  useEffect(() => onAppActivityChange((activity) => setInFront(activity === "active")), []);
  useEffect(() => onWindowFocusChange(setFocused), []);
  return { reduceMotion, isActive: isInFront && isFocused };
}
