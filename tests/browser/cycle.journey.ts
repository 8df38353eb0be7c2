/*
 * Plays one cycle of three rounds across midnight on a controlled clock, then checks that the
 * summary and the other views agree on its minutes. The steps depend on each other: each continues
 * from the phase and the intention that the one before left behind. Reloads in between make the
 * app pick up a running phase from what it has stored.
 */
import { openHome, startCycle } from "./cycleSteps";
import { endPhase, timerOnce } from "./endPhase";
import { journey } from "./journey";
import { weekSteps } from "./weekSteps";

const BIOLOGY = "تلخيص درس الخلية";
const PHYSICS = "حل مسائل الفيزياء";
const READING = "قراءة 10 صفحات";
const MINUTE = 60_000;

journey(
  "A cycle over midnight, with two changes of intention and a reload in each phase, is told of as one",
  async ({ page, step, reload }) => {
    const { press, see, seeButton, waitUntil, readMinutes } = weekSteps(page);
    const field = page.getByLabel("نية التركيز");
    // Opens the tools first, since the edit button is among them. Waiting for the button with the
    // new name proves that the change was taken before the journey goes on.
    async function change(from: string, to: string) {
      await press("إظهار أدوات الجلسة", `تعديل النية: ${from}`);
      await field.fill(to);
      await field.press("Enter");
      await seeButton(`تعديل النية: ${to}`);
    }
    await page.emulateMedia({ reducedMotion: "reduce" });
    await openHome(page, 3);
    await field.fill(BIOLOGY);
    await field.press("Enter");
    await startCycle(page);

    await step("changed in a round", async () => {
      // Ten minutes in, the round is neither fresh nor finished when the reload and the change of
      // intention reach it. The whole round later counts for the new intention.
      await page.clock.fastForward(10 * MINUTE);
      await reload();
      await change(BIOLOGY, PHYSICS);
      await endPhase(page, "focus");
    });
    await step("a round over midnight", async () => {
      await reload();
      await endPhase(page, "shortBreak");
      await press("ابدأ الجولة 2");
      // Round 2 begins at about 23:50, so five past midnight lies inside it and the reload happens
      // on the new day.
      await waitUntil("2026-03-03T00:05:00+02:00");
      await reload();
      await endPhase(page, "focus");
    });
    // Changed after two finished rounds, so only the third counts for reading.
    await step("changed in a break", async () => {
      await reload();
      await change(PHYSICS, READING);
    });
    await step("asked to stop", async () => {
      // The quiet screen hides its tools after a moment; this leaves it.
      await page.keyboard.press("Escape");
      // Two rounds of 25 minutes are done, hence the 50 that the question promises to keep. The
      // journey then chooses to go on with the break.
      await press("إنهاء الجلسة");
      await see(/محفوظ لك من وقت التركيز: 50\sدقيقة/);
      await press("أكمل الراحة");
    });
    await step("the summary", async () => {
      await endPhase(page, "shortBreak");
      await press("ابدأ الجولة 3");
      // Waits until the timer is in the focus phase, so that the reload meets round 3 and not the
      // break before it.
      await timerOnce(page, ({ phase }) => phase === "focus");
      await reload();
      // Its end must come before the user's eyes, or only a notice tells of it.
      await seeButton("إظهار أدوات الجلسة");
      await endPhase(page, "focus");
      await see(/^75\sد/);
      await see(READING);
    });
    await press(/^أنجزتها/, /^متابعة$/, "ليس الآن");
    // Three rounds make 75 minutes, but today has only 25, because the round that began before
    // midnight is not counted for the new day. Biology has no flower, as its round was renamed
    // before it ended.
    await step("the same minutes everywhere", () =>
      readMinutes({
        today: 25,
        inAll: 75,
        intention: READING,
        flowers: { [PHYSICS]: [25, 25], [READING]: [25] },
      }),
    );
  },
  { now: "2026-03-02T23:20:00+02:00", withoutServers: true },
);
