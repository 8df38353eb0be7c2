import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { space } from "@/core/kit/theme";
import { appStrings } from "@/core/texts/appStrings";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HABIT_OBSTACLES, type HabitObstacle } from "@/habits/records/habit";
import { HabitConfirmationContent } from "./HabitConfirmation";

interface Props {
  disabled: boolean;
  current: HabitObstacle | undefined;
  /** True when it was stored; otherwise the list stays for another try. */
  onChoose: (obstacle: HabitObstacle) => Promise<boolean>;
  onClose: () => void;
}

const texts = appStrings.habits;

/** Asks what got in the way, and answers with a tip. */
export function HabitObstaclePrompt({ disabled, current, onChoose, onClose }: Props) {
  const [answer, setAnswer] = useState<HabitObstacle>();
  const isWaiting = useRef(false);

  async function choose(obstacle: HabitObstacle) {
    if (isWaiting.current) return;
    isWaiting.current = true;
    if (await onChoose(obstacle).catch(() => false)) setAnswer(obstacle);
    isWaiting.current = false;
  }

  if (answer) {
    return (
      <View aria-live="polite" style={styles.tip}>
        <HabitConfirmationContent icon="lightbulb-on-outline" description={texts.obstacleTips[answer]} />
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
          onPress={() => choose(obstacle)}
        />
      ))}
    </EditorChoiceGroup>
  );
}

const styles = StyleSheet.create({ tip: { gap: space.lg } });
