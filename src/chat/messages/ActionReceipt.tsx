/*
 * Shows one finished action as a card: an icon, the line that tells what was done, an optional
 * detail and list, and a footer with links to view and undo it. It keeps no state of its own; the
 * owner passes `undone` and `busy` and reacts to the callbacks. Once `undone` is set, the same
 * card turns into a struck record without detail or footer.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { QuietLink } from "@/chat/look/QuietLink";
import { isolateLatin } from "@/chat/text/isolateLatin";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";
import { appStrings } from "@/core/texts/appStrings";
import { IconWell } from "./IconWell";

const texts = appStrings.smartWyla.chat.receipt;

interface Props {
  /**
   * Also goes into the undo link's accessibility label, so that several receipts can be told apart
   * by ear.
   */
  line: string;
  /**
   * Cut after three lines, and dropped once the action is undone.
   */
  detail?: string;
  /** The items of a group. */
  lines?: readonly string[];
  /**
   * Changes the icon and its colour, strikes the line and the items, and hides both links even if
   * their callbacks are still passed.
   */
  undone?: boolean;
  /**
   * The link appears only if this is given. Without this and `onView` the footer is left out
   * altogether.
   */
  onUndo?: () => void;
  /**
   * Called without the press event, so a handler with optional parameters does not receive it by
   * mistake.
   */
  onView?: () => void;
  /**
   * Serves as both the visible text and the accessibility label of the link.
   */
  viewLabel?: string;
  /** An undo is running. */
  busy?: boolean;
}

/** What the companion has done, with the way to see it and to take it back. */
export function ActionReceipt({
  line,
  detail,
  lines = [],
  undone = false,
  onUndo,
  onView,
  viewLabel = texts.view,
  busy = false,
}: Props) {
  const { colors } = useTheme();
  const top = useIconAlignedTextOffset("labelLarge");
  const muted = { color: colors.onSurfaceVariant };
  // Shared by the line and the items, so that both are struck together. The word that says it was
  // undone takes `muted` alone and stays readable.
  const ink = undone ? [muted, styles.struck] : { color: colors.onSurface };
  // The polite live region lets a screen reader announce the change to undone without interrupting
  // what it is saying. In the footer an empty view stands in for a missing view link: with
  // `space-between` in a reversed row, a lone undo link would otherwise move to the right edge.
  return (
    <View
      aria-live="polite"
      style={[styles.card, { backgroundColor: colors.elevation.level2, borderColor: colors.outlineVariant }]}
    >
      <View style={styles.body}>
        <IconWell
          color={undone ? colors.onSurfaceVariant : colors.primary}
          icon={undone ? "undo-variant" : "check"}
        />
        <View style={styles.words}>
          {undone && <AppText style={[styles.undone, muted]}>{texts.undone}</AppText>}
          <AppText style={[styles.line, ink]}>{isolateLatin(line)}</AppText>
          {detail && !undone ? (
            <AppText numberOfLines={3} style={[styles.small, muted]}>
              {isolateLatin(detail)}
            </AppText>
          ) : null}
          {lines.map((item, position) => (
            <View key={position} style={styles.item}>
              <AppText aria-hidden style={[styles.small, muted]}>
                •
              </AppText>
              <AppText numberOfLines={2} style={[styles.small, styles.itemText, ink]}>
                {isolateLatin(item)}
              </AppText>
            </View>
          ))}
        </View>
      </View>
      {!undone && (onView || onUndo) && (
        <View style={styles.actions}>
          {onView ? (
            <Pressable
              aria-label={viewLabel}
              hitSlop={4}
              onPress={() => onView()}
              role="link"
              style={({ pressed }) => [styles.link, pressed && styles.pressed]}
            >
              <AppText style={[styles.linkText, { color: colors.primary, top }]}>{viewLabel}</AppText>
              <Icon color={colors.primary} size={18} source="chevron-left" />
            </Pressable>
          ) : (
            <View />
          )}
          {onUndo && (
            <QuietLink
              accessibilityLabel={texts.undoLabel(line)}
              label={texts.undo}
              loading={busy}
              muted
              onPress={onUndo}
            />
          )}
        </View>
      )}
    </View>
  );
}

/**
 * Rows are reversed so that they begin at the right. The negative bottom margin of `actions` takes
 * back some of the card's padding, since the links already bring room of their own through their
 * touch height.
 */
const styles = StyleSheet.create({
  card: { borderRadius: radius.row, borderWidth: StyleSheet.hairlineWidth, padding: space.sm },
  body: { flexDirection: "row-reverse", gap: 10 },
  words: { flex: 1, gap: 2, justifyContent: "center" },
  undone: { ...typeRoles.label, fontSize: 13, lineHeight: 18 },
  line: { ...typeRoles.label, fontSize: 16, lineHeight: 24 },
  small: { ...typeRoles.body, fontSize: 14, lineHeight: 21 },
  struck: { textDecorationLine: "line-through" },
  item: { flexDirection: "row-reverse", gap: 6 },
  itemText: { flex: 1 },
  // The link's text begins under the words.
  actions: {
    flexDirection: "row-reverse",
    justifyContent: "space-between",
    marginBottom: -space.xs,
    paddingRight: space.xxxl,
  },
  link: {
    alignItems: "center",
    flexDirection: "row-reverse",
    flexShrink: 1,
    minHeight: touchTarget,
    paddingHorizontal: space.xs,
  },
  linkText: { ...typeRoles.label, flexShrink: 1, fontSize: 14, lineHeight: 20 },
  pressed: { opacity: 0.6 },
});
