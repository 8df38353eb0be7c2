/*
 * Draws a divider as thin as the screen can show.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";

export function Rule() {
  return (
    <View style={{ backgroundColor: useTheme().colors.outlineVariant, height: StyleSheet.hairlineWidth }} />
  );
}
