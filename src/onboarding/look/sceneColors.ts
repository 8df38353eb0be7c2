/*
 * Holds the palette that the onboarding scenes draw from, with a helper for the shadow behind
 * their text. Most inks and surfaces are translucent, so what is seen depends on the picture or
 * veil beneath them. Lists are gradients, and `storyTopStops` gives one position for each colour
 * of `storyTop`, so the two must keep the same length. Gradients that fade to nothing keep the
 * same red, green and blue and lower only the alpha, which avoids a tint on the way. `as const`
 * makes the lists readonly tuples of fixed length.
 */
import type { TextStyle } from "react-native";
import { textShadowRadius } from "@/core/look/textShadowRadius";

/** The scenes are dark in both themes: light ink, faint glass, and gold for what is chosen. */
export const onboardingSceneColors = {
  ink: "#FFF7EA",
  inkSoft: "rgba(255,247,234,0.82)",
  inkQuiet: "rgba(255,247,234,0.80)",
  inkDim: "rgba(255,247,234,0.46)",
  glow: "rgba(3,12,10,0.60)",

  storyTop: ["rgba(4,12,14,0.62)", "rgba(4,12,14,0.40)", "rgba(4,12,14,0)"],
  storyTopStops: [0, 0.24, 0.42],
  storyBottom: ["rgba(4,12,14,0)", "rgba(4,12,14,0.46)"],
  storyBase: "#0B1416",
  segmentTrack: "rgba(255,247,234,0.28)",

  conversation: ["rgba(5,16,13,0)", "rgba(5,16,13,0.66)", "rgba(5,16,13,0.88)", "rgba(5,16,13,0.93)"],
  conversationTop: ["rgba(5,16,13,0.32)", "rgba(5,16,13,0)"],
  typingVeil: "rgba(5,16,13,0.74)",

  pill: "rgba(255,247,234,0.07)",
  pillPressed: "rgba(255,247,234,0.14)",
  pillBorder: "rgba(255,236,200,0.20)",
  pillBorderQuiet: "rgba(255,236,200,0.14)",
  glassHighlight: "inset 0 1px 0 rgba(255,244,224,0.10)",
  card: "rgba(18,33,29,0.92)",
  glassLocked: "rgba(44,36,15,0.90)",

  field: "rgba(255,247,234,0.09)",
  fieldEdge: "rgba(242,193,78,0.60)",
  fieldGlow: "inset 0 1px 0 rgba(255,244,224,0.10), 0 0 22px rgba(242,193,78,0.18)",
  plantEdge: "rgba(255,236,200,0.24)",

  gold: "#F2C14E",
  goldSoft: "rgba(242,193,78,0.14)",
  goldEdge: "rgba(242,193,78,0.72)",
  goldGlow: "0 0 18px rgba(242,193,78,0.28)",
  goldHighlight: "rgba(242,193,78,0.40)",
  ticketLight: ["rgba(242,193,78,0.16)", "rgba(242,193,78,0.08)"],
  heroTicketLight: ["rgba(242,193,78,0.18)", "rgba(242,193,78,0.06)"],

  action: ["#FFF3D6", "#F5D78F"],
  actionPressed: ["#F6E4B4", "#EBC56A"],
  actionInk: "#2B2210",
  actionGlow: "0 0 28px rgba(242,193,78,0.32), 0 6px 16px rgba(3,12,10,0.30)",
  actionGlowPressed: "0 0 14px rgba(242,193,78,0.26), 0 2px 8px rgba(3,12,10,0.30)",

  track: "rgba(0,0,0,0.26)",
  trackShadow: "inset 0 2px 6px rgba(0,0,0,0.35)",
  trackEdge: "rgba(255,236,200,0.14)",
  rail: "rgba(255,247,234,0.10)",
  socketEdge: "rgba(242,193,78,0.35)",
  socketIcon: "rgba(242,193,78,0.55)",
  trail: ["rgba(242,193,78,0.06)", "rgba(242,193,78,0.34)"],
  trailGlow: "0 0 16px rgba(242,193,78,0.18)",
  trailCore: ["rgba(255,225,150,0.10)", "rgba(255,225,150,0.85)"],
  handleCore: "#FFF0C4",
  handleMid: "#F6D27A",
  handleEdge: "#E6B243",
  sparkle: "#FFF6DA",

  tileEdge: "rgba(190,225,255,0.60)",
  tileBase: "rgba(10,22,30,0.55)",
  tileGlow: "0 0 18px rgba(120,185,255,0.50), inset 0 1px 0 rgba(255,255,255,0.35)",
  tileHues: {
    play: ["rgba(150,200,255,0.42)", "rgba(70,120,235,0.26)"],
    heart: ["rgba(170,190,255,0.42)", "rgba(110,100,240,0.26)"],
    chat: ["rgba(140,225,255,0.42)", "rgba(50,150,220,0.26)"],
    camera: ["rgba(160,210,255,0.42)", "rgba(80,140,250,0.26)"],
  },
  count: "#FF4D4F",
  countRing: "0 0 0 2px rgba(5,16,13,0.9), 0 0 10px rgba(255,77,79,0.55)",
} as const;

/** Keeps light text readable over a bright part of the picture. */
export function sceneTextGlow(size = 14, height = 1): TextStyle {
  // Despite its name, `glow` is nearly black: a dark halo that sets light letters off. The shadow
  // moves only downwards, by `height`, and its blur goes through `textShadowRadius` first, so
  // `size` is not always the final radius. The result is meant to be spread into a text style, as
  // `SceneLink` does with a size of 8, and fields written after it win.
  return {
    textShadowColor: onboardingSceneColors.glow,
    textShadowOffset: { width: 0, height },
    textShadowRadius: textShadowRadius(size),
  };
}
