/*
 * Draws a list of ways to begin as one bordered panel of pressable rows, and nothing when the list
 * is empty. It holds no state: the caller supplies the words, the icon and the action of each row.
 * A row marked free shows that word beside its title and adds it to the label for screen readers.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { chatTones } from "@/chat/look/chatTones";
import { IconWell } from "@/chat/messages/IconWell";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.smartWyla;

export interface StarterRow {
  /**
   * Serves as the React key, so it must be unique within one list.
   */
  key: string;
  icon: string;
  /**
   * Both the visible title and the start of the spoken label, which sets it apart from the price
   * word with the list separator.
   */
  title: string;
  /** Said only where other things have a price. */
  free: boolean;
  onPress(): void;
}

/** Ways to begin, as the rows of one card. */
export function Starters({ rows }: { rows: readonly StarterRow[] }) {
  // The whole theme is kept because chatTones takes it, not just its colours.
  const theme = useTheme();
  const { colors } = theme;
  // Without this check an empty list would still leave the panel's border on the page.
  if (rows.length === 0) return null;
  return (
    <View
      style={[styles.panel, { backgroundColor: chatTones(theme).raised, borderColor: colors.outlineVariant }]}
    >
      {rows.map(({ key, icon, title, free, onPress }, index) => (
        <Pressable
          aria-label={free ? `${title}${texts.control.listSeparator}${texts.free}` : title}
          key={key}
          onPress={onPress}
          role="button"
          style={({ pressed }) => [
            styles.row,
            index > 0 && { borderTopColor: colors.outlineVariant, borderTopWidth: StyleSheet.hairlineWidth },
            pressed && { backgroundColor: colors.surfaceVariant },
          ]}
        >
          <IconWell color={colors.primary} icon={icon} />
          <View style={styles.words}>
            <AppText style={styles.title} variant="labelLarge">
              {title}
            </AppText>
            {free ? (
              <AppText style={{ color: colors.primary }} variant="labelSmall">
                {texts.free}
              </AppText>
            ) : null}
          </View>
          <Icon color={colors.onSurfaceVariant} size={18} source="chevron-left" />
        </Pressable>
      ))}
    </View>
  );
}

/**
 * The panel's hidden overflow clips the fill of a pressed first or last row to the rounded
 * corners. Rows run in reverse, which puts the icon at the right and the chevron at the left; the
 * title may shrink, so a long one leaves room for the price word.
 */
const styles = StyleSheet.create({
  panel: { borderRadius: radius.row, borderWidth: StyleSheet.hairlineWidth, overflow: "hidden" },
  row: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 58,
    paddingHorizontal: space.sm,
    paddingVertical: space.xs,
  },
  words: { alignItems: "center", flex: 1, flexDirection: "row-reverse", gap: space.xs },
  title: { flexShrink: 1, fontSize: 15 },
});
