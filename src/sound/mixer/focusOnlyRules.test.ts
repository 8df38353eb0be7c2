/*
 * Checks when the wish for sound in focus only holds the mix back, including the exact end.
 */
import { shouldPauseAmbientAudioForFocusOnly } from "./focusOnlyRules";

/**
 * Here the mix may play; each case changes just what it names. At 1000 an end at 1000 is already
 * over.
 */
const focus = {
  isPreferenceEnabled: true,
  isFocusSessionRunning: true,
  focusSessionEndsAt: null,
  isChoosingSounds: false,
  now: 1000,
};

test.each([
  ["in a focus without an end", {}, false],
  ["before its end", { focusSessionEndsAt: 1001 }, false],
  ["at its end", { focusSessionEndsAt: 1000 }, true],
  ["without focus", { isFocusSessionRunning: false }, true],
  ["while sounds are chosen", { isFocusSessionRunning: false, isChoosingSounds: true }, false],
  ["when sound is always wanted", { isFocusSessionRunning: false, isPreferenceEnabled: false }, false],
])("%s the mix is held: %s", (_case, change, isHeld) => {
  expect(shouldPauseAmbientAudioForFocusOnly({ ...focus, ...change })).toBe(isHeld);
});
