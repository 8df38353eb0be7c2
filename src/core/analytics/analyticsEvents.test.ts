/*
 * Runs the sanitiser over a table of event names, raw props and the copy that may be sent, null
 * where the event is refused.
 */
import { sanitizeAnalyticsProps } from "./analyticsEvents";

const letters = (count: number) => "a".repeat(count);

// 20 and 12 letters are each a valid token but make 32 together, one over the shared limit; 20 and
// 11 just fit.
test.each([
  ["onboarding_goals", { goals: [] }, null],
  ["onboarding_goals", { goals: ["a", "b", "c", "d", "e", "f"] }, null],
  ["onboarding_goals", { goals: ["Study"] }, null],
  ["experiment_arm", { experiment: letters(20), arm: letters(12) }, null],
  [
    "experiment_arm",
    { experiment: letters(20), arm: letters(11) },
    { experiment: letters(20), arm: letters(11) },
  ],
  ["other_exam_tap", undefined, {}],
  ["other_exam_tap", { section: "s-0" }, null],
  ["other_exam_tap", { section: "s-12", note: "x" }, { section: "s-12" }],
  ["onboarding_step_view", {}, null],
  ["protection_setup", { stage: "begun" }, null],
  ["pace_gap_tap", { anything: 1 }, {}],
  ["screen_view", {}, null],
])("%s with %j", (name, props, allowed) => expect(sanitizeAnalyticsProps(name, props)).toEqual(allowed));
