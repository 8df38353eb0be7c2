/*
 * Plans, moves, repeats and finishes intentions the way a person does, on a clock that starts on a
 * Monday morning. Most checks compare the complete list of cards on the chosen day, so an extra,
 * missing or misplaced card fails them alike. Reloads stand between changes and checks where the
 * stored plan matters and not just the screen. Later journeys join the plan to the focus timer,
 * the reminders and a database that refuses to work. Steps that depend on a long or double press
 * control the clock as well as the pointer.
 */
import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { inOneMoment, settle } from "./doubleTap";
import { journey, type JourneyOptions } from "./journey";
import { setKeyboardTop } from "./keyboard";
import { add, button, card, choose, day, finish, onPage, openEditor, tab, title } from "./planningSteps";

const MINUTE = 60_000;
/** A Monday. */
const now = "2026-03-02T08:00:00+02:00";
const PHYSICS = "حل مسائل الفيزياء";
const WORDS = "حفظ عشر كلمات";
const BOOKS = "ترتيب الكتب";

async function turnWheel(page: Page, name: string, value: number) {
  await button(page, name).click();
  // The button and the wheel share one name, so the wheel is looked for inside the dialog only.
  const wheel = page.getByTestId("modal-surface").getByRole("slider", { name });
  await wheel.waitFor();
  await settle(page);
  // Again and again: it snaps only to rows that are drawn already.
  await page.waitForFunction(
    ([view, wanted]) => {
      const list = [...view!.querySelectorAll("div")].find(
        (one) => getComputedStyle(one).overflowY === "auto",
      )!;
      // One row stands for one unit, counted from the smallest value. With a minimum of 5 and rows
      // 40 high, 20 lies at (20 - 5) × 40 = 600.
      list.scrollTop =
        (wanted - Number(view!.ariaValueMin)) * (view!.firstElementChild as HTMLElement).offsetHeight;
      return Number(view!.ariaValueNow) === wanted;
    },
    [await wheel.elementHandle(), value] as const,
    { polling: 200 },
  );
  await button(page, "تم").click();
  // The dialog must be gone before the next wheel is opened, or the search could meet the old one.
  await wheel.waitFor({ state: "detached" });
}

/**
 * Compares the labels of all cards in the page, in document order, as one joined text. An empty
 * list therefore waits until no card is left.
 */
function expectOrder(page: Page, titles: string[]) {
  return page.waitForFunction(
    (wanted) =>
      [...document.querySelectorAll('[aria-label^="تفاصيل"]')].map((one) => one.ariaLabel).join() === wanted,
    titles.map((one) => `تفاصيل «${one}»`).join(),
  );
}

/** With the mouse on a desktop, and with a finger elsewhere. */
async function pointerOf(page: Page, hasMouse: boolean) {
  // Touches go through the browser's protocol because a drag needs a press, moves and a release as
  // separate steps.
  const session = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...touchPoints: { x: number; y: number }[]) =>
    session.send("Input.dispatchTouchEvent", { type, touchPoints });
  return {
    // The mouse is brought to the place first, since pressing has no position of its own.
    down: (x: number, y: number) =>
      hasMouse ? page.mouse.move(x, y).then(() => page.mouse.down()) : touch("touchStart", { x, y }),
    move: (x: number, y: number) => (hasMouse ? page.mouse.move(x, y) : touch("touchMove", { x, y })),
    up: () => (hasMouse ? page.mouse.up() : touch("touchEnd")),
  };
}

const scenes: [string, JourneyOptions][] = [
  ["on a short phone at night", { window: "small", dark: true }],
  ["on a desktop", { window: "desktop" }],
];

