import { createTremorFilter, TREMOR_INTERVAL_MS, type TremorListener } from "./tremorFilter";

/** Delivers nothing on a device without a gyroscope. Answers the function that stops it. */
export function subscribeToTremorSensor(listener: TremorListener): () => void {
  const filter = createTremorFilter(listener);
  let isStopped = false;
  let subscription: { remove(): void } | undefined;

  async function listen() {
    // The package's index would also load the pedometer and the other sensors.
    const { default: Gyroscope } = await import("expo-sensors/build/Gyroscope");
    if (!(await Gyroscope.isAvailableAsync()) || isStopped) return;
    Gyroscope.setUpdateInterval(TREMOR_INTERVAL_MS);
    subscription = Gyroscope.addListener(({ x, y }) => filter(x, y));
  }

  listen().catch(() => undefined);
  return () => {
    isStopped = true;
    subscription?.remove();
  };
}
