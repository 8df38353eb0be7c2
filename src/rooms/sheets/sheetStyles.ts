import { StyleSheet } from "react-native";
import { radius, space } from "@/core/look/theme";

export const sheetStyles = StyleSheet.create({
  form: { gap: space.xs },
  field: { backgroundColor: "transparent", textAlign: "right", writingDirection: "rtl" },
  outline: { borderRadius: radius.row },
  label: { paddingHorizontal: 0 },
  mainButton: { flexDirection: "row-reverse", minHeight: 52 },
});
