/*
 * Centres content at full width, up to 720 wide.
 */
import type { ViewStyle } from "react-native";
import { space } from "@/core/kit/theme";

export const settingsColumn: ViewStyle = {
  alignSelf: "center",
  maxWidth: 720,
  paddingHorizontal: space.gutter,
  width: "100%",
};
