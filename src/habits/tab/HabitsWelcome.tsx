/*
 * Invites the user to a first habit with a heading, a preview of a journey and two ways to begin.
 * Both end in onCreate: a suggestion hands over its preset, the wide button below hands over
 * nothing. The panel keeps no state and creates nothing itself.
 */
import { StyleSheet, View } from "react-native";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { HabitPreset } from "@/habits/dialog/dialogState";
import { HabitJourneyPreview } from "@/habits/journey/HabitJourneyPreview";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitText } from "@/habits/parts/HabitText";
import { HabitCreateAction } from "./HabitCreateAction";
import { HabitListSurface } from "./HabitListSurface";

interface Props {
  /** Somebody is looking at it. */
  active: boolean;
  disabled: boolean;
  onCreate: (preset?: HabitPreset) => void;
}

const texts = appStrings.habits;

/**
 * The kind is fixed here while the title comes from the app's texts, so a reworded title must
 * still suit its kind. Titles also serve as keys, so no two may be the same.
 */
const SUGGESTIONS: HabitPreset[] = [
  { title: texts.suggestions.read, kind: "build" },
  { title: texts.suggestions.walk, kind: "build" },
  { title: texts.suggestions.sugar, kind: "reduce" },
  { title: texts.suggestions.phoneAtNight, kind: "abstain" },
];

/**
 * The wide button gets a wrapped onCreate, so its preset stays undefined whatever the press passes
 * along.
 */
export function HabitsWelcome({ active, disabled, onCreate }: Props) {
  return (
    <HabitListSurface style={styles.panel}>
      <View style={styles.group}>
        <HabitText variant="titleLarge" role="heading">
          {texts.emptyTitle}
        </HabitText>
        <HabitText tone="primary">{texts.emptyBody}</HabitText>
      </View>
      <HabitJourneyPreview active={active} />
      <View style={styles.group}>
        <HabitText variant="labelLarge" tone="muted">
          {texts.suggestionsTitle}
        </HabitText>
        <View style={styles.suggestions}>
          {SUGGESTIONS.map((preset) => (
            <HabitButton
              key={preset.title}
              compact
              tone="tonal"
              disabled={disabled}
              onPress={() => onCreate(preset)}
              style={styles.suggestion}
            >
              {preset.title}
            </HabitButton>
          ))}
        </View>
      </View>
      <HabitCreateAction label={texts.startFirstHabit} disabled={disabled} onCreate={() => onCreate()} />
    </HabitListSurface>
  );
}

/**
 * At 40% or more each, two suggestions can share a row and three cannot, as they would need 120%.
 * Growing lets them fill what is left, and a single one takes the whole row.
 */
const styles = StyleSheet.create({
  panel: { alignSelf: "center", gap: space.lg, maxWidth: 720, padding: space.lg, width: "100%" },
  group: { gap: space.xs },
  suggestions: { flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xs },
  suggestion: { flexGrow: 1, minWidth: "40%" },
});
