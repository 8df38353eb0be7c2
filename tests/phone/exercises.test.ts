/*
 * Follows the readiness exercises through the whole app: breathing, the visual and quick minutes,
 * the ways in and out of recall, and recall pauses during focus. Each test opens the app at the
 * same fixed morning and moves time on by hand, so sound, sensor and screens are checked at chosen
 * moments. The tests of pauses first jump close to the earliest one and then advance in small
 * steps until it shows.
 */
import { appStrings } from "@/core/texts/appStrings";
import { speaker } from "./device/audio";
import { gyroscope } from "./device/gyroscope";
import { openApp } from "./openApp";

const { breathing, mentalExercises } = appStrings;
const { quick, recall, readinessSheet, visualFocus } = mentalExercises;
const now = "2026-03-02T09:00";

test("a start request begins a breathing exercise and its stream, which wait behind a locked screen", async () => {
  const app = await openApp({ now });
  await app.go("/readiness/breathing");
  await app.see(breathing.screen.title);
  const { requestExerciseStart } = require("@/readiness/requests/exerciseStartRequest");
  await app.does(() => requestExerciseStart({ exercise: "breathing", variant: "quick-reset" }));
  await app.see(breathing.exercises.phases.deepInhale);
  await app.until(() => speaker.heard().length === 1);
  await app.leave();
  expect(speaker.heard()).toEqual([]);
  // A minute away is longer than the 32 seconds that finish the exercise below, so one that had
  // gone on would be complete by now and offer nothing to resume.
  await app.pass(60_000);
  await app.comeBack();
  await app.press(breathing.session.resume);
  for (let second = 0; second < 32; second += 1) await app.pass(1000);
  await app.see(breathing.session.complete);
  await app.go("/");
  await app.go("/readiness/breathing");
  await app.see(breathing.screen.title);
});

test("the visual minute reads the gyroscope only while it runs, and the quick minute shows its lines", async () => {
  const app = await openApp({ now });
  await app.press(readinessSheet.capsuleAccessibility);
  await app.press(/^التركيز البصري/);
  await app.press(visualFocus.start);
  // One listener shows that the start turned the sensor on; the zero below shows that the
  // interruption removed it.
  await app.until(() => gyroscope.listeners.size === 1);
  await app.does(() => gyroscope.listeners.forEach((tell) => tell({ x: 0.5, y: -0.2, z: 0 })));
  await app.leave();
  await app.comeBack();
  await app.see(visualFocus.interruptedTitle);
  expect(gyroscope.listeners.size).toBe(0);

  await app.go("/readiness/quick-start");
  await app.press(/^متوتر/);
  await app.pass(2000);
  await app.see(quick.lines.anxious[0]!);
});

test("home's way to the recall settings leads back home, and an exercise that led into focus is closed", async () => {
  const app = await openApp({ now });
  await app.press(readinessSheet.capsuleAccessibility);
  await app.press(readinessSheet.recallSettings);
  await app.see(recall.pacingTitle);
  await app.back();
  // The settings were opened from home, so going back must not land on the readiness page.
  expect(app.path()).toBe("/");

  await app.go("/readiness/mind-dump");
  await app.press(mentalExercises.mindDump.startFocus);
  await app.see("ابدأ بلا تنبيه");
  await app.back();
  await app.press(/^الاستعداد/);
  // The tab opens at its root: the mind dump that led into focus is no longer in the way.
  expect(app.path()).toBe("/readiness");
});

test("a recall pause comes in a round that outlasted a restart", async () => {
  const app = await openApp({ now });
  await app.go("/readiness/recall");
  await app.press(recall.startFocus);
  await app.press("ابدأ بلا تنبيه");
  await app.pass(5000);
  await app.restart();
  // With the 5 seconds before the restart this makes 290. The loop adds at most 28 steps of 5
  // seconds, up to 430, and stops at the first pause.
  await app.pass(285_000);
  for (let waited = 0; waited < 140 && !app.shows(recall.rehearsalStages.eyesClosed); waited += 5)
    await app.pass(5000);
  await app.see(recall.rehearsalStages.eyesClosed);
});

test("a recall pause comes in an open focus, over another tab", async () => {
  const app = await openApp({ now });
  await app.press(readinessSheet.capsuleAccessibility);
  await app.fire(readinessSheet.recallTitle, "valueChange", true);
  await app.back();
  await app.see(readinessSheet.capsuleActiveAccessibility);
  await app.press("فتح الإعدادات");
  await app.press(/^المؤقت والهدف/);
  await app.press(/^إعدادات المؤقت/);
  await app.press("المؤقت المفتوح");
  await app.press("ابدأ التركيز");
  await app.press("ابدأ بلا تنبيه");
  await app.go("/readiness");
  await app.pass(290_000);
  // Small steps keep a pause from coming and going unseen within one jump.
  for (let waited = 0; waited < 140 && !app.shows(recall.rehearsalStages.eyesClosed); waited += 5)
    await app.pass(5000);
  await app.see(recall.rehearsalStages.eyesClosed);
  // The pause lies over the current tab and does not move the app to the timer.
  expect(app.path()).toBe("/readiness");
});
