import { HabitButton } from "@/habits/parts/HabitButton";
import type { HabitObstacle } from "@/habits/records/habit";
import { formatHabitObstacleAction } from "@/habits/rules/habitWording";

interface Props {
  chosen: HabitObstacle | undefined;
  disabled: boolean;
  compact?: boolean;
  /** Without its icon. */
  plain?: boolean;
  onPress: () => void;
}

/** Names what got in the way of a missed day, or asks for it. */
export function ObstacleButton({ chosen, plain = false, ...rest }: Props) {
  const { label, accessibilityLabel, icon } = formatHabitObstacleAction(chosen);
  return (
    <HabitButton {...rest} icon={plain ? undefined : icon} aria-label={accessibilityLabel}>
      {label}
    </HabitButton>
  );
}
