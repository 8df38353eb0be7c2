/*
 * Checks that registering a second radio takes the controls over, and that the policy falls back
 * to "no recitation" once that radio unregisters.
 */
import {
  canMixWithRecitation,
  getRecitationPolicy,
  interruptRecitation,
  registerRecitationControls,
  setRecitationPolicy,
} from "./recitationPolicy";

test("a radio that was replaced can't take the recitation from its successor", () => {
  const unregisterOld = registerRecitationControls({ stop() {}, interrupt() {} });
  const resume = jest.fn();
  const unregister = registerRecitationControls({ stop() {}, interrupt: () => resume });
  setRecitationPolicy({ active: true, paused: false, allowedSoundIds: ["rain"] });
  // The controls are no longer the old radio's, so this changes nothing and "wind" stays barred.
  unregisterOld();
  expect([canMixWithRecitation("rain"), canMixWithRecitation("wind")]).toEqual([true, false]);
  interruptRecitation()();
  expect(resume).toHaveBeenCalledTimes(1);
  unregister();
  expect(getRecitationPolicy().active).toBe(false);
  expect(canMixWithRecitation("wind")).toBe(true);
  interruptRecitation()();
});
