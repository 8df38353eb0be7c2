/*
 * Lays the habits out as rows of cards in a scrolling list. They are grouped before the list sees
 * them, so its items are rows of one or two habits. Each card finds its reward by the habit's id,
 * and the props not used here go on to it unchanged. Scrolling sets a flag that shows a faint
 * shade along the top edge.
 */
import { LinearGradient } from "expo-linear-gradient";
import { type ComponentProps, type ReactElement, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { groupCollectionRows } from "@/core/look/responsiveLayout";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import type { Habit } from "@/habits/records/habit";
import { HabitCard } from "./HabitCard";
import { HabitCardList } from "./HabitCardList";
import type { HabitReward } from "./habitEncouragement";

/**
 * What a card takes, without the two props that differ from card to card; these come from habits
 * and rewards.
 */
interface Props extends Omit<ComponentProps<typeof HabitCard>, "habit" | "reward"> {
  habits: readonly Habit[];
  rewards: ReadonlyMap<string, HabitReward>;
  header: ReactElement;
  footer: ReactElement;
  empty: ReactElement;
  bottomPadding: number;
}

export const ROW_GAP = 14;

/** The cards in one column, or in two on a wide screen. */
export function HabitRows({ habits, rewards, header, footer, empty, bottomPadding, ...card }: Props) {
  const { colors } = useTheme();
  const { hasColumns, collectionMaxWidth } = useResponsiveLayout();
  // Set at each scroll event, but its value changes only when the offset passes 1, so most events
  // ask for no new render.
  const [isScrolled, setScrolled] = useState(false);
  // A row is known by its first habit, so it must not be empty. In two columns, a last row with
  // one habit gets an empty view beside it; without that the card would stretch over the full
  // width.
  return (
    <View style={styles.fill}>
      <HabitCardList
        data={groupCollectionRows(habits, hasColumns ? 2 : 1)}
        keyExtractor={(row) => row[0]!.id}
        initialNumToRender={8}
        showsVerticalScrollIndicator={false}
        onScroll={({ nativeEvent }) => setScrolled(nativeEvent.contentOffset.y > 1)}
        contentContainerStyle={[
          styles.content,
          { maxWidth: collectionMaxWidth, paddingBottom: bottomPadding },
        ]}
        ListHeaderComponent={header}
        ListFooterComponent={footer}
        ListEmptyComponent={empty}
        renderItem={({ item: row }) => (
          <View style={styles.row}>
            {row.map((habit) => (
              <View key={habit.id} style={styles.fill}>
                <HabitCard {...card} habit={habit} reward={rewards.get(habit.id)} />
              </View>
            ))}
            {hasColumns && row.length === 1 ? <View style={styles.fill} /> : null}
          </View>
        )}
      />
      {isScrolled && habits.length > 0 ? (
        <LinearGradient
          aria-hidden
          colors={[`${colors.surface}00`, `${colors.surface}40`, `${colors.surface}00`]}
          locations={[0, 0.3, 1]}
          style={styles.fade}
        />
      ) : null}
    </View>
  );
}

/**
 * The content grows to the height of the list, which gives the empty view room to centre itself.
 * The fade lies over the cards and lets touches through.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { alignSelf: "center", flexGrow: 1, paddingHorizontal: space.gutter, width: "100%" },
  row: { flexDirection: "row-reverse", gap: ROW_GAP, marginBottom: ROW_GAP },
  fade: { height: 16, left: 0, pointerEvents: "none", position: "absolute", right: 0, top: 0 },
});
