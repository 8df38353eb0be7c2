import { Platform } from "react-native";

/** Android spreads a shadow a little wider than the others do for the same radius. */
export function textShadowRadius(radius: number): number {
  return Platform.OS === "android" ? radius : radius * 1.2;
}
