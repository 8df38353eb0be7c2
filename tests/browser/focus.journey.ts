/*
 * Plays a focus cycle of four rounds in the browser, from turning the dial to the record left
 * after a reload, and then a shorter journey about double taps. One body serves day, night and a
 * short phone, and its steps must keep their order, as each begins on the screen that the one
 * before has left. Time is moved by hand on the page's clock: jumps cover the minutes, and short
 * runs let the page settle before the next press.
 */
import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { appStrings } from "@/core/texts/appStrings";
import { inOneMoment } from "./doubleTap";
import { journey, type JourneyOptions } from "./journey";

const INTENTION = "قراءة الفصل الثالث";
const MINUTE = 60_000;

const start = (page: Page) => page.getByRole("button", { name: "ابدأ التركيز" });

/** Lets time jump and lives through the last seconds, as someone does who looks up at the end. */
async function pass(page: Page, minutes: number) {
  // The clock stops two seconds short of the end and then runs four, so it comes to rest two
  // seconds past it. For 17 minutes that is a jump of 1,018,000 ms and a run up to 1,022,000. A
  // jump fires a due timer at most once, while a run fires each tick on the way.
  await page.clock.fastForward(minutes * MINUTE - 2000);
  await page.clock.runFor(4000);
}

/** Drags the dial's knob a part of the way round, as a finger does. */
async function turnDial(page: Page, degrees: number) {
  const dial = page.getByRole("slider", { name: "مدة جولة التركيز" });
  const box = (await dial.boundingBox())!;
  const now = Number(await dial.getAttribute("aria-valuenow"));
  const radius = box.width * 0.405;
  // The scale goes from 5 minutes at 60 degrees to 120 minutes at -240, so one minute is 300 /
  // 115, about 2.6 degrees. Screen y grows downwards, hence a falling angle turns anticlockwise
  // and means more minutes. At 40 minutes the knob is sought at about -31 degrees.
  const from = 60 - ((now - 5) / 115) * 300;
  const at = (angle: number) => ({
    x: box.x + box.width / 2 + radius * Math.cos((angle * Math.PI) / 180),
    y: box.y + box.height / 2 + radius * Math.sin((angle * Math.PI) / 180),
  });
  await page.mouse.move(at(from).x, at(from).y);
  await page.mouse.down();
  // Small steps give the dial a path to follow. A turn of 40 ends at 39, as 42 would be too far;
  // that is 14.95 minutes, which takes 25 to 40. The 60 degrees back are reached in full and make
  // 23 minutes, hence the 17 awaited after them.
  for (let turned = 0; turned <= Math.abs(degrees); turned += 3) {
    const { x, y } = at(from - Math.sign(degrees) * turned);
    await page.mouse.move(x, y);
  }
  await page.mouse.up();
}

const scenes: [name: string, options: JourneyOptions & { size?: { width: number; height: number } }][] = [
  ["by day", {}],
  ["at night", { dark: true }],
  ["on a short phone", { size: { width: 360, height: 640 } }],
];

