/*
 * Lets the user pick a reminder time from a short list, under a note. It keeps no choice of its
 * own: a press reports the minutes through `onSelect`, and the mark moves only when the parent
 * passes a new `selected`.
 */
import { StyleSheet, View } from "react-native";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { AnswerPill } from "@/onboarding/look/AnswerPill";
import { onboardingSceneColors as colors, sceneTextGlow } from "@/onboarding/look/sceneColors";
import { balancedLines } from "@/platform/view/viewStyles";

const texts = appStrings.onboarding.reminder;

/**
 * `times` must hold no duplicates, since the minutes serve as keys.
 */
interface Props {
  /** Minutes after midnight. */
  times: readonly number[];
  /**
   * Compared by exact value: 1200 marks the 20:00 pill, and a time missing from `times` marks
   * none.
   */
  selected: number;
  shown: boolean;
  disabled: boolean;
  onSelect(minutes: number): void;
}

export function SceneReminder({ times, selected, shown, disabled, onSelect }: Props) {
  return (
    <View style={styles.scene}>
      <AppText style={styles.note} textBreakStrategy="balanced">
        {texts.note}
      </AppText>
      <View aria-label={texts.timesLabel} role="radiogroup" style={styles.times}>
        {times.map((minutes, order) => (
          <AnswerPill
            disabled={disabled}
            icon="clock-outline"
            key={minutes}
            label={texts.time(minutes)}
            onPress={() => onSelect(minutes)}
            order={order}
            selected={minutes === selected}
            shown={shown}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  scene: { gap: space.sm },
  note: { ...sceneTextGlow(), ...balancedLines, color: colors.inkSoft, fontSize: 15, lineHeight: 23 },
  times: { gap: space.xs },
});
