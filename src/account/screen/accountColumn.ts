import { StyleSheet } from "react-native";
import { space } from "@/core/look/theme";

/** From a sheet: in a browser a plain object would win over the sheets that follow it. */
export const { accountColumn } = StyleSheet.create({
  accountColumn: { alignSelf: "center", maxWidth: 720, paddingHorizontal: space.gutter, width: "100%" },
});