for (const [scene, { size, ...options }] of scenes) {
  journey(
    `A whole cycle of focus ${scene}`,
    async ({ page, step, reload }) => {
      if (size) await page.setViewportSize(size);
      await step("open", async () => {
        await page.goto("/");
        await start(page).waitFor();
        await page.clock.runFor(2000);
      });
      await step("intention", () => page.getByLabel("نية التركيز").fill(INTENTION));
      await step("dial", async () => {
        await turnDial(page, 40);
        await page.getByText("40:00").waitFor();
        await turnDial(page, -60);
        await page.getByText("17:00").waitFor();
        for (const [key, time] of [
          ["ArrowUp", "18:00"],
          ["ArrowDown", "17:00"],
        ] as const) {
          await page.getByRole("slider", { name: "مدة جولة التركيز" }).press(key);
          await page.getByText(time).waitFor();
        }
        // One element must meet both conditions: it shows the 17, and neither it nor an ancestor
        // is aria-hidden, so screen readers get the number too.
        await page
          .getByText(/× 17/)
          .and(page.locator(":not([aria-hidden=true], [aria-hidden=true] *)"))
          .waitFor();
      });
      await step("question", async () => {
        await start(page).click();
        await page.getByText("أنبّهك حين تنتهي الجولة؟").waitFor();
        await page.clock.runFor(600);
      });
      await step("calm", async () => {
        await page.getByRole("button", { name: "ابدأ بلا تنبيه" }).click();
        await page.clock.runFor(1500);
        await page.getByRole("tab").first().waitFor({ state: "detached" });
      });
      await step("controls", async () => {
        // Right on the hidden button: the first tap only brings it back.
        const hidden = (await page.getByLabel("إيقاف مؤقت").boundingBox())!;
        // A click by coordinates goes to whatever lies there, without waiting for the button to
        // become visible. The button then has to turn up still named for pausing; had the tap
        // paused the round, it would be named for going on.
        await page.mouse.click(hidden.x + hidden.width / 2, hidden.y + hidden.height / 2);
        await page.getByRole("button", { name: "إيقاف مؤقت" }).waitFor();
        await page.clock.runFor(400);
      });
      await step("tools", async () => {
        await page.getByRole("button", { name: "فتح لوحة الجلسة" }).click();
        await page.getByText("جلستك ويومك").waitFor();
        await page.clock.runFor(600);
      });
      await page.getByRole("button", { name: "إغلاق لوحة الجلسة" }).click();
      await page.clock.runFor(600);
      await step("paused", async () => {
        await page.getByRole("button", { name: "إيقاف مؤقت" }).click();
        await page.getByRole("button", { name: "متابعة" }).waitFor();
        await page.clock.fastForward(10 * MINUTE);
        // So long a pause brings the offer of an exercise.
        const later = page.getByRole("button", { name: appStrings.mentalExercises.booster.later });
        await later.waitFor();
        await page.clock.runFor(600);
        await later.click();
        await later.waitFor({ state: "detached" });
      });
      await page.getByRole("button", { name: "متابعة" }).click();

      await step("break", async () => {
        await pass(page, 17);
        await page.getByText("راحة قصيرة").waitFor();
      });
      await step("reload", async () => {
        await page.clock.fastForward(MINUTE);
        await reload();
        await page.getByText("راحة قصيرة").waitFor();
        await page.clock.runFor(2000);
      });
      await step("break-ended", async () => {
        // One of the break's five minutes went by before the reload, so four more reach its end. A
        // break begun anew by the reload would still be running here.
        await pass(page, 4);
        await page.getByRole("button", { name: "ابدأ الجولة 2" }).waitFor();
      });

      for (const round of [2, 3, 4]) {
        await page.getByRole("button", { name: `ابدأ الجولة ${round}` }).click();
        await pass(page, 17);
        // The fourth round leads to the summary, so there is no short break to live through after
        // it.
        if (round < 4) await pass(page, 5);
      }
      await step("summary", async () => {
        await page.getByText("حصيلة تركيزك").waitFor();
        await page.getByText("أحسنت، أزهر تركيزك").waitFor();
        await page.clock.runFor(2500);
      });
      await step("answered", async () => {
        await page.getByRole("button", { name: "أنجزتها" }).click();
        await page.clock.runFor(500);
      });
      await step("rest", async () => {
        await page.getByRole("button", { name: "متابعة" }).click();
        await start(page).waitFor();
        await page.clock.runFor(1000);
      });
      await step("record", async () => {
        await reload();
        await page.getByRole("button", { name: `اختيار نية «${INTENTION}»` }).waitFor();
      });
      // A count does not wait, so it comes after the intention's button has shown that the page is
      // back. The answered summary must not return with the reload.
      assert.equal(await page.getByText("حصيلة تركيزك").count(), 0);
    },
    { now: "2026-03-02T09:00:00", ...options },
  );
}

journey(
  "The second half of a double tap neither closes a question nor presses what lies under it",
  async ({ page, step }) => {
    const tapTwice = async (name: string) => {
      const { x, y, width, height } = (await page.getByRole("button", { name }).boundingBox())!;
      // The spot is measured once, before the first tap, because that tap may take the button
      // away. The second then lands on whatever has come up there.
      for (const _ of [1, 2]) await page.touchscreen.tap(x + width / 2, y + height / 2);
      await page.clock.runFor(1000);
    };
    await page.goto("/");
    await start(page).waitFor();
    await page.clock.runFor(2000);
    await start(page).click();
    await step("refused", async () => {
      // This browser shows no notifications, which the user learns only now.
      await page.getByRole("button", { name: "نعم، نبّهني" }).click();
      await page.getByText("بدأت جولتك بلا تنبيه.").waitFor();
    });
    await page.clock.fastForward(MINUTE);
    // The notice lies there too.
    await page.getByText("بدأت جولتك بلا تنبيه.").waitFor({ state: "detached" });
    // On so short a phone the islet lies over the hidden button, and takes the first tap.
    const hidden = (await page.getByLabel("إيقاف مؤقت").boundingBox())!;
    await inOneMoment(page, () => page.mouse.dblclick(hidden.x + hidden.width / 2, hidden.y + 4));
    await page.getByRole("button", { name: "إيقاف مؤقت" }).waitFor();
    await page.clock.runFor(1000);
    await step("asked", () => tapTwice("إنهاء الجلسة"));
    await page.getByText("إنهاء الجلسة الآن؟").waitFor();
    await page.getByRole("button", { name: "أنهِ الجلسة" }).click();
    await page.getByText("حصيلة تركيزك").waitFor();
    await page.clock.runFor(2500);
    await step("closed", () => tapTwice("متابعة"));
    assert.equal(await page.getByText("اسمح بالإشعارات").count(), 0);
  },
  { now: "2026-03-02T09:00:00", window: { width: 320, height: 568 } },
);
