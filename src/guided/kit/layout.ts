import { StyleSheet } from "react-native";
import { radius, space } from "@/core/look/theme";

/** Between the blocks of a page. */
export const BLOCK_GAP = 18;
export const READING_WIDTH = 760;

export const layout = StyleSheet.create({
  fill: { flex: 1 },
  row: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm },
  /** With a `maxWidth`: the middle of a wide window. */
  column: { alignSelf: "center", width: "100%" },
  card: { borderRadius: radius.card },
  panel: { borderRadius: radius.card, gap: space.sm, padding: space.lg },
  figures: { fontVariant: ["tabular-nums"], writingDirection: "ltr" },
});
