/*
 * Presents a result or suggestion as one pressable card with an icon, a kicker, a title and an
 * optional line below. `action` decides whether the card is a link: it enables the press, sets the
 * role and adds the row with the chevron. `undone` is independent of that and changes the look, so
 * an undone card with an action can still be opened.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { chatTones } from "@/chat/look/chatTones";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { IconWell } from "./IconWell";

const texts = appStrings.smartWyla;

interface Props {
  kicker: string;
  title: string;
  meta?: string;
  icon: string;
  /**
   * Replaces the given icon, mutes the colours, strikes the title and hides the `meta` line.
   */
  undone?: boolean;
  /** Names where a press leads; without it the card is only read. */
  action?: string | null;
  /**
   * Reached only while `action` is set, because the press is disabled without it.
   */
  onOpen?: () => void;
}

/** Something that the companion has made or suggests, with the way to it. */
export function ResultCard({ kicker, title, meta, icon, undone = false, action, onOpen }: Props) {
  const theme = useTheme();
  const { colors } = theme;
  const muted = { color: colors.onSurfaceVariant };
  // One colour for the icon, its well and the kicker, so that they change together.
  const color = undone ? colors.onSurfaceVariant : colors.primary;
  // The label joins the texts into one phrase, and `filter` drops the missing ones so that no
  // separator stands alone. It already contains the action, which is why the visible action row is
  // hidden from screen readers.
  return (
    <View
      style={[styles.card, { backgroundColor: chatTones(theme).raised, borderColor: colors.outlineVariant }]}
    >
      <Pressable
        aria-label={[kicker, title, meta, action].filter(Boolean).join(texts.control.listSeparator)}
        disabled={!action}
        onPress={onOpen}
        role={action ? "link" : undefined}
        style={({ pressed }) => [styles.main, pressed && { backgroundColor: colors.surfaceVariant }]}
      >
        <IconWell color={color} icon={undone ? "undo-variant" : icon} />
        <View style={styles.words}>
          <AppText style={{ color }} variant="labelMedium">
            {kicker}
          </AppText>
          <AppText style={undone && [styles.struck, muted]} variant="titleMedium">
            {title}
          </AppText>
          {meta && !undone ? (
            <AppText style={muted} variant="bodySmall">
              {meta}
            </AppText>
          ) : null}
          {action ? (
            <View aria-hidden style={styles.action}>
              <AppText style={{ color: colors.primary }} variant="labelLarge">
                {action}
              </AppText>
              <Icon color={colors.primary} size={18} source="chevron-left" />
            </View>
          ) : null}
        </View>
      </Pressable>
    </View>
  );
}

/**
 * `overflow` clips the pressed background, which belongs to the inner element, to the card's
 * rounded corners.
 */
const styles = StyleSheet.create({
  card: { borderRadius: radius.row, borderWidth: StyleSheet.hairlineWidth, overflow: "hidden" },
  main: { flexDirection: "row-reverse", gap: space.sm, minHeight: touchTarget, padding: space.sm },
  words: { flex: 1 },
  struck: { textDecorationLine: "line-through" },
  action: { alignItems: "center", flexDirection: "row-reverse", marginTop: space.xs },
});
