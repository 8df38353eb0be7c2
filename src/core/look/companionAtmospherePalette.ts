import { darkPaperTheme } from "./theme";

/** Takes the place of the theme's colours over a companion's scene, which is dark in both themes. */
export const companionAtmospherePalette = {
  primary: "#D7A45D",
  onPrimary: "#1B160F",
  onSurface: "#F6EBDD",
  onSurfaceVariant: "rgba(246,235,219,0.78)",
  glass: "rgba(10,18,29,0.70)",
  border: "rgba(247,233,208,0.25)",
  accentStart: "#F7E7C7",
  accentEnd: "#D7A45D",
  centerSurface: "rgba(10,18,29,0.72)",
  centerBorder: "rgba(247,233,208,0.24)",
  dialTrack: "rgba(246,235,219,0.20)",
  quietTrack: "rgba(185,205,217,0.24)",
  knob: "#F4D9A4",
  knobBorder: "#5D452B",
  shadow: "#050A11",
} as const;

/** For whole components over such a scene. */
export const companionAtmosphereTheme = {
  ...darkPaperTheme,
  colors: {
    ...darkPaperTheme.colors,
    primary: companionAtmospherePalette.primary,
    onPrimary: companionAtmospherePalette.onPrimary,
    primaryContainer: companionAtmospherePalette.knobBorder,
    onPrimaryContainer: companionAtmospherePalette.onSurface,
    onSurface: companionAtmospherePalette.onSurface,
    onSurfaceVariant: companionAtmospherePalette.onSurfaceVariant,
  },
};
