/*
 * Follows one stored focus history through the goal, the chart, the session log and its export in
 * a single run of the app. The order counts: the tag added in the log is looked for in the
 * exported file and in the totals afterwards.
 */
import { testHistory, TODAY } from "@/statistics/testHistory";
import { storedValues } from "./device/asyncStorage";
import { shared } from "./device/sharing";
import { openApp } from "./openApp";

test("a goal is set on home and shows on the chart, and the log is retagged, exported and left by the back button", async () => {
  // The helper gives a key and its value as a pair, stored before the app reads them.
  storedValues.set(...testHistory(6));
  const app = await openApp({ now: `${TODAY}T09:00` });
  await app.press("فتح لوحة الجلسة");
  await app.press("هدف تركيزك اليومي");
  await app.press("زيادة ساعة");
  await app.press("حدّد الهدف");
  await app.see(/^0\sد من 3\sساعات$/);

  // The goal has to come from storage now, not from memory.
  await app.restart();
  await app.press(/^إحصائياتك/);
  await app.see("تركيزك منذ البداية: 10 ساعات و20 دقيقة");
  await app.see(/^الهدف: 3\sس$/);
  await app.press("حسب الوسوم");
  await app.press(/^1 مارس 2026: /);
  await app.press("عرض الجلسات");
  await app.press("تلخيص المحاضرة");
  await app.press("إضافة وسم");
  await app.press("اختيار وسم قراءة");
  await app.see(/15:00 · قراءة$/);

  await app.press("تصدير الجلسات");
  await app.see(/^أول 3/);
  await app.press("مشاركة");
  await app.until(() => shared.length === 1);
  // The file starts with a byte order mark, by which spreadsheet programs recognise UTF-8 and show
  // Arabic correctly. The s flag lets the pattern run across lines.
  expect(shared[0]!.content.toString()).toMatch(/^\uFEFF"اليوم".*"15:00","1500","1","قراءة","مكتملة"/s);

  await app.press("مراجعة الفيزياء");
  await app.press("رحلة هذه النية");
  await app.see("الجلسات: 6");
  await app.back();
  await app.see("تصدير الجلسات");
  await app.back();
  await app.see(/^قراءة\. ساعة و15 دقيقة/);
  await app.press("قراءة أعمق");
  await app.see("إيقاع تركيزك");
  await app.back();
  await app.back();
  expect(app.path()).toBe("/");
});
