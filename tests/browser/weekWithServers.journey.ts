/*
 * Takes one student through a day of study, a shared room, chat edits to the plan, one round of
 * focus, a meditation and a backup, then restores that backup on a second device and expects the
 * same figures there. The steps can't be reordered, because each starts from the screen and the
 * clock that the one before has left. Pages and servers keep separate clocks, which the journey
 * aligns by hand before steps that the servers date. Both devices are held to the same constant of
 * minutes.
 */
import type { Page } from "playwright-core";
import { appStrings } from "@/core/texts/appStrings";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import guidedContent from "../servers/services/guidedContent";
import { act, type SeenContext } from "../servers/wyla/phrases";
import { button, signIn } from "./accountSteps";
import { chatSteps } from "./chatSteps";
import { endPhase } from "./endPhase";
import { journey } from "./journey";
import { onboardingSteps } from "./onboardingSteps";
import { day } from "./planningSteps";
import { appearAs, createRoom, lightOf, startFocus } from "./roomSteps";
import { visit } from "./visit";
import { type Minutes, weekSteps } from "./weekSteps";

const { account } = appStrings;
const { invites } = focusRoomsStrings;
const PHYSICS = "حل مسائل الفيزياء";
/** The right option of each question of the drill, wherever it is shuffled to. */
const RIGHT = /\. (30|10|x = 4|في الصباح|لتدل على الغذاء|بُعد الغذاء)$/;

/**
 * The journey has a single round, so today's minutes and the total are equal and the garden holds
 * one flower. In whole hours that is Math.floor(25 / 60), so the garden's notebook must still tell
 * 0 of 10.
 */
const DAY: Minutes = { today: 25, inAll: 25, intention: PHYSICS, flowers: { [PHYSICS]: [25] } };

/** A page that has only just opened ignores a tap. */
async function signInOn(page: Page) {
  // Waiting for the button first makes the 1600 ms count from a page that is already drawn. Moved
  // earlier, the clock could run out before the page had opened.
  await button(page, account.apple).waitFor();
  await page.clock.fastForward(1600);
  await signIn(page);
}

