/*
 * Holds the design constants and builds the two Paper themes from them. Font family names feed the
 * type roles and the font scale, and both themes share that one scale, so a change of type reaches
 * light and dark alike. The constants are evaluated from top to bottom as the module loads, so
 * each must stand below those it reads. The backdrops come from colorSets, which for the same
 * reason must not read this module while it loads.
 */
import { configureFonts, MD3DarkTheme, MD3LightTheme, type MD3Theme } from "react-native-paper";
import { dialogBackdropColors } from "./colorSets";

/**
 * The names under which the app's root registers the font files. The name alone chooses the weight:
 * Android knows each file as normal only, and takes the system's font when it is asked for bold.
 */
export const fontFamilies = {
  regular: "Tajawal-Regular",
  medium: "Tajawal-Medium",
  bold: "Tajawal-Bold",
  extraBold: "Tajawal-ExtraBold",
  timer: "BarlowCondensed-SemiBold",
} as const;

/** Fragments that a text style spreads in; what a role leaves out stays the text's own. */
export const typeRoles = {
  heading: { fontFamily: fontFamilies.bold },
  label: { fontFamily: fontFamilies.medium },
  body: { fontFamily: fontFamilies.regular },
  secondary: { fontFamily: fontFamilies.medium, fontSize: 13, lineHeight: 20 },
  metric: { fontFamily: fontFamilies.bold, fontSize: 36, lineHeight: 44 },
  ringTitle: { fontFamily: fontFamilies.extraBold, fontSize: 20, lineHeight: 30 },
  ringCaption: { fontFamily: fontFamilies.medium, fontSize: 12, lineHeight: 16 },
} as const;

/**
 * The named uses at the end repeat steps of the scale: `gutter` equals `lg`, `stack` equals `sm`
 * and `section` equals `xl`. They are separate numbers, so changing a step doesn't move them.
 */
export const space = {
  xxs: 4,
  xs: 8,
  sm: 12,
  md: 16,
  lg: 20,
  xl: 24,
  xxl: 32,
  xxxl: 40,
  /** The horizontal margin of a page. */
  gutter: 20,
  /** Between stacked items. */
  stack: 12,
  section: 24,
} as const;

/**
 * `pill` exceeds half the height of any usual control, and a radius that large is cut down to
 * fully round ends.
 */
export const radius = { badge: 8, control: 12, row: 16, card: 24, sheet: 28, pill: 999 } as const;

/** How long the app's usual movements take, in milliseconds. */
export const motion = { quick: 160, standard: 240, gentle: 420 } as const;

/** The least height and width of anything that can be pressed. */
export const touchTarget = 48;

/**
 * The row's numbers depend on each other: 56 less a stroke of 4 on both sides leaves 48, so a
 * cover of 44 has 2 to spare all round. A thicker stroke or a larger cover uses that up. `minArc`
 * is a share of the full turn: 0.04 of 360 degrees is 14.4 degrees.
 */
export const progressRing = {
  hero: 124,
  heroCompact: 104,
  heroDone: 104,
  heroStroke: 12,
  row: 56,
  rowStroke: 4,
  rowCover: 44,
  stripWell: 40,
  completionDot: 12,
  /** The least share of the circle that is drawn for any progress at all. */
  minArc: 0.04,
} as const;

/**
 * The orange is also the light progress ring's dot in colorSets, written out there a second time,
 * so a new value has to be set in both places.
 */
export const ostrelMarkColors = { cream: "#FCEDDD", green: "#85B09D", orange: "#FEB34D" } as const;

/** The timer dial on a light theme, and the brand's own surface. */
export const colors = {
  accentStart: "#78AA95",
  accentEnd: "#275E4B",
  centerSurface: "rgba(255,255,255,0.34)",
  centerBorder: "rgba(255,255,255,0.76)",
  dialTrack: "rgba(255,255,255,0.58)",
  quietTrack: "rgba(50,107,87,0.17)",
  knob: "#FFFFFF",
  knobBorder: "#326B57",
  timerReadout: "#234D3C",
  brandBackground: "#456B78",
  brandForeground: "#FCEBDD",
} as const;

/**
 * Has the dial's keys from `colors` but neither `timerReadout` nor the brand colours, so code that
 * picks one of the two sets by theme can read just the shared keys.
 */
export const darkTimerDialColors = {
  accentStart: "#C0EAD8",
  accentEnd: "#79BCA0",
  centerSurface: "rgba(15,31,25,0.64)",
  centerBorder: "rgba(207,237,224,0.20)",
  dialTrack: "rgba(226,243,235,0.18)",
  quietTrack: "rgba(192,234,216,0.16)",
  knob: "#9BD5BE",
  knobBorder: "#173F32",
} as const;

/**
 * Equal to the dark theme's `primary` and `onSurface`, but written out: `darkPaperTheme` is
 * declared further down, and reading it here would throw as the module loads.
 */
export const darkSurfaceProtectionColors = { protected: "#9BD5BE", neutral: "#EBF3EE" } as const;

/**
 * `paused` has no `accentEnd`, so code that handles both states must narrow to `rest` before it
 * reads that key.
 */
export const timerStateColors = {
  rest: {
    light: { label: "#194A46", accentEnd: "#2E7D78" },
    dark: { label: "#93D8CF", accentEnd: "#6CB9B1" },
  },
  paused: { light: { label: "#5F3C04" }, dark: { label: "#F2CB7C" } },
} as const;

