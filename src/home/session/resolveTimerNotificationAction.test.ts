/*
 * Presses notification buttons against timer positions written as phase, status and round, and
 * compares the effect. The action ids are spelled out here, so a changed constant would show up as
 * a failing row.
 */
import type { NotificationResponse } from "@/platform/notifications";
import { resolveTimerNotificationAction } from "./resolveTimerNotificationAction";

function press(actionId: string, data: Record<string, unknown>): NotificationResponse {
  // By default the notification belongs to focus round 2, and a row names only what differs.
  const own = { scope: "vererazu-timer", expectedPhase: "focus", expectedRound: 2, phase: "focus", round: 2 };
  const content = { title: "", body: "", data: { ...own, ...data } };
  return { actionId, notification: { id: "timer", at: 0, content } as NotificationResponse["notification"] };
}

// A matching round is not always enough: startRound for round 1 at "focus idle 1" gives null,
// because no round has gone before it. extendFocus with round 1 during the break of round 2 gives
// null, because its own round is no longer the current one.
test.each([
  ["pauseTimer", {}, "focus running 2", "toggle"],
  ["pauseTimer", { expectedRound: 1 }, "focus running 2", null],
  ["pauseTimer", { scope: "other" }, "focus running 2", null],
  ["muteTimerSound", {}, "focus idle 2", "mute"],
  ["muteTimerSound", { expectedRound: 1 }, "focus idle 1", null],
  ["skipBreak", { expectedPhase: "shortBreak" }, "shortBreak running 2", "skipBreak"],
  ["startRound", {}, "focus idle 2", "startRound"],
  ["startRound", { expectedRound: 1 }, "focus idle 1", null],
  ["startBreak", { expectedPhase: "longBreak" }, "longBreak idle 2", "toggle"],
  ["extendFocus", { expectedPhase: "shortBreak" }, "shortBreak running 2", "extend"],
  ["extendFocus", { round: 1 }, "shortBreak running 2", null],
  ["extendFocus", {}, "focus paused 2", null],
  ["startNewCycle", {}, "focus idle 2", null],
])("%s %j at %s does: %s", (actionId, data, timer, effect) => {
  const [phase, status, round] = timer.split(" ");
  const position = { phase, status, currentRound: Number(round) } as Parameters<
    typeof resolveTimerNotificationAction
  >[1];
  expect(resolveTimerNotificationAction(press(actionId, data), position)).toBe(effect);
});