journey(
  "A student's day with the servers reads the same on a second device",
  async (world) => {
    const { page, step, servers, addPerson } = world;
    const student = weekSteps(page);
    const { press, see, seeButton, shown, tap, openTab } = student;
    // Asks the page for its time, because the test's own process has a different clock.
    const timeHere = () => page.evaluate(() => Date.now());
    /** Every tap moves the page's clock, and the servers date what they are told. */
    const setServersClock = async () => servers.setTime(await timeHere());
    servers.service(guidedContent).publish();
    await page.emulateMedia({ reducedMotion: "reduce" });

    await step("a pack and its self test", async () => {
      await page.goto("/cards-pack?id=cp-1");
      await press("أضف إلى ما أدرسه", "نماذج واختبارات", "تدريب متنوع");
      for (let number = 1; number <= 6; number += 1) {
        await see(`السؤال ${number} من 6`);
        // The pattern is tied to the end of the label and needs a full stop and a space before the
        // answer, so "2. 10" matches and "2. 100" does not.
        await tap(shown("radio", RIGHT));
        await press(number < 6 ? "التالي" : "سلّم الاختبار");
      }
      await see("تسليم الاختبار؟");
      // The sixth question's button and the one that confirms bear the same words. Seeing the
      // question in between makes this press land on the confirmation.
      await press("سلّم الاختبار");
      await see("أصبت في 6 من 6");
    });

    await step("a room", async () => {
      await setServersClock();
      await visit(page, "/");
      await createRoom(page, "مذاكرة المساء", "سلمى");
      await press(invites.copyLink);
      await seeButton(invites.linkCopied);
      await press(new RegExp(`^${invites.close}$`));
    });
    // Needs the clipboard permissions given at the end of the journey. The second person enters
    // the room by this link.
    const link = await page.evaluate(() => navigator.clipboard.readText());

    const { openChat, closeChat, ask } = chatSteps(world);
    await step("Wyla moves the plan", async () => {
      await openChat();
      await ask(
        "أضف المسائل",
        act("planning.create", { text: PHYSICS, date: "2026-03-02" }),
        "أضفتُ إلى خطتك",
      );
      // A function and not a ready act, since the intention gets its id only when it is created.
      // The id is read from the context at the time of the reply.
      const postpone = ({ app }: SeenContext) => {
        const { id, occurrenceDate } = app.planning[0];
        return act("planning.move", { id, occurrenceDate, date: "2026-03-03" });
      };
      await ask("أجّلها", postpone, "نقلتُ في خطتك");
      await tap(shown("link", "عرض في التخطيط"));
      // Both days are checked, because a copy in place of a move would also put one intention on
      // day 3 but leave day 2 with its own.
      await day(page, 3, "بقيت نية واحدة").waitFor();
      await day(page, 2, "لا نوايا").waitFor();
    });
    await step("and moves it back", async () => {
      await openTab("المؤقت");
      await openChat();
      await press(/^تراجع عن: نقلتُ/);
      await see("تراجعتُ عنه.");
      await closeChat();
      await openTab("التخطيط");
      await day(page, 3, "لا نوايا").waitFor();
      // Besides checking the count, this opens day 2, where the next step finds the intention to
      // focus on.
      await tap(day(page, 2, "بقيت نية واحدة"));
    });

    await step("a round in the room", async () => {
      await press("ركّز عليها الآن");
      await see("25:00");
      await setServersClock();
      await student.pressStart();
      await press("ابدأ بلا تنبيه");
      // The second person looks for this round in the room, so the servers must have heard of it
      // before they join.
      await servers.waitFor("POST /api/focus-rooms/presence/start");
    });
    // Starts the second device at the first one's present time, not at the journey's 09:00, so
    // that both see the round equally far along.
    const omar = await addPerson({ now: new Date(await timeHere()).toISOString() });
    await omar.step("a second person", async () => {
      await omar.page.emulateMedia({ reducedMotion: "reduce" });
      await omar.page.goto(link);
      await appearAs(omar.page, "عمر");
      await lightOf(omar.page, `سلمى، ${PHYSICS}`).waitFor();
      await startFocus(omar.page);
      // The count includes the student's own start, so the second request is the one from this
      // person.
      await servers.waitFor("POST /api/focus-rooms/presence/start", 2);
      // Past the lake's next reading.
      servers.moveClock(40_000);
      // Servers and both pages move by the same 40 seconds, or the round would stand at a
      // different minute on each.
      for (const one of [page, omar.page]) await one.clock.fastForward(40_000);
      await lightOf(page, "عمر").waitFor();
    });
    await omar.page.close();

    await step("a meditation in the break", async () => {
      await endPhase(page, "focus");
      await setServersClock();
      await see("راحة قصيرة");
      await page.keyboard.press("Escape");
      await openTab("التأملات");
      await press("فتح «استراحة تحت المطر»", /^تشغيل$/);
      const bar = shown("slider", "موضع التشغيل");
      // A value other than 0 shows that playing has begun, so the click below moves a running
      // meditation.
      await bar.and(page.locator(':not([aria-valuenow="0"])')).waitFor();
      const { width, height } = (await bar.boundingBox())!;
      // Lands at 98.5% of the width, which is 394 on a bar of 400 pixels, so a little is left to
      // play and the meditation reaches its end by itself.
      await bar.click({ position: { x: width * 0.985, y: height / 2 } });
      await see("اكتمل التأمل");
    });
    await step("the session ends", async () => {
      await page.goBack();
      await openTab("المؤقت");
      await student.endSession();
    });
    // The meditation has been played by now, yet 25 minutes are still expected, so its time must
    // not count as focus.
    await step("the same minutes", () => student.readMinutes(DAY));

    await step("signed in", async () => {
      await setServersClock();
      await press("فتح الإعدادات", account.benefit);
      await signInOn(page);
      await press(account.backupNow);
      // The page is closed right after this step, so the backup has to reach the servers first.
      // The second device has no other source.
      await servers.waitFor("PUT /api/account/backup");
    });
    // Still the same date, so the 25 minutes remain today's. Past midnight, today would be 0 and
    // the second reading would fail.
    const evening = "2026-03-02T20:00:00+02:00";
    await page.close();

    servers.setTime(evening);
    // A fresh install holds no records of its own, so what the last steps read there must come
    // from the restored backup.
    const second = await addPerson({ freshInstall: true, now: evening });
    const again = weekSteps(second.page);
    await second.page.emulateMedia({ reducedMotion: "reduce" });
    await second.step("restored on a new device", async () => {
      await second.page.goto("/");
      await onboardingSteps(second.page).passStory();
      await again.press("استعادة بياناتي من حسابي");
      await signInOn(second.page);
      await again.press(account.restore, account.restoreConfirm);
      await again.see(account.restoreCompleted);
      await again.press(/^رجوع$/);
    });
    await second.step("the same minutes again", () => again.readMinutes(DAY));
    await second.step("and the test's result", async () => {
      await again.openTab("البطاقات");
      await again.press("نماذج واختبارات");
      await again.seeButton(/نتيجتك 100%/);
    });
  },
  { now: "2026-03-02T09:00:00+02:00", permissions: ["clipboard-read", "clipboard-write"], isLong: true },
);
