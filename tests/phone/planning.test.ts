/*
 * Follows an intention through the whole app, from the plan to the reminder, the round and the
 * tick, and checks how links to a day and the suggestion at home behave. What the phone has
 * pending is read from `tray`, and the rest from the screen.
 */
import { tray } from "./device/notifications";
import { openApp } from "./openApp";

const TITLE = "IELTS: استماع";
/**
 * A function, so that each call looks at what is pending at that moment.
 */
const reminders = () => [...tray.planned.values()].filter(({ content }) => content.body === TITLE);

test("an intention is planned with a reminder, outlasts a restart, is focused on and ticked", async () => {
  const app = await openApp({ now: "2026-03-02T08:00" });
  await app.go("/planning");
  await app.press("نية جديدة");
  await app.type("ماذا تنوي أن تنجز؟", TITLE);
  await app.press("التذكير: بدون تذكير");
  await app.press("ذكّرني بها");
  await app.back();
  await app.press("أضف النية");
  await app.until(() => reminders().length === 1);
  // The phone started at 08:00 and no time was chosen, so the offered one has to be 09:00.
  expect(reminders()[0]!.trigger!.timestamp).toBe(new Date("2026-03-02T09:00").getTime());

  await app.restart();
  await app.press("التخطيط، بقيت اليوم نية واحدة");
  await app.press("ركّز عليها الآن");
  expect(app.path()).toBe("/");
  await app.press("ابدأ التركيز");
  await app.press("إشعار عادي");
  await app.skip(5 * 60_000);

  await app.go("/planning");
  await app.see("لديك جلسة جارية");
  // Without the mark Android would put its first word at the left.
  expect(app.texts()).toContain(`\u200F${TITLE}`);
  await app.press(`تفاصيل «${TITLE}»`);
  await app.see(/^تركيزك عليها: 5/);
  await app.back();
  await app.press(`أنجزت «${TITLE}»`);
  await app.see("2، اكتملت نواياك كلها (1)");
  // It is only a little past 08:05 here, so the reminder was withdrawn by the tick and had not
  // come due.
  expect(reminders()).toEqual([]);
});

test("a link to a day is followed each time, and the day's first intention is suggested at home", async () => {
  const app = await openApp();
  await app.go("/planning?day=2026-04-20");
  await app.press("العودة إلى اليوم");
  // The address is the same as before, so a page that reacted only to a changed day would stay on
  // today.
  await app.go("/planning?day=2026-04-20");
  await app.see("الاثنين 20 أبريل");

  await app.press("العودة إلى اليوم");
  await app.press("أضف نية");
  await app.type("ماذا تنوي أن تنجز؟", TITLE);
  await app.press("أضف النية");
  await app.go("/");
  await app.fire(`اختيار نية «${TITLE}»`, "accessibilityAction");
  // Once taken, the intention is no longer offered, yet it still counts as open for the day.
  expect(app.shows(`اختيار نية «${TITLE}»`)).toBe(false);
  await app.see("التخطيط، بقيت اليوم نية واحدة");
});
