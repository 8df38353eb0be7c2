/*
 * Fills the shared sheet with shortcut rows to exercises, a row that switches recall on or off,
 * and a button to the recall settings. The shortcuts and the button leave through the sheet's
 * `open`, which closes it first; the switch writes to the recall provider and leaves the sheet
 * open. Both kinds of row use the same text block and row style, so they line up.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Divider, Icon, useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsSwitch } from "@/core/kit/SettingsSwitch";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { type ExerciseId, EXERCISES, type ReadinessExercise } from "@/readiness/exercises";
import { readinessAccentColors } from "@/readiness/look/exerciseColors";
import { EXERCISE_ICON_SIZE, ExerciseIcon } from "@/readiness/look/ExerciseIcon";
import { useRecall } from "@/readiness/recall/RecallProvider";
import { OfferSheet, type OfferSheetProps } from "./OfferSheet";

const shared = appStrings.mentalExercises;
const texts = shared.readinessSheet;

/**
 * The order here is the order on the sheet.
 */
const SHORTCUT_IDS: ExerciseId[] = ["disconnect", "visualFocus", "mindDump"];
/**
 * Going through the ids, and not through `EXERCISES`, is what keeps that order. An id without an
 * exercise gives an empty list and so loses its row, where a `find` would leave an `undefined` to
 * crash on.
 */
const SHORTCUTS = SHORTCUT_IDS.flatMap((id) => EXERCISES.filter((exercise) => exercise.id === id));

/** Three short exercises before a round, and the switch of the recall pauses. */
export function ReadinessSheet(props: OfferSheetProps) {
  return (
    <OfferSheet {...props} subtitle={texts.subtitle} title={texts.title}>
      {({ open }) => (
        <>
          {SHORTCUTS.map((exercise) => (
            <ShortcutRow exercise={exercise} key={exercise.id} onPress={() => open(exercise.route)} />
          ))}
          <Divider />
          <RecallRow />
          <AppButton
            compact
            contentStyle={styles.button}
            icon="tune-variant"
            onPress={() => open("/readiness/recall?from=focus")}
            style={styles.settings}
            accessibilityLabel={texts.recallSettings}
          >
            {texts.recallSettings}
          </AppButton>
        </>
      )}
    </OfferSheet>
  );
}

/**
 * The whole row is one button. The title and duration are joined into its label and the hint is
 * spoken apart from them, so the row is read as one thing.
 */
function ShortcutRow({ exercise, onPress }: { exercise: ReadinessExercise; onPress(): void }) {
  const { colors } = useTheme();
  // Texts are found by the exercise's id, so an id used as a shortcut needs an entry in
  // `shared.items`.
  const { title, duration, hint } = shared.items[exercise.id];
  return (
    <Pressable
      accessibilityHint={hint}
      aria-label={shared.pairLabel(title, duration)}
      onPress={onPress}
      role="button"
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <ExerciseIcon exercise={exercise} />
      <RowTexts note={duration} title={title} />
      <Icon color={colors.onSurfaceVariant} size={22} source="chevron-left" />
    </Pressable>
  );
}

/**
 * Not pressable as a whole, unlike the shortcuts: only the switch reacts. It takes no props, since
 * the provider holds all it shows.
 */
function RecallRow() {
  // The switch is disabled until `isReady`, so no tap can write a setting before the provider
  // reports that it is ready.
  const { isReady, settings, setEnabled } = useRecall();
  const accent = readinessAccentColors(useTheme().dark);
  return (
    <View style={styles.row}>
      <View style={[styles.badge, { backgroundColor: accent.iconBackground }]}>
        <Icon color={accent.icon} size={22} source="eye-off-outline" />
      </View>
      <RowTexts
        note={texts.recallPacing(shared.recall.pacing[settings.pacing].title)}
        title={texts.recallTitle}
      />
      <SettingsSwitch
        accessibilityLabel={texts.recallTitle}
        accessible
        disabled={!isReady}
        onValueChange={(enabled) => {
          selectionFeedback();
          // The tapped value is not kept here. The switch is drawn from `settings.enabled`, so it
          // follows the provider and not the finger.
          void setEnabled(enabled);
        }}
        value={settings.enabled}
      />
    </View>
  );
}

/**
 * With `flex: 1` the texts take the width left between the icon and the control at the other end,
 * which pushes that control to the edge.
 */
function RowTexts({ title, note }: { title: string; note: string }) {
  const { colors } = useTheme();
  return (
    <View style={styles.texts}>
      <AppText variant="titleMedium">{title}</AppText>
      <AppText style={{ color: colors.onSurfaceVariant }} variant="bodySmall">
        {note}
      </AppText>
    </View>
  );
}

/**
 * In a left-to-right layout, `row-reverse` puts the first child at the right: icon, texts, then
 * chevron or switch at the left. That is why the chevron points left. The badge is a circle
 * because its radius is half its side, and it shares `EXERCISE_ICON_SIZE` with the exercise icons.
 */
const styles = StyleSheet.create({
  row: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm, minHeight: 60 },
  pressed: { opacity: 0.7 },
  texts: { flex: 1 },
  badge: {
    alignItems: "center",
    borderRadius: EXERCISE_ICON_SIZE / 2,
    height: EXERCISE_ICON_SIZE,
    justifyContent: "center",
    width: EXERCISE_ICON_SIZE,
  },
  settings: { alignSelf: "flex-end" },
  button: { flexDirection: "row-reverse" },
});
