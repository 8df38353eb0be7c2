import { Appearance } from "react-native";

/** "unspecified" follows the device. */
export function overrideAppearance(scheme: "light" | "dark" | "unspecified"): void {
  Appearance.setColorScheme(scheme);
}
