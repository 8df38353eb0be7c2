/*
 * Follows one round of focus from its start through the locked screen, the break and a restart to
 * the offer of the second round.
 */
import { tray } from "./device/notifications";
import { openApp } from "./openApp";

const INTENTION = "قراءة الفصل الثالث";
const MINUTE = 60_000;

test("a round of focus plans its alert, ends behind the locked screen, and outlasts a restart", async () => {
  const app = await openApp();
  await app.type("نية التركيز", INTENTION);
  await app.press("ابدأ التركيز");
  await app.press("إشعار عادي");
  const alert = [...tray.planned.values()].find(({ content }) => content.title === "اكتملت جولتك");
  expect((alert!.trigger!.timestamp! - Date.now()) / MINUTE).toBeCloseTo(25, 1);

  await app.skip(10 * MINUTE);
  // 25 minus 10 leaves 15 minutes, less the few seconds already run.
  await app.see(/^14:5\d$/);
  await app.leave();
  await app.pass(16 * MINUTE);
  await app.comeBack();
  await app.see("راحة قصيرة");

  await app.restart();
  await app.see("راحة قصيرة");
  // About 30 minutes after the start, the break that began near minute 25 is over.
  await app.skip(4 * MINUTE);
  await app.see("ابدأ الجولة 2");
  await app.see(new RegExp(INTENTION));
});