for (const [scene, options] of scenes) {
  journey(
    `A week is planned ${scene}`,
    async ({ page, step, reload }) => {
      await page.goto("/");
      await step("empty", async () => {
        await tab(page, "التخطيط").click();
        await page.getByText("يومك صفحة بيضاء").waitFor();
      });
      await step("blank", async () => {
        await openEditor(page);
        await button(page, "أضف النية").click();
        await page.getByText("اكتب نيتك أولًا.").waitFor();
      });
      await step("no-weekday", async () => {
        await title(page).fill(WORDS);
        await onPage(page, "التكرار", async () => {
          await choose(page, "كل أسبوع");
          // The clock stands on a Monday, which a weekly repetition has ticked already. This click
          // clears it and leaves no day, so saving has to be refused.
          await page.getByRole("checkbox", { name: "الاثنين" }).click();
        });
        await button(page, "أضف النية").click();
        await page.getByText("اختر يومًا واحدًا على الأقل.").waitFor();
      });
      await step("refused", async () => {
        await choose(page, "كل يوم");
        // The form's own buttons appear where it lies.
        await inOneMoment(page, () => button(page, "العودة إلى النية").last().dblclick());
        await onPage(page, "التذكير", () => page.getByRole("switch", { name: "ذكّرني بها" }).first().click());
        await button(page, "أضف النية").click();
        // Saving with a reminder is held up here, and this button is the way on without one.
        await button(page, "احفظ بدون تذكير").waitFor();
      });
      await finish(page, "احفظ بدون تذكير");
      await add(page, PHYSICS);
      // Without a day this intention belongs to no date, yet it is listed after those of the day.
      await add(page, BOOKS, () => onPage(page, "اليوم", () => choose(page, "بدون يوم")));

      await step("dragged", async () => {
        await card(page, PHYSICS).evaluate((view) => view.scrollIntoView({ block: "center" }));
        const { x, y, width } = (await card(page, PHYSICS).boundingBox())!;
        const pointer = await pointerOf(page, options.window === "desktop");
        await pointer.down(x + width / 2, y + 30);
        // Half a second of held pointer turns the press into a drag; moves sent sooner would not
        // pick up the card.
        await page.clock.runFor(500);
        for (let moved = 10; moved <= 70; moved += 10) await pointer.move(x + width / 2, y + 30 - moved);
        await pointer.up();
        await expectOrder(page, [PHYSICS, WORDS, BOOKS]);
        // Letting go must not count as a tap, which would have opened the editor.
        assert.equal(await title(page).count(), 0);
      });
      if (options.window === "desktop") {
        // The keyboard makes the same move as the drag, down and up again, so the order ends as it
        // began.
        await card(page, PHYSICS).press("Alt+ArrowDown");
        await expectOrder(page, [WORDS, PHYSICS, BOOKS]);
        await card(page, PHYSICS).press("Alt+ArrowUp");
        await expectOrder(page, [PHYSICS, WORDS, BOOKS]);
      } else {
        await step("swiped", async () => {
          await button(page, "عرض الشهر").click();
          await card(page, WORDS).evaluate((view) => view.scrollIntoView({ block: "center" }));
          const { x, y, width } = (await card(page, PHYSICS).boundingBox())!;
          const finger = await pointerOf(page, false);
          // However slow the machine, this is no long press.
          await page.clock.pauseAt((await page.evaluate(() => Date.now())) + MINUTE);
          await finger.down(x + width / 2, y + 30);
          for (let moved = 20; moved <= 120; moved += 20) await finger.move(x + width / 2, y + 30 + moved);
          await finger.up();
          await page.clock.resume();
          // The content has followed the finger by more than 50 of its 120 points, so the swipe
          // scrolled and the order below is unchanged.
          assert.ok((await card(page, PHYSICS).boundingBox())!.y > y + 50, "a swipe on a card scrolls");
          await button(page, "عرض الأسبوع").click();
          await expectOrder(page, [PHYSICS, WORDS, BOOKS]);
        });
      }
      await step("ticked", async () => {
        await button(page, `أنجزت «${PHYSICS}»`).click();
        // A finished card drops below the open one of its day, and undoing puts it back in its old
        // place.
        await expectOrder(page, [WORDS, PHYSICS, BOOKS]);
      });
      await button(page, "تراجع").click();
      await expectOrder(page, [PHYSICS, WORDS, BOOKS]);

      await step("scope", async () => {
        await day(page, 4).click();
        await openEditor(page, WORDS);
        await title(page).fill("حفظ عشرين كلمة");
        await button(page, "متابعة").click();
        await button(page, "كل المرات").waitFor();
        await settle(page);
      });
      // Back closes only the question, and what was typed under it stays.
      await page.evaluate(() => history.back());
      await button(page, "كل المرات").waitFor({ state: "detached" });
      // From 4 March on the intention has the new title, while the days before keep the old one.
      await finish(page, "متابعة", "هذه المرة وما بعدها");
      await button(page, `نقل «${BOOKS}» إلى 4 مارس`).click();
      // The two are the renamed repetition and the intention that has just been moved here.
      await day(page, 4, "بقيت نيتان").waitFor();
      await day(page, 5).click();
      await openEditor(page, "حفظ عشرين كلمة");
      // Takes out the 5th alone, which the check after the reload relies on when it finds that day
      // empty.
      await finish(page, "احذف النية", "هذه المرة فقط");
      await step("month", async () => {
        await button(page, "عرض الشهر").click();
        await day(page, 31).waitFor();
      });

      await step("two-days-later", async () => {
        // The clock is set before the reload, so the app starts on the 4th and finds Monday's and
        // Tuesday's leftovers in the past.
        await page.clock.setSystemTime("2026-03-04T08:00:00+02:00");
        await reload();
        await button(page, "عرض الأسبوع").click();
        await day(page, 5, "لا نوايا").waitFor();
        await expectOrder(page, [BOOKS, "حفظ عشرين كلمة"]);
        await button(page, "انقل نيتين إلى اليوم").scrollIntoViewIfNeeded();
      });
      await button(page, "انقل نيتين إلى اليوم").click();
      // Two intentions were on this day already and two are carried over, which makes four. The
      // tab's badge must give the same number.
      await day(page, 4, "بقيت 4 نوايا").waitFor();
      await step("badge", async () => {
        await tab(page, "المؤقت").click();
        await page.getByRole("tab", { name: "التخطيط، بقيت اليوم 4 نوايا" }).waitFor();
      });
    },
    { now, ...options },
  );
}

