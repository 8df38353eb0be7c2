/*
 * Takes a fresh install through the onboarding by three ways: a newcomer up to a running round,
 * the restore link to the account's page, and a user with a stored history to the cards.
 * `freshInstall` keeps `openApp` from storing that the flow is past. What else the phone should
 * remember goes into `storedValues` before the start.
 */
import { testHistory } from "@/statistics/testHistory";
import { storedValues } from "./device/asyncStorage";
import { tray } from "./device/notifications";
import { answer } from "./onboardingSteps";
import { openApp } from "./openApp";

test("a newcomer goes from the story to a first round with their intention and a daily reminder", async () => {
  const app = await openApp({ now: "2026-03-02T18:05", freshInstall: true });
  const story = /\. المس الشاشة/;
  await app.see(/كل يوم/);
  // Taps until the last page's button shows, however many pages there are. The limit of 8 makes a
  // story without an end fail at the next press instead of looping.
  for (let taps = 0; taps < 8 && !app.shows("لنبدأ"); taps += 1) await app.press(story);
  await app.press("لنبدأ");
  await answer(app, "أركّز بلا مشتتات");
  await app.back();
  await app.press("لنبدأ");
  // Nothing is chosen anew after the way back: the first answer has to carry the flow on.
  await answer(app, "التالي");
  await answer(app, "أكتب نيتي بنفسي");
  await app.type("اكتب نيتك هنا", "حفظ سورة الملك");
  await app.press("ازرع نيتك");
  // Every film of this phone is half a minute long.
  await app.skip(30_000);
  await answer(app, "التالي");
  await app.see("هذه تجربة فقط. إقفال التطبيقات غير متاح على هذا الجهاز.");
  await app.press("إقفال التطبيقات التي تشتتك");
  await app.press("التالي");
  await app.press("أعد نفسي بذلك");
  await app.press(/^ذكّرني في .?6:00/);
  await app.press("ابدأ بلا تنبيه");
  await app.see(/^09:\d\d$/);
  expect(tray.planned.size).toBeGreaterThan(0);

  await app.restart();
  // The start after a restart takes about three seconds of the phone's time, so a round that went
  // on still shows 09 and some seconds.
  await app.see(/^09:\d\d$/);
  // The quiet screen keeps it out of sight.
  app.screen.getByText("حفظ سورة الملك", { includeHiddenElements: true });
});

test("the restore link ends the flow on the account's page", async () => {
  const app = await openApp({
    freshInstall: true,
    settings: { EXPO_PUBLIC_BACKEND_ORIGIN: "http://127.0.0.1:9" },
  });
  await app.press("استعادة بياناتي من حسابي");
  await app.until(() => app.path() === "/account");
});

test("someone with a history is welcomed once, and led to the cards", async () => {
  // `testHistory` gives a key with its value, hence the spread.
  storedValues.set(...testHistory(6));
  const app = await openApp({ freshInstall: true });
  await app.see("سعيد برؤيتك");
  await app.see(/^أهلًا بك من جديد/);
  await app.press("الدراسة والحفظ");
  await app.press("أرني الجديد");
  await app.press("جرّبها الآن");
  await app.see("متى أذكّرك ببطاقاتك؟");
  await app.back();
  expect(app.path()).toBe("/cards");
  await app.go("/");
  expect(app.shows("أرني الجديد")).toBe(false);
  const stored = (key: string) => JSON.parse(storedValues.get(`@ostrel/onboarding/${key}`)!);
  expect(stored("v1")).toMatchObject({ audience: "existing", status: "done" });
  expect(stored("progress-v1")).toMatchObject({ goals: ["cards"], welcomeShownAt: expect.any(Number) });
});
