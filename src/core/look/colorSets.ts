import { textShadowRadius } from "./textShadowRadius";

/**
 * Colours of surfaces that the theme's roles don't cover. A set with a `light` and a `dark` half
 * is read by the theme's dark flag; a few components take the dark half because they draw on a
 * dark scene.
 */
export const dialogBackdropColors = {
  light: "rgba(18,42,33,0.42)",
  dark: "rgba(0,0,0,0.60)",
  /** Behind a dialog that was opened from inside another one. */
  nestedLight: "rgba(18,42,33,0.18)",
  nestedDark: "rgba(0,0,0,0.24)",
} as const;

/** The surfaces of the light theme; with the dark one, each component gives its own fill. */
export const lightSurfaceColors = {
  glass: "rgba(255,255,255,0.42)",
  glassBorder: "rgba(255,255,255,0.72)",
  content: "rgba(248,252,250,0.90)",
  contentBorder: "#D4E2DC",
  dialog: "rgba(248,252,250,0.94)",
} as const;

/** Dialogs have no frame in the dark theme. */
export const lightDialogFrame = {
  borderColor: lightSurfaceColors.glassBorder,
  borderRadius: 28,
  borderWidth: 1,
} as const;

export const dialogBorderColors = {
  light: lightSurfaceColors.glassBorder,
  dark: "rgba(210,239,226,0.18)",
} as const;

/** A menu is opaque, and in the dark lighter than the dialog that it may open on. */
export const menuColors = { light: "#FFFFFF", dark: "#1C2E26" } as const;

export const dialogCloseDiscColors = { light: "#E9F0EC", dark: "#22332B" } as const;

export const headerIconButtonColors = {
  blurIntensity: 0,
  light: { surface: "transparent", border: "transparent" },
  dark: { surface: "transparent", border: "transparent" },
} as const;

/** Keeps text legible over the moving scene. */
export const sceneTextHalo = {
  light: halo("rgba(255,255,255,0.92)"),
  dark: halo("rgba(5,10,18,0.72)"),
} as const;

function halo(textShadowColor: string) {
  return {
    textShadowColor,
    textShadowOffset: { width: 0, height: 0 },
    textShadowRadius: textShadowRadius(8),
  };
}

export const capsuleTextMetrics = { fontSize: 13, lineHeight: 18 } as const;

export const capsuleSurfaceColors = {
  light: {
    surface: "rgba(255,255,255,0.72)",
    border: "rgba(255,255,255,0.82)",
    divider: "rgba(35,77,60,0.14)",
    ink: "#234D3C",
    mutedInk: "#3B5D50",
    /** For words that stand on the scene itself: the lake is as dark as a middle grey. */
    sceneInk: "#0B2118",
  },
  dark: {
    surface: "rgba(17,33,27,0.66)",
    border: "rgba(206,235,222,0.18)",
    divider: "rgba(206,235,222,0.16)",
    ink: "#EBF3EE",
    mutedInk: "#C9D9D1",
    sceneInk: "#EBF3EE",
  },
} as const;

/** The page canvas and the cards on it. */
export const canvasSurfaceColors = {
  light: {
    canvasTop: "#F3F7F5",
    canvasBottom: "#E6EEEA",
    card: "#FBFDFC",
    cardBorder: "#DAE6E1",
    inset: "#F0F5F3",
    insetBorder: "#E1EBE6",
  },
  dark: {
    canvasTop: "#111D18",
    canvasBottom: "#0B1511",
    card: "#15231D",
    cardBorder: "rgba(206,235,222,0.10)",
    inset: "rgba(235,243,238,0.045)",
    insetBorder: "rgba(206,235,222,0.08)",
  },
} as const;

/** A page ranks its blocks: one hero card, strips below it, then quiet utility rows. */
export const pageTierColors = {
  light: {
    hero: "#FFFDF9",
    heroDone: "#FCF3E4",
    heroBorder: "#EEE8DC",
    heroShadow: "#183E30",
    heroShadowOpacity: 0.1,
    heroElevation: 5,
    strip: "#EFF6F2",
    stripBorder: "#D9E8E0",
    stripIconWell: "#FFFFFF",
    utility: "rgba(255,255,255,0.55)",
    utilityBorder: "#E1EBE6",
    badge: "#EBF4EF",
    badgeInk: "#235241",
    badgeNeutral: "#EEF3F1",
    badgeNeutralInk: "#556961",
    iconWell: "#E6F1EC",
    track: "#E6EFEA",
    coverFrame: "rgba(19,38,31,0.08)",
    warm: "#FDF6F0",
    warmBorder: "#F2DFCE",
    warmInk: "#6E3F1C",
    warmAction: "#FFFFFF",
    warmActionBorder: "#E9D3C0",
    warmActionInk: "#8C4716",
    outlineChip: "#FFFFFF",
    outlineChipBorder: "#D5E4DC",
    outlineChipInk: "#245544",
  },
  dark: {
    hero: "#1E2A23",
    heroDone: "#2A2B21",
    heroBorder: "rgba(255,240,214,0.09)",
    heroShadow: "#000000",
    heroShadowOpacity: 0,
    heroElevation: 0,
    strip: "#1B2924",
    stripBorder: "#283D35",
    stripIconWell: "rgba(235,243,238,0.07)",
    utility: "rgba(235,243,238,0.03)",
    utilityBorder: "rgba(206,235,222,0.08)",
    badge: "rgba(155,213,190,0.14)",
    badgeInk: "#CDEBDD",
    badgeNeutral: "rgba(255,255,255,0.08)",
    badgeNeutralInk: "#A8B8B1",
    iconWell: "#23362F",
    track: "rgba(206,235,222,0.12)",
    coverFrame: "rgba(255,255,255,0.10)",
    warm: "rgba(214,134,68,0.12)",
    warmBorder: "rgba(214,134,68,0.28)",
    warmInk: "#F3CDB9",
    warmAction: "rgba(214,134,68,0.20)",
    warmActionBorder: "rgba(214,134,68,0.36)",
    warmActionInk: "#F6C192",
    outlineChip: "#1B2722",
    outlineChipBorder: "#2B3E36",
    outlineChipInk: "#B6D8C9",
  },
} as const;