journey(
  "A double tap on one of the editor's rows only opens its page, also when the keyboard leaves meanwhile",
  async ({ page }) => {
    await page.goto("/planning");
    await openEditor(page);
    await title(page).fill(WORDS);
    await setKeyboardTop(page, 440);
    await page.clock.runFor(1000);
    // Measured while the keyboard is up. Both taps go to this one point, whatever lies there by
    // the second, whereas a locator would follow the row.
    const row = (await button(page, /^التكرار: /).boundingBox())!;
    const tap = () => page.mouse.click(row.x + row.width / 2, row.y + row.height / 2);
    await inOneMoment(page, async () => {
      await tap();
      await button(page, "العودة إلى النية").last().waitFor();
      await setKeyboardTop(page, null);
      await page.clock.runFor(200);
      await tap();
    });
    await button(page, "العودة إلى النية").last().click();
    // The repetition still reads "once", so the second tap has chosen nothing on the page that
    // opened under it.
    await button(page, "التكرار: مرة واحدة").waitFor();
  },
  { now, withoutServers: true, window: { width: 360, height: 740 } },
);

journey(
  "Each scope changes the days that were chosen and no others",
  async ({ page, reload }) => {
    /** What stands on Monday to Thursday. */
    async function expectDays(...titles: (string | null)[]) {
      for (const [index, one] of titles.entries()) {
        // The first title belongs to the 2nd, so index 2 is the 4th.
        await day(page, 2 + index).click();
        // The list is read only after the day counts as selected, or the cards of the previous day
        // could satisfy the check. The comma in the pattern keeps 2 from matching 20 to 29.
        await page
          .getByRole("button", { name: new RegExp(`^${2 + index}، `) })
          .and(page.locator("[aria-selected=true]"))
          .waitFor();
        await expectOrder(page, one ? [one] : []);
      }
    }
    async function open(number: number, text: string) {
      await day(page, number).click();
      await openEditor(page, text);
    }

    await page.goto("/");
    await tab(page, "التخطيط").click();
    await add(page, WORDS, () => onPage(page, "التكرار", () => choose(page, "كل يوم")));
    await open(3, WORDS);
    await title(page).fill(BOOKS);
    await finish(page, "متابعة", "هذه المرة فقط");
    // Changing all occurrences must pass over the 3rd, which was given its own title before.
    await open(4, WORDS);
    await title(page).fill(PHYSICS);
    await finish(page, "متابعة", "كل المرات");
    await reload();
    await expectDays(PHYSICS, BOOKS, PHYSICS, PHYSICS);

    await open(4, PHYSICS);
    await finish(page, "احذف النية", "كل المرات");
    await day(page, 2, "لا نوايا").waitFor();
    // The undo has to bring back the whole series together with the 3rd's own title, as the later
    // checks build on both.
    await button(page, "تراجع").click();
    await open(5, PHYSICS);
    await finish(page, "احذف النية", "هذه المرة وما بعدها");
    await reload();
    await expectDays(PHYSICS, BOOKS, PHYSICS, null);

    // Even deleting every occurrence spares the day that was edited by itself: only the 3rd keeps
    // its card.
    await open(2, PHYSICS);
    await finish(page, "احذف النية", "كل المرات");
    await reload();
    await expectDays(null, BOOKS, null, null);
  },
  { now, withoutServers: true },
);

