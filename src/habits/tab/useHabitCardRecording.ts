import { useEffect, useState } from "react";
import { useSignal } from "@/core/state/signal";
import { useHabitsSignal } from "@/habits/HabitsProvider";
import { createHabitCardRecording } from "./habitCardRecording";

/** Its operations, and the callback it is first given, stay the same for as long as it is used. */
export function useHabitCardRecording(onJourneyComplete?: (habitId: string) => void) {
  const habits = useHabitsSignal();
  const [recording] = useState(() => createHabitCardRecording(habits, onJourneyComplete));
  useEffect(() => recording.start(), [recording]);
  const { recordSuccess, encourageAfterMiss, undoSuccess, clearNotice, tell, setScreenActive } = recording;
  const { notice, working } = useSignal(recording.state);
  const rewards = useSignal(recording.rewards);
  return {
    rewards,
    notice,
    working,
    recordSuccess,
    encourageAfterMiss,
    undoSuccess,
    clearNotice,
    tell,
    setScreenActive,
  };
}