export const progressRingColors = {
  light: {
    track: "#E6EEE9",
    fill: "#326B57",
    dot: "#FEB34D",
    dotHalo: "rgba(254,179,77,0.28)",
  },
  dark: {
    track: "rgba(206,235,222,0.13)",
    fill: "#9BD5BE",
    dot: "#F4B85C",
    dotHalo: "rgba(244,184,92,0.22)",
  },
} as const;

export const paceStatusColors = {
  light: {
    busy: { surface: "#F5F0E3", ink: "#5E4F27", dot: "#A8893E" },
    plan: { surface: "#FDF2E9", ink: "#944813", dot: "#C86D2D" },
  },
  dark: {
    busy: { surface: "rgba(217,198,155,0.14)", ink: "#E8D9B4", dot: "#D9C69B" },
    plan: { surface: "rgba(240,183,157,0.14)", ink: "#F3C9B3", dot: "#F0B79D" },
  },
} as const;

export const answerMarkColors = {
  light: {
    right: { surface: "#EAF6F0", edge: "#B7D9C8", ink: "#225C45" },
    wrong: { surface: "#FBEFED", edge: "#EBC7C2", ink: "#9A2E25" },
  },
  dark: {
    right: { surface: "rgba(155,213,190,0.12)", edge: "rgba(155,213,190,0.30)", ink: "#BFE5D3" },
    wrong: { surface: "rgba(255,180,171,0.10)", edge: "rgba(255,180,171,0.28)", ink: "#FFB4AB" },
  },
} as const;

/** Statistics controls and charts in the light theme; the dark one takes its colour roles. */
export const lightTonalColors = {
  control: "#DDE9E4",
  controlIndicator: "#FFFFFF",
  inset: "#E6EFEB",
  track: "#CFDED7",
  gridline: "#C9D8D1",
  reference: "#7E9C8F",
} as const;

export const premiumColors = {
  light: {
    surface: "#FBF1D9",
    softSurface: "#FDF7E8",
    border: "#E6CF9A",
    softBorder: "#F0E2C0",
    ink: "#6B4E16",
    ripple: "rgba(107,78,22,0.12)",
  },
  dark: {
    surface: "#3A2F18",
    softSurface: "#2B2517",
    border: "#6B5727",
    softBorder: "#483C20",
    ink: "#F0D9A0",
    ripple: "rgba(240,217,160,0.14)",
  },
} as const;

export const scopeHeaderToolColors = {
  light: {
    add: { surface: "#DCEEE5", ink: "#275E4B" },
    neutral: { surface: "#E8EEEB", ink: "#52665D" },
  },
  dark: {
    add: { surface: "rgba(155,213,190,0.18)", ink: "#B4E2CE" },
    neutral: { surface: "rgba(235,243,238,0.09)", ink: "#BBCBC3" },
  },
} as const;

export function companionSpeechColors(dark: boolean) {
  return dark
    ? { surface: "#142620", border: "rgba(163,201,184,0.32)", ink: "#E6F0EA" }
    : { surface: "#F8FCF9", border: "rgba(44,94,79,0.14)", ink: "#24453A" };
}

/** The colours of Wyla's spoken words; `ahead` are those that the voice has still to reach. */
export function wylaSpeechColors(dark: boolean) {
  return dark
    ? {
        surface: "#142620",
        border: "rgba(163,201,184,0.32)",
        spoken: "#E6F0EA",
        ahead: "rgba(230,240,234,0.3)",
        voiceDot: "#F2C14E",
        shadow: "#000000",
      }
    : {
        surface: "#F8FCF9",
        border: "rgba(44,94,79,0.14)",
        spoken: "#24453A",
        ahead: "rgba(36,69,58,0.3)",
        voiceDot: "#F2C14E",
        shadow: "#173C2F",
      };
}
