/*
 * Builds the props of a control tile that opens the companion, from two values the hook picks out
 * of its store, or null while the companion is not enabled.
 */
import type { ComponentProps } from "react";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import type { ControlTile } from "@/core/kit/ControlTile";
import { appStrings } from "@/core/texts/appStrings";

/** The chat's row in a control sheet; null where he has no service. */
export function useSmartWylaTile(onBeforeOpen?: () => void): ComponentProps<typeof ControlTile> | null {
  const isEnabled = useSmartWyla((wyla) => wyla.enabled);
  const open = useSmartWyla((wyla) => wyla.open);
  // Stands after both hooks, so that they run in the same order on each drawing.
  if (!isEnabled) return null;
  return {
    icon: "chat-processing-outline",
    title: appStrings.smartWyla.open,
    value: appStrings.smartWyla.tileHint,
    onPress() {
      onBeforeOpen?.();
      open();
    },
  };
}
