/*
 * Maps the home control to the props of a tile whose press opens the focus protection page.
 * Attention outranks on when the tone is chosen.
 */
import type { ComponentProps } from "react";
import type { ControlTile } from "@/core/kit/ControlTile";
import { openPage } from "@/core/kit/pageNavigation";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtectionHomeControl } from "./useFocusProtectionHomeControl";

/** Its row in a control sheet; null on a device that cannot block apps. */
export function useFocusProtectionTile(onBeforeOpen?: () => void): ComponentProps<typeof ControlTile> | null {
  const control = useFocusProtectionHomeControl();
  // Loading gives null as well, so no tile appears before the state is known.
  if (!control.shown) return null;
  return {
    accessibilityHint: control.accessibilityLabel,
    icon: control.icon,
    // The caller's step comes before the navigation.
    onPress() {
      onBeforeOpen?.();
      openPage("/focus-protection");
    },
    title: appStrings.focusProtection.homeControl.tileTitle,
    tone: control.needsAttention ? "attention" : control.isOn ? "on" : "neutral",
    value: control.label,
  };
}
