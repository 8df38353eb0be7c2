import { StyleSheet } from "react-native";
import { space } from "@/core/look/theme";

/** The few arrangements that all card screens are made of. Rows read from the right. */
export const layout = StyleSheet.create({
  fill: { flex: 1 },
  shrink: { flexShrink: 1 },
  stack: { gap: space.stack },
  tight: { gap: space.xxs },
  row: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs },
  wrap: { alignItems: "center", flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xs },
  centred: { alignItems: "center", justifyContent: "center" },
  start: { alignSelf: "flex-end" },
  below: { marginTop: space.stack },
  flush: { marginTop: 0 },
  bare: { margin: 0 },
});
