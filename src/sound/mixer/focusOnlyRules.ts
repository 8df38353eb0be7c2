interface FocusOnlyInputs {
  isPreferenceEnabled: boolean;
  isFocusSessionRunning: boolean;
  /** In ms; null for a focus without a planned end. */
  focusSessionEndsAt: number | null;
  now: number;
}

/** Whether the user wants sound in focus only. */
export function shouldEnforceFocusOnlyAmbientAudio({
  isPreferenceEnabled,
}: Pick<FocusOnlyInputs, "isPreferenceEnabled">): boolean {
  return isPreferenceEnabled;
}

export function isOutsideFocusOnlyWindow(inputs: FocusOnlyInputs): boolean {
  const { isFocusSessionRunning, focusSessionEndsAt, now } = inputs;
  const isOver = focusSessionEndsAt !== null && focusSessionEndsAt <= now;
  return shouldEnforceFocusOnlyAmbientAudio(inputs) && (!isFocusSessionRunning || isOver);
}

/** Who chooses sounds may listen to them. */
export function shouldPauseAmbientAudioForFocusOnly(
  inputs: FocusOnlyInputs & { isChoosingSounds: boolean },
): boolean {
  return !inputs.isChoosingSounds && isOutsideFocusOnlyWindow(inputs);
}
