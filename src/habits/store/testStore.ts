import type { HabitsData } from "@/habits/records/habit";
import { playedHaptics } from "@/platform/haptics.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { notifications } from "@/platform/notifications.fake";
import { createHabitsStore } from "./habitsStore";
import { createHabitStorage } from "./habitStorage";

const stops: (() => void)[] = [];

/** Lets everything run that waits for nothing but the storage. The clock must stand still. */
export const settle = () => jest.advanceTimersByTimeAsync(0);

afterEach(async () => {
  for (const stop of stops.splice(0)) stop();
  await settle();
  keyValueStore.reset();
  notifications.reset();
  playedHaptics.length = 0;
  jest.restoreAllMocks();
});

/** A running store on the given data, or on what is stored already. */
export async function openHabits(data?: HabitsData) {
  if (data) await createHabitStorage().persistHabits(data);
  const store = createHabitsStore();
  stops.push(store.start());
  await settle();
  return store.habits;
}
