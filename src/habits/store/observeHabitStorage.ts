import { captureError } from "@/core/errors/captureError";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";

const SLOW_AFTER_MS = 5000;
const PENDING = "Habit storage operation remains pending";

/** Reports an operation that fails, or that hangs while the user waits; it changes nothing about it. */
export async function observeHabitStorage<T>(
  phase: "load" | "save",
  operation: () => Promise<T>,
): Promise<T> {
  const report = (error: unknown, safeMessage: string, code: string) =>
    captureError(error, { operation: `habits.storage.${phase}`, safeMessage, diagnostics: { phase, code } });
  const isInFront = () => getAppActivity() === "active";
  const timer = isInFront()
    ? setTimeout(() => isInFront() && report(new Error(PENDING), PENDING, "slow"), SLOW_AFTER_MS)
    : undefined;
  // In the background the system may hold everything still, which is nobody's fault.
  const stopListening = onAppActivityChange((activity) => {
    if (activity !== "active") clearTimeout(timer);
  });
  try {
    return await operation();
  } catch (error) {
    report(error, "Habit storage operation failed", "rejected");
    throw error;
  } finally {
    clearTimeout(timer);
    stopListening();
  }
}
