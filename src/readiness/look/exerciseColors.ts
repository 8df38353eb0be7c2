/*
 * Holds the color values of the readiness exercises. The functions choose between a dark and a
 * light value by the flag the caller passes in, while the constants are the same in both themes.
 * Nothing here reads the theme itself, so a component must pass the current flag again when the
 * theme changes.
 */
import type { ExerciseId } from "@/readiness/exercises";

/**
 * The surface and the border are partly transparent, so what lies behind a card tints it.
 */
export function exerciseColors(dark: boolean) {
  return {
    title: dark ? "#EBF3EE" : "#172820",
    secondary: dark ? "#BBCBC3" : "#4A5D55",
    capsule: dark ? "rgba(78,140,117,0.25)" : "#E4EFEA",
    capsuleText: dark ? "#A3C9B8" : "#2C5E4F",
    border: dark ? "rgba(163,201,184,0.14)" : "rgba(255,255,255,0.85)",
    surface: dark ? "rgba(18,32,28,0.82)" : "rgba(255,255,255,0.78)",
  };
}

/** Of a control that is chosen or switched on. */
export function readinessAccentColors(dark: boolean) {
  return {
    highlight: dark ? "rgba(78,140,117,0.25)" : "#DFECE6",
    border: dark ? "#5BA388" : "#2C5E4F",
    icon: dark ? "#A3C9B8" : "#2C5E4F",
    iconBackground: dark ? "rgba(78,140,117,0.25)" : "#E4EFEA",
  };
}

/** The rooms are dark in both themes. */
export const nightRoomColors = {
  top: "#0C1914",
  sage: "#7AB8A0",
  mist: "#E6DEC8",
  amber: "#C87D55",
  pine: "#2C5E4F",
  calmRing: "rgba(122,184,160,0.25)",
  rippleRing: "rgba(200,125,85,0.62)",
  text: "#E6EFEA",
  secondary: "rgba(230,239,234,0.68)",
  sheet: "rgba(20,40,32,0.8)",
  border: "rgba(163,201,184,0.16)",
  option: "rgba(122,184,160,0.08)",
  buttonText: "#F3F8F5",
} as const;

/** The edge by which a filled button stands out from a dark room. */
export const nightButtonEdge = { borderColor: nightRoomColors.sage, borderWidth: 1 } as const;

export const visualFocusColors = { background: "#0B1612", sun: "#E8C988", flash: "#A8E6CB" } as const;

/**
 * The satisfies clause makes a missing or misspelled exercise id a type error, yet keeps the exact
 * type of each entry. It checks the values only as objects, so a forgotten color shows up first
 * where it is read.
 */
export const exerciseIconColors = {
  mindDump: { foreground: "#8C6249", background: "#F2EAE4", darkForeground: "#D7B59D" },
  disconnect: { foreground: "#2C5E4F", background: "#E4EFEA", darkForeground: "#A3C9B8" },
  visualFocus: { foreground: "#4F7085", background: "#E6EEF2", darkForeground: "#AEC6D5" },
  recall: { foreground: "#6E5D78", background: "#EDE9F0", darkForeground: "#C9B9D3" },
  breathing: { foreground: "#3B7A67", background: "#E2EFEA", darkForeground: "#A3D1C0" },
} as const satisfies Record<ExerciseId, object>;
