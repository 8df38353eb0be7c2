import { StyleSheet, type ViewStyle } from "react-native";
import type { MD3Theme } from "react-native-paper";

export interface ChatTones {
  /** The panel itself. */
  sheet: string;
  /** What lies on it: buttons, menus, cards. */
  raised: string;
  chip: string;
  /** A quiet well. */
  fill: string;
  pressed: string;
}

export function chatTones({ dark, colors }: MD3Theme): ChatTones {
  return dark
    ? {
        sheet: colors.surface,
        raised: "#1C2E26",
        chip: "rgba(235,243,238,0.08)",
        fill: "rgba(235,243,238,0.07)",
        pressed: "rgba(235,243,238,0.14)",
      }
    : {
        sheet: "#ECF3F0",
        raised: "#FFFFFF",
        chip: "#FFFFFF",
        fill: "rgba(23,40,32,0.06)",
        pressed: "rgba(23,40,32,0.11)",
      };
}

/** The edge and shadow of a control that floats over the thread. */
export function floatingLook({ dark, colors }: MD3Theme): ViewStyle {
  return {
    borderColor: colors.outlineVariant,
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: dark ? "0 2px 10px rgba(0,0,0,0.35)" : "0 2px 10px rgba(23,60,47,0.12)",
  };
}
