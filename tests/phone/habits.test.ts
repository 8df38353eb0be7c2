/*
 * Takes a habit from its creation to the review of a missed day, and checks that a half-written
 * one survives a visit to another page. The reminders are picked out of the notification tray by
 * their title.
 */
import { tray } from "./device/notifications";
import { openApp } from "./openApp";

const reminders = () => [...tray.planned.values()].filter(({ content }) => content.title === "عاداتك اليوم");
const firstReminder = () => Math.min(...reminders().map(({ trigger }) => trigger!.timestamp!));

test("a habit is created with a reminder, recorded, outlasts a restart, and its open day is reviewed", async () => {
  const app = await openApp({ now: "2026-03-02T09:00" });
  await app.go("/habits");
  await app.press("ابدأ عادتك الأولى");
  await app.type("ما عادتك؟", "قراءة");
  await app.press("التذكير: متوقف");
  await app.press("ذكّرني بهذه العادة");
  // Seven rows of 44 give an offset of 308, and the hour chosen this way is seen below as 19:00.
  await app.fire("الساعة: 8", "momentumScrollEnd", { nativeEvent: { contentOffset: { y: 7 * 44 } } });
  await app.back();
  await app.press("ابدأ الرحلة");
  await app.until(() => reminders().length === 7);
  expect(firstReminder()).toBe(new Date("2026-03-02T19:00").getTime());

  await app.press("التزمت اليوم");
  await app.see(/رصيدك 1 من 30/);
  // Recording today takes away today's reminder, so the first is now tomorrow's.
  expect(firstReminder()).toBe(new Date("2026-03-03T19:00").getTime());

  await app.leave();
  // The alarms go while the planned reminders stay, so the restart has to set them anew.
  tray.alarms.clear();
  // This leads from the morning of 2 March to that of 4 March. Only the 3rd has passed without a
  // record, hence the one day waiting.
  await app.skip(48 * 3_600_000);
  await app.restart();
  await app.until(() => reminders().every(({ identifier }) => tray.alarms.has(identifier)));
  await app.does(() => tray.tap(reminders().at(-1)!.identifier));
  expect(app.path()).toBe("/habits");
  await app.press(/^أيام تنتظر تسجيلك: 1/);
  await app.press("لم ألتزم");
  await app.press("أضف سبب اليوم الفائت");
  await app.press("نسيت");
  await app.back();
  await app.see("راجعت أيامك كلها");
  await app.back();
  await app.press(/^قراءة\. /);
  await app.see("أكثر ما يعيقك: نسيت");
  await app.press("السجل");
  await app.press("3 مارس 2026. فاتك");
  await app.see("ماذا حدث؟");
});

test("the editor gives way to a page that opens from outside, and waits with its text", async () => {
  const app = await openApp({ now: "2026-03-02T09:00" });
  await app.go("/habits");
  await app.press("ابدأ عادتك الأولى");
  await app.type("ما عادتك؟", "قراءة");
  await app.go("/settings-section?section=watch");
  await app.see("هاتفك لا يدعم الاتصال بالساعة");
  expect(app.shows("ابدأ الرحلة")).toBe(false);
  // The editor was covered, not closed: the habit can be started with the name typed before.
  await app.back();
  await app.press("ابدأ الرحلة");
  await app.see(/^قراءة\. /);
});
