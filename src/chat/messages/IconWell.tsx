/*
 * Centres an icon on a small rounded square tinted with the icon's own colour.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { radius } from "@/core/look/theme";

/** An icon on a square of its own colour, thinned. */
export function IconWell({ icon, color }: { icon: string; color: string }) {
  // The tint is about 14 % in the dark and 7 % in the light. It is appended as hex digits, so
  // `color` must be a six-digit hex colour.
  const { dark } = useTheme();
  return (
    <View style={[styles.well, { backgroundColor: `${color}${dark ? "24" : "12"}` }]}>
      <Icon color={color} size={20} source={icon} />
    </View>
  );
}

const styles = StyleSheet.create({
  well: {
    alignItems: "center",
    borderRadius: radius.control,
    height: 38,
    justifyContent: "center",
    width: 38,
  },
});
