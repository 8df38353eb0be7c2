import { StyleSheet } from "react-native";
import { pageHeader } from "@/core/kit/ScreenHeader";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";

export const CARD_PADDING = 20;

export const statisticsStyles = StyleSheet.create({
  /** The column of a page, also on a wide screen. */
  page: { alignSelf: "center", maxWidth: 680, paddingHorizontal: space.gutter, width: "100%" },
  header: pageHeader,
  iconButton: { margin: 0 },
  card: { borderRadius: radius.card, gap: space.sm, padding: CARD_PADDING },
  /** A card of links, whose rows bring their own height. */
  linkCard: { borderRadius: radius.card, paddingHorizontal: CARD_PADDING, paddingVertical: space.xxs },
  linkRow: { borderRadius: radius.control, marginHorizontal: -space.xs },
  linkContent: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: touchTarget,
    paddingHorizontal: space.xs,
  },
  linkLabel: { flex: 1, fontFamily: fontFamilies.medium },
  title: { fontFamily: fontFamilies.bold },
  rowTitle: { fontFamily: fontFamilies.medium },
  muted: { opacity: 0.72 },
  row: { alignItems: "center", flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xs },
  /** A row that stays on one line. */
  line: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs },
  flex: { flex: 1 },
  stack: { gap: space.stack },
  centred: { textAlign: "center" },
  /** The inside of a button, with its icon at the right. */
  button: { flexDirection: "row-reverse", minHeight: touchTarget },
  modal: { maxWidth: 480, width: "100%" },
  modalContent: { gap: space.sm, paddingBottom: space.lg, paddingHorizontal: space.lg },
  footer: { paddingBottom: space.lg, paddingHorizontal: space.lg, paddingTop: space.xs },
  number: { fontVariant: ["tabular-nums"], writingDirection: "ltr" },
});