journey(
  "The timer works while the plan cannot open, and the plan catches up",
  async ({ page, step }) => {
    await page.addInitScript(() => {
      const post = Worker.prototype.postMessage;
      Worker.prototype.postMessage = function (message: { name?: string; sql?: string }) {
        // The flag is looked up with every message, so setting it later mends the database without
        // a reload. Messages to other databases and workers pass unchanged.
        const isBroken = message?.name === "ostrel-planning.db" && !("isMended" in globalThis);
        post.call(this, isBroken ? { ...message, sql: "broken" } : message);
      };
    });
    await page.goto("/");
    await page.getByLabel("نية التركيز").fill(WORDS);
    await button(page, "ابدأ التركيز").click();
    await button(page, "ابدأ بلا تنبيه").click();
    // The running countdown from 25 minutes shows that the session has begun although the plan
    // cannot open.
    await page.getByText(/^24:5\d$/).waitFor();
    await page.clock.fastForward(10 * MINUTE);
    for (const name of ["إظهار أدوات الجلسة", "إيقاف مؤقت", "إنهاء الجلسة", "أنهِ الجلسة"]) {
      await button(page, name).click();
    }
    await step("summary", () => button(page, "أنجزتها").click());
    await button(page, "متابعة").click();
    await step("closed", () =>
      page
        .getByText(/^تعذّر حفظ نيتك في التخطيط/)
        .first()
        .waitFor(),
    );
    await step("tab", async () => {
      await tab(page, "التخطيط").click();
      await page.getByText(/^تعذّر فتح خطتك/).waitFor();
    });
    await page.evaluate("globalThis.isMended = true");
    await button(page, "إعادة المحاولة").click();
    // The card offers to be opened again, so it is stored as finished: the result of the session
    // was kept and written once the plan could open.
    await button(page, `إعادة فتح «${WORDS}»`).waitFor();
  },
  { now, window: "small", expectedErrors: /planning/i },
);

journey(
  "Focus starts from a card with its tag and its timer, and ticks it",
  async ({ page, step, reload }) => {
    const start = button(page, "ابدأ التركيز");
    await page.goto("/");
    // Fills the timer's field with another intention, so that focusing on a card later has
    // something to replace and must ask first.
    await page.getByLabel("نية التركيز").fill("شيء آخر");
    await page.getByLabel("نية التركيز").press("Enter");
    await tab(page, "التخطيط").click();
    await add(page, PHYSICS, async () => {
      await onPage(page, "الوسم", async () => {
        await page.getByText("وسم جديد").click();
        await step("new-tag", () => page.getByRole("textbox", { name: "اسم الوسم" }).fill("فيزياء"));
        await button(page, "أضف الوسم").click();
        await step("tags", () => page.getByRole("radio", { name: "فيزياء", checked: true }).waitFor());
      });
      await onPage(page, "المؤقت", async () => {
        // One round only, so that the session is over after a single stretch of focus and leads
        // straight to the summary.
        await turnWheel(page, "عدد الجولات", 1);
        await step("timer", () => turnWheel(page, "مدة جولة التركيز", 20));
      });
      await step("form", () => button(page, "الوسم: فيزياء").waitFor());
    });
    await step("replace", async () => {
      await button(page, "ركّز عليها الآن").click();
      await button(page, "بدّلها").waitFor();
      await settle(page);
    });
    await step("prepared", async () => {
      await button(page, "بدّلها").click();
      // The timer has taken over the 20 minutes of the card in place of its own 25.
      await page.getByText("20:00").waitFor();
      await button(page, "بدّلها").waitFor({ state: "detached" });
    });
    await step("plan", async () => {
      // Changed from the timer this time, which must give 18:00 at once.
      await button(page, /^مؤقت هذه النية/).click();
      await turnWheel(page, "مدة جولة التركيز", 18);
    });
    await button(page, "احفظ المؤقت").click();
    await page.getByText("18:00").waitFor();
    await settle(page);

    await start.click();
    await button(page, "ابدأ بلا تنبيه").click();
    await page.getByText(/^17:5\d$/).waitFor();
    await page.clock.fastForward(18 * MINUTE);
    await button(page, "أنجزتها").click();
    await button(page, "متابعة").click();
    // The card's timer was only lent: after the session the usual 25 minutes return.
    await step("own-timer-again", () => page.getByText("25:00").waitFor());

    await step("ticked", async () => {
      await reload();
      await tab(page, "التخطيط").click();
      await button(page, `إعادة فتح «${PHYSICS}»`).waitFor();
      await page.getByText("فيزياء", { exact: true }).waitFor();
    });
    await openEditor(page, PHYSICS);
    // The minutes that were really focused are credited to the intention, here the full 18.
    await step("activity", () => button(page, "تركيزك عليها: 18 دقيقة").click());
    await page.keyboard.press("Escape");
    await onPage(page, "الوسم", async () => {
      // Held for 900 ms, a long press, which opens the tag's own actions instead of choosing it.
      await page.getByRole("radio", { name: "فيزياء" }).click({ delay: 900 });
      await button(page, "احذف الوسم").click();
      await step("delete-tag", () => button(page, "احتفظ به").waitFor());
      // The first press only asks, and this second one confirms. The intention then falls back to
      // having no tag.
      await button(page, "احذف الوسم").click();
      await page.getByRole("radio", { name: "بدون وسم", checked: true }).waitFor();
    });
    await finish(page, "احفظ");

    await tab(page, "المؤقت").click();
    await page.getByLabel("نية التركيز").fill(WORDS);
    await start.click();
    await button(page, "إظهار أدوات الجلسة").click();
    await step("captured", async () => {
      await tab(page, "التخطيط").click();
      // What was typed on the timer has become a card by itself, open and therefore above the
      // finished one.
      await expectOrder(page, [WORDS, PHYSICS]);
      assert.ok(await button(page, "لديك جلسة جارية").isDisabled());
    });
    // The running session survives a reload, and the plan still knows of it.
    await reload();
    await button(page, "لديك جلسة جارية").waitFor();
  },
  { now },
);

