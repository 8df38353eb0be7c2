/*
 * Lets the user pick an obstacle from a list and then shows the matching tip with a close button.
 * The owner holds both the choice and whether it is stored, so choosing only calls onChoose, and
 * the view moves on when the props do.
 */
import { StyleSheet, View } from "react-native";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HABIT_OBSTACLES, type HabitObstacle } from "@/habits/records/habit";
import { HabitConfirmationContent } from "./HabitConfirmation";

interface Props {
  disabled: boolean;
  current: HabitObstacle | undefined;
  /** Only once the choice is stored; until then the list stays for another try. */
  isAnswered: boolean;
  onChoose: (obstacle: HabitObstacle) => void;
  onClose: () => void;
}

const texts = appStrings.habits;

/** Asks what got in the way, and answers with a tip. */
export function HabitObstaclePrompt({ disabled, current, isAnswered, onChoose, onClose }: Props) {
  // Both conditions are needed: current alone may be a choice that is not stored yet, and the tip
  // cannot be looked up without an obstacle. If storing fails, the list remains with current still
  // marked.
  if (isAnswered && current) {
    return (
      <View aria-live="polite" style={styles.tip}>
        <HabitConfirmationContent icon="lightbulb-on-outline" description={texts.obstacleTips[current]} />
        <HabitButton tone="filled" disabled={disabled} onPress={onClose}>
          {texts.close}
        </HabitButton>
      </View>
    );
  }
  return (
    <EditorChoiceGroup>
      {HABIT_OBSTACLES.map((obstacle) => (
        <EditorChoiceRow
          key={obstacle}
          label={texts.obstacles[obstacle]}
          selected={obstacle === current}
          disabled={disabled}
          onPress={() => onChoose(obstacle)}
        />
      ))}
    </EditorChoiceGroup>
  );
}

const styles = StyleSheet.create({ tip: { gap: space.lg } });
