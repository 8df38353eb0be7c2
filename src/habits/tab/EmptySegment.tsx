/*
 * Fills the place of the cards when the chosen view has none. The isToday flag alone picks the
 * icon, the title and whether a second line follows. The way out is the button, which leaves the
 * change of view to the caller through onViewAll.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitText } from "@/habits/parts/HabitText";

const texts = appStrings.habits;

/** There are habits, but none for today, or none that is completed. */
export function EmptySegment({ isToday, onViewAll }: { isToday: boolean; onViewAll: () => void }) {
  const { colors } = useTheme();
  return (
    <View style={styles.middle}>
      <View style={[styles.badge, { backgroundColor: colors.primaryContainer }]}>
        <Icon source={isToday ? "weather-night" : "flag-checkered"} size={32} color={colors.primary} />
      </View>
      <HabitText variant="titleMedium" centred>
        {isToday ? texts.emptyToday : texts.emptyCompleted}
      </HabitText>
      {isToday ? (
        <HabitText tone="muted" centred>
          {texts.emptyTodayBody}
        </HabitText>
      ) : null}
      <HabitButton onPress={onViewAll}>{texts.viewAll}</HabitButton>
    </View>
  );
}

/**
 * The growing middle takes the height its parent has left, so the content stands centred in it.
 * The badge's radius is half of its 72, which makes it a circle.
 */
const styles = StyleSheet.create({
  middle: {
    alignItems: "center",
    flexGrow: 1,
    gap: space.xs,
    justifyContent: "center",
    paddingVertical: space.xl,
  },
  badge: {
    alignItems: "center",
    borderRadius: 36,
    height: 72,
    justifyContent: "center",
    marginBottom: space.xs,
    width: 72,
  },
});