journey(
  "A tapped reminder opens its day, and tomorrow's intention waits in the field",
  async ({ page, step, reload }) => {
    await page.addInitScript(() => {
      const shown: object[] = [];
      class Recorded {
        static permission = "granted";
        constructor(_title: string, { body }: NotificationOptions) {
          // Keeps each notification within reach of the page, with its text to find it by and the
          // handler that the app attaches.
          shown.push(Object.assign(this, { body }));
        }
        close() {}
      }
      // Still a real worker; the subclass only makes the one for alarms reachable by name, so that
      // its message can be imitated.
      class Alarm extends Worker {
        constructor(address: string, options?: WorkerOptions) {
          super(address, options);
          if (address.includes("alarm")) Object.assign(globalThis, { alarm: this });
        }
      }
      Object.assign(globalThis, { shown, Notification: Recorded, Worker: Alarm });
    });
    async function tapReminder(at: string, body: string) {
      // Moves on by the difference between the wanted moment and the page's present one. From
      // Monday 8:00 to Tuesday 9:00 that is 25 hours.
      await page.clock.fastForward(Date.parse(at) - (await page.evaluate(() => Date.now())));
      // The worker that wakes the page keeps the real time.
      await page.evaluate("alarm.onmessage()");
      await page.waitForFunction(`shown.some((one) => one.body === "${body}")`);
      // Calls the app's own handler, as a click on the notification would.
      await page.evaluate(`shown.find((one) => one.body === "${body}").onclick()`);
    }

    await page.goto("/planning?day=2026-03-04");
    await add(page, PHYSICS, () =>
      onPage(page, "التذكير", () => page.getByRole("switch", { name: "ذكّرني بها" }).first().click()),
    );
    await tab(page, "المؤقت").click();
    await button(page, "فتح لوحة الجلسة").click();
    await page.getByText("نية الغد").click();
    await page.getByLabel("بمَ ستبدأ غدًا؟").fill(WORDS);
    await button(page, "ثبّت").click();
    await step("anchor", () => page.getByText(/^تنتظرك غدًا/).waitFor());
    await reload();
    await tab(page, "التخطيط").click();
    // Tomorrow's intention is stored in the plan as well, so Tuesday counts it after a reload.
    await day(page, 3, "بقيت نية واحدة").waitFor();

    await step("anchor-tapped", async () => {
      await tapReminder("2026-03-03T09:00:00+02:00", WORDS);
      await page.getByLabel(`تعديل النية: ${WORDS}`, { exact: true }).waitFor();
    });
    await tab(page, "التخطيط").click();
    // Leaves another day selected, so the card below can appear only if the tapped reminder moves
    // the plan to the 4th.
    await day(page, 7).click();
    await tab(page, "المؤقت").click();
    await step("reminder-tapped", async () => {
      await tapReminder("2026-03-04T09:00:00+02:00", PHYSICS);
      await card(page, PHYSICS).waitFor();
    });
  },
  { now, window: "tablet" },
);