const plain = { fontFamily: fontFamilies.regular } as const;
const middle = { fontFamily: fontFamilies.medium } as const;
const strong = { fontFamily: fontFamilies.bold } as const;

/**
 * Each variant gives its family alone; size, line height and letter spacing stay those of Paper's
 * own scale. A variant left out of this list would keep Paper's font family as well.
 */
const scale = configureFonts({
  config: {
    displayLarge: plain,
    displayMedium: plain,
    displaySmall: plain,
    headlineLarge: strong,
    headlineMedium: strong,
    headlineSmall: strong,
    titleLarge: strong,
    titleMedium: strong,
    titleSmall: middle,
    labelLarge: middle,
    labelMedium: middle,
    labelSmall: middle,
    bodyLarge: plain,
    bodyMedium: plain,
    bodySmall: plain,
  },
});
/** A text without a variant takes the `default` entry. */
const fonts = { ...scale, default: { ...scale.default, ...plain } };

/**
 * The base theme supplies what isn't set here, such as the animation settings. `colors` replaces
 * the base's object as a whole instead of merging with it, so every role must be listed; the
 * `MD3Theme` type reports one that is absent. Elevation levels 1 to 5 are translucent, from 0.86
 * to 0.97, so what lies under a raised surface shines through a little.
 */
export const lightPaperTheme: MD3Theme = {
  ...MD3LightTheme,
  dark: false,
  roundness: 24,
  fonts,
  colors: {
    primary: "#326B57",
    onPrimary: "#FFFFFF",
    primaryContainer: "#D8ECE4",
    onPrimaryContainer: "#123B2E",
    secondary: "#74664B",
    onSecondary: "#FFFFFF",
    secondaryContainer: "#F2E8D4",
    onSecondaryContainer: "#302C22",
    tertiary: "#B65D3C",
    onTertiary: "#FFFFFF",
    tertiaryContainer: "#FFE2D6",
    onTertiaryContainer: "#4A1A08",
    error: "#BA1A1A",
    onError: "#FFFFFF",
    errorContainer: "#FFDAD6",
    onErrorContainer: "#410002",
    background: "#EAF2EF",
    onBackground: "#172820",
    surface: "#F8FCFA",
    onSurface: "#172820",
    surfaceVariant: "#DFEAE5",
    onSurfaceVariant: "#52665D",
    surfaceDisabled: "rgba(27,38,33,0.12)",
    onSurfaceDisabled: "rgba(27,38,33,0.38)",
    outline: "#6F8179",
    outlineVariant: "#D4E2DC",
    inverseSurface: "#2C322E",
    inverseOnSurface: "#EEF2ED",
    inversePrimary: "#AAD5C4",
    shadow: "#173C2F",
    scrim: "#000000",
    backdrop: dialogBackdropColors.light,
    elevation: {
      level0: "transparent",
      level1: "rgba(255,255,255,0.86)",
      level2: "rgba(255,255,255,0.90)",
      level3: "rgba(255,255,255,0.93)",
      level4: "rgba(255,255,255,0.95)",
      level5: "rgba(255,255,255,0.97)",
    },
  },
};

/**
 * Built like the light theme, but here a higher elevation is also a lighter colour, from 24,39,33
 * at level 1 to 42,65,54 at level 5. `companionAtmosphereTheme` spreads these colours and
 * overrides six of them, so a change to any other role shows over the companion's scene too.
 */
export const darkPaperTheme: MD3Theme = {
  ...MD3DarkTheme,
  dark: true,
  roundness: 24,
  fonts,
  colors: {
    primary: "#9BD5BE",
    onPrimary: "#073829",
    primaryContainer: "#285D4A",
    onPrimaryContainer: "#D4F1E3",
    secondary: "#D9C69B",
    onSecondary: "#3C2F16",
    secondaryContainer: "#51452B",
    onSecondaryContainer: "#F5E7C7",
    tertiary: "#F0B79D",
    onTertiary: "#4A210F",
    tertiaryContainer: "#6E3A23",
    onTertiaryContainer: "#FFE0D1",
    error: "#FFB4AB",
    onError: "#690005",
    errorContainer: "#93000A",
    onErrorContainer: "#FFDAD6",
    background: "#0E1814",
    onBackground: "#EBF3EE",
    surface: "#15231D",
    onSurface: "#EBF3EE",
    surfaceVariant: "#34453D",
    onSurfaceVariant: "#BBCBC3",
    surfaceDisabled: "rgba(235,243,238,0.12)",
    onSurfaceDisabled: "rgba(235,243,238,0.38)",
    outline: "#899A92",
    outlineVariant: "#3E5048",
    inverseSurface: "#DEE8E2",
    inverseOnSurface: "#23312B",
    inversePrimary: "#326B57",
    shadow: "#000000",
    scrim: "#000000",
    backdrop: dialogBackdropColors.dark,
    elevation: {
      level0: "transparent",
      level1: "rgba(24,39,33,0.92)",
      level2: "rgba(29,47,39,0.94)",
      level3: "rgba(34,54,45,0.95)",
      level4: "rgba(38,60,50,0.96)",
      level5: "rgba(42,65,54,0.97)",
    },
  },
};

/** The fill of a glass dialog. */
export const androidDialogGlassTint = {
  light: lightPaperTheme.colors.surface,
  dark: darkPaperTheme.colors.surface,
} as const;
