/*
 * Sets up app blocking from the home screen, edits its lists, and runs a round under it. A double
 * stands in for the native module: the test grants the permission through it and reads from it
 * which apps are blocked. It has to be in place before `openApp`, so that the app finds it on
 * loading.
 */
import { appStrings } from "@/core/texts/appStrings";
import { createFakeProtection } from "../protection/fakeProtection";
import { storedValues } from "./device/asyncStorage";
import { openApp } from "./openApp";

const MINUTE = 60_000;

afterEach(() => void Reflect.deleteProperty(globalThis.expo.modules, "FocusProtection"));

test("protection is set up from the dial, keeps its lists, and blocks during a round", async () => {
  const phone = createFakeProtection();
  Object.assign(globalThis.expo.modules, { FocusProtection: phone.module });
  // One round before a long break of no length, so the session ends with its 20 minutes.
  const oneRound = { modeId: "custom", focusMinutes: 20, shortBreakMinutes: 5, longBreakMinutes: 0 };
  storedValues.set(
    "@vererazu/settings-v1",
    JSON.stringify({ ...oneRound, roundsBeforeLongBreak: 1, longBreakSilent: false }),
  );
  const app = await openApp();
  await app.press("أقفل ما يشتتك");
  await app.press("إقفال Blip Box أثناء التركيز");
  await app.press("تم");
  await app.press("أوافق، افتح الإعدادات");
  await app.does(phone.grant);
  await app.press("تم");
  await app.see("صار تركيزك محميًا");

  await app.press("أضف قائمة");
  await app.type("اسم القائمة", "الامتحان");
  await app.press("أنشئ القائمة");
  await app.press("اختر التطبيقات");
  await app.press("إقفال Blip Club أثناء التركيز");
  await app.press("تم");
  await app.press("تغيير اسم «الامتحان»");
  await app.type("اسم القائمة", "المراجعة");
  await app.press("تم");
  await app.restart();
  await app.go("/focus-protection");
  await app.press("حذف قائمة «المراجعة»");
  await app.press("احذفها");

  await app.press("ابدأ التركيز الآن");
  await app.press("إشعار عادي");
  await app.see(/^تطبيقاتك مقفلة الآن/);
  // One app is left, because the list with the second choice was deleted before the round.
  expect(phone.blocked()).toEqual(["test.app150"]);
  await app.does(() => phone.allowFor(5));
  await app.press(/^سماح مؤقت\. /);
  await app.press("أقفلها الآن");
  await app.see("الحماية تعمل الآن");

  // The offer is made once, and would be lost under the summary that follows the last flower.
  const { discoveryMessage } = appStrings.focusProtection.commitment;
  await app.go("/");
  // The steps since the start took a few seconds of the 20 minutes, so this stops shortly before
  // the end. The wait below then crosses it in small steps, well within its ten seconds.
  await app.skip(19 * MINUTE + 50_000);
  await app.until(() => phone.blocked().length === 0);
  await app.until(() => app.shows("حصيلة تركيزك") || app.shows(discoveryMessage));
  expect(app.shows(discoveryMessage)).toBe(false);
  // Closes the summary, under which the offer must have waited.
  await app.back();
  await app.see(discoveryMessage);
});
