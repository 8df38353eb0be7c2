import { useState } from "react";
import { useSignal } from "@/core/state/signal";
import { homeLakeParts } from "./homeLakeParts";

interface Suggestions {
  texts: string[];
  select: (text: string) => void;
  dismiss: (text: string) => void;
}

/** Puts the room's intentions before the other suggestions. One that is dismissed is only hidden here. */
export function useRoomPresets(others: Suggestions): Suggestions {
  const presets = useSignal(homeLakeParts, (parts) => parts.roomPresets);
  const [hidden, setHidden] = useState<readonly string[]>([]);
  return {
    ...others,
    texts: [...new Set([...presets, ...others.texts])].filter((text) => !hidden.includes(text)),
    dismiss: (text) => (presets.includes(text) ? setHidden([...hidden, text]) : others.dismiss(text)),
  };
}
