/*
 * Checks the recording permission and turns the various forms of refusal into one "permission"
 * error. `openMicrophone` uses the same translation for failures while it starts the sound.
 */
import { WylaError } from "@/companion/client/wylaError";
import { NATIVE_PERMISSION_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { asFields, asOneOf, asString } from "@/core/parse";
import { microphone } from "@/platform/microphone";

/** Asks when it may; fails with "permission" unless the app may record. */
export async function ensureMicrophone(): Promise<void> {
  const { granted, canAskAgain } = await withinLimit(microphone.permission());
  if (granted) return;
  // The question is put only if the system would still show it; otherwise the refusal is
  // immediate.
  if (!canAskAgain || !(await withinLimit(microphone.askPermission())).granted)
    throw new WylaError("permission");
}

/** Every layer has its own word for a refused microphone. */
export function isMicrophonePermissionError(error: unknown): boolean {
  // A thrown value that is not an object has neither field and so counts as no refusal.
  const { name, message } = asFields(error) ?? {};
  return (
    asOneOf(name, ["NotAllowedError", "PermissionDeniedError", "SecurityError"]) !== null ||
    /permission\s*(?:denied|not granted)|notallowederror/i.test(asString(message) ?? "")
  );
}

/**
 * Other errors keep their identity, so a busy device still shows its own message.
 */
export function microphoneFailure(error: unknown): unknown {
  return isMicrophonePermissionError(error) ? new WylaError("permission") : error;
}

function withinLimit<T>(question: Promise<T>): Promise<T> {
  return waitForNativeOperation(question, { timeoutMs: NATIVE_PERMISSION_TIMEOUT_MS }).catch((error) => {
    throw microphoneFailure(error);
  });
}
