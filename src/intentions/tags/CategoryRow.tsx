/*
 * Draws the pressable rows of a tag list: one kind for a tag, another for taking the tag away.
 * Both depend on their props and the theme alone and report a touch through onPress, so the owner
 * decides what a touch does. A managed list changes a row's wording and mark and adds lines about
 * its usage.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { ListedCategory } from "./categoryPages";
import { formatTimelineFullDayLabel } from "./formatTimelineFullDayLabel";
import { TagDot } from "./TagDot";

const texts = appStrings.intentions.timeline;
/**
 * Milliseconds that a finger must rest on the row before it counts as a long press.
 */
const LONG_PRESS_MS = 450;

interface Props {
  category: ListedCategory;
  /** A touch edits the tag instead of choosing it. */
  isManaged: boolean;
  /**
   * Shown as a check mark, and told to screen readers as both pressed and selected.
   */
  isSelected: boolean;
  disabled: boolean;
  /**
   * In a managed list a long press calls this too. React Native leaves out the normal press after
   * a handled long press, so one touch makes one call. Where rows are only chosen there is no long
   * press handler, and a long hold still ends as a press.
   */
  onPress: () => void;
}

export function CategoryRow({ category, isManaged, isSelected, disabled, onPress }: Props) {
  // The pressed background adds "14" to the primary colour as its alpha, 20 of 255 or about 8
  // percent, which needs a colour written as six hex digits.
  const { colors } = useTheme();
  // Usage can be absent, and then a managed row shows no details. A sessionCount of 0 gives the
  // unused text, and the last use has a line only where lastUsedAt is set.
  const { name, usage } = category;
  // Being selected goes before being managed: a chosen tag in a managed list has the check and not
  // the pencil.
  const mark = isSelected ? "check" : isManaged ? "pencil-outline" : null;
  const details = [typeRoles.secondary, { color: colors.onSurfaceVariant }];
  return (
    <Pressable
      role="button"
      aria-label={isManaged ? texts.manageNamedCategory(name) : texts.chooseNamedCategory(name)}
      aria-pressed={isSelected}
      aria-selected={isSelected}
      delayLongPress={LONG_PRESS_MS}
      disabled={disabled}
      onLongPress={isManaged ? onPress : undefined}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: `${colors.primary}14` }]}
    >
      <TagDot color={category.color} />
      <View style={styles.texts}>
        <AppText numberOfLines={1} variant="bodyLarge" style={{ color: colors.onSurface }}>
          {name}
        </AppText>
        {isManaged && usage ? (
          <AppText style={details}>
            {usage.sessionCount === 0
              ? texts.categoryUnused
              : texts.categoryUsage(usage.totalSeconds, usage.sessionCount)}
          </AppText>
        ) : null}
        {isManaged && usage?.lastUsedAt ? (
          <AppText style={details}>
            {texts.categoryLastUsed(formatTimelineFullDayLabel(usage.lastUsedAt))}
          </AppText>
        ) : null}
      </View>
      {mark ? (
        <Icon source={mark} size={20} color={isSelected ? colors.primary : colors.onSurfaceVariant} />
      ) : null}
    </Pressable>
  );
}

interface ResetProps {
  label: string;
  isSelected: boolean;
  disabled: boolean;
  onPress: () => void;
}

/** Takes the tag away. */
export function ResetCategoryRow({ label, isSelected, disabled, onPress }: ResetProps) {
  const { colors } = useTheme();
  return (
    <Pressable
      role="button"
      aria-pressed={isSelected}
      aria-selected={isSelected}
      disabled={disabled}
      onPress={onPress}
      style={[styles.row, styles.reset, { backgroundColor: colors.surfaceVariant }]}
    >
      <Icon source="tag-off-outline" size={20} color={colors.onSurfaceVariant} />
      <AppText variant="bodyLarge" style={[styles.texts, { color: colors.onSurface }]}>
        {label}
      </AppText>
      {isSelected ? <Icon source="check" size={20} color={colors.primary} /> : null}
    </Pressable>
  );
}

/**
 * The reset row lists its own style after the shared one, so its horizontal padding replaces that
 * of the other rows.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: touchTarget + 4,
    paddingHorizontal: space.xl,
    paddingVertical: space.xs,
  },
  texts: { flex: 1 },
  reset: {
    borderRadius: radius.row,
    marginBottom: space.xs,
    marginHorizontal: space.md,
    paddingHorizontal: space.xs,
  },
});
