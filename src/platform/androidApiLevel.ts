import { Platform } from "react-native";

/** The level of the system's interfaces, which tells what it can do; null on other systems. */
export function androidApiLevel(): number | null {
  return Platform.OS === "android" ? Platform.Version : null;
}
