/*
 * Takes the readiness exercises through three journeys: emptying the mind into a vault or into
 * bubbles, holding still with captions to read, and holding still with a spoken guide. Thoughts
 * written early are carried through focus, break, summary and plan, so later steps count on
 * exactly what was saved before. Time moves mostly by jumps of the page's clock, and a visible
 * text is awaited between jumps so that the page has caught up before the next one. The helpers
 * press, write, holdOrb and beStill carry the repeated gestures.
 */
import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { stillnessCaptions as captions } from "../../src/core/texts/app/readinessVoice";
import { inOneMoment } from "./doubleTap";
import { journey } from "./journey";
import { scriptVoice } from "./scriptedVoice";
import { setVisibility } from "./setVisibility";
import { storedRecord } from "./storedRecord";
import { visit } from "./visit";

const VAULT = "@vererazu/mental-exercises/thought-vault-v1";
const now = "2026-03-02T09:00";

/**
 * Takes the last match in the document, as the same name can occur more than once.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).last();
const field = (page: Page) => page.getByLabel("ما يشغلك الآن");
const bubbles = (page: Page) => page.getByRole("button", { name: "فرقعة الفقاعة" });

/** After a pause in which two taps no longer count as one, and a page may open again. */
async function press(page: Page, name: string | RegExp) {
  await button(page, name).waitFor();
  await page.clock.fastForward(1600);
  await button(page, name).click();
}

/**
 * Returns once the invitation to write shows again, so calls can follow one another without
 * filling a field that still holds the previous thought.
 */
async function write(page: Page, text: string, way: "احفظها لما بعد الجلسة" | "دعها تذهب") {
  await field(page).fill(text);
  await button(page, way).click();
  await page.getByText("اكتب أول ما يخطر لك").waitFor();
}

/**
 * Leaves the mouse button down. The caller must release it, as beStill does after the progress bar
 * appears.
 */
async function holdOrb(page: Page) {
  await page.clock.fastForward(1000);
  await button(page, "ابدأ السكون").hover();
  await page.mouse.down();
}

/**
 * Holds until the caption goes, jumps three seconds and lifts only when the progress bar is there.
 * Lifting before that point brings the hold caption back instead, as the early lift in the second
 * journey shows.
 */
async function beStill(page: Page) {
  await holdOrb(page);
  await page.getByText(captions.hold).waitFor({ state: "hidden" });
  await page.clock.fastForward(3000);
  await page.getByRole("progressbar", { name: "تقدّم السكون" }).waitFor();
  await page.mouse.up();
}

journey(
  "Thoughts are saved or popped, and come back in the break",
  async ({ page, step, reload }) => {
    await step("hub", async () => {
      await page.goto("/readiness");
      await button(page, /^تفريغ الذهن/).waitFor();
    });
    await step("saved", async () => {
      await press(page, /^تفريغ الذهن/);
      await write(page, "أتصل بأمي", "احفظها لما بعد الجلسة");
      await write(page, "أشتري دفترًا", "احفظها لما بعد الجلسة");
    });
    await step("bubbles", async () => {
      for (const text of ["ضجيج", "ماذا لو لم أنجح في الامتحان؟", "رسالة لم أقرأها"])
        await write(page, text, "دعها تذهب");
      await page.getByText("المسها لتختفي").waitFor();
    });
    await step("popped", async () => {
      // They never stand still.
      for (let left = 3; left > 0; left -= 1) await bubbles(page).last().click({ force: true });
      await page.getByText("أخف الآن، أليس كذلك؟").waitFor();
    });
    await step("after a reload", async () => {
      await reload();
      // Both saved thoughts outlive the reload, and the three that were let go are not counted.
      await button(page, "خزنة ما بعد الجلسة: فكرتان").waitFor();
      await write(page, "فكرة عابرة", "دعها تذهب");
      await bubbles(page).waitFor();
      // The hint on popping is not repeated after its first showing. The bubble is awaited first
      // because the count doesn't wait.
      assert.equal(await page.getByText("المسها لتختفي").count(), 0);
    });
    await step("break", async () => {
      await press(page, "انتقل إلى التركيز");
      await press(page, "ابدأ بلا تنبيه");
      // A reading of 24 minutes and some seconds proves the countdown is running. Jumping 25
      // minutes before it had started would not end the round.
      await page
        .getByText(/^24:\d\d$/)
        .first()
        .waitFor();
      await page.clock.fastForward(25 * 60_000);
      await page.getByText("في خزنتك فكرتان").waitFor();
    });
    // Two thoughts are waiting. The first shown is moved to the plan and the other deleted in the
    // next step, which leaves the vault empty. The plan then holds the notebook thought, so the
    // review began with the one saved last.
    await step("review", async () => {
      await button(page, /^خزنة ما بعد الجلسة$/).click();
      await press(page, "إلى خطتي");
      await page.getByText("انتقلت الفكرة إلى خطتك.").waitFor();
    });
    await step("emptied", async () => {
      await press(page, "احذفها");
      await page.getByText("لم يبقَ هنا شيء ينتظرك.").waitFor();
      await press(page, /^تم$/);
      await page.getByText("لم يبقَ هنا شيء ينتظرك.").waitFor({ state: "detached" });
    });
    await step("plan", async () => {
      await visit(page, "/planning");
      await page.getByText("أشتري دفترًا").last().waitFor();
    });
  },
  { now },
);

journey(
  "A stillness without a voice is read, and leads into the planned focus",
  async ({ page, step }) => {
    await step("a thought is planned by the reminder's link", async () => {
      await page.goto("/readiness/mind-dump");
      await write(page, "أتصل بأمي", "احفظها لما بعد الجلسة");
      await write(page, "مراجعة الفيزياء", "احفظها لما بعد الجلسة");
      await page.goto("/?thoughtVault=review");
      await press(page, "إلى خطتي");
      await page.getByText("انتقلت الفكرة إلى خطتك.").waitFor();
      // The review request must be gone from the address once it has been handled.
      assert.equal(new URL(page.url()).search, "");
    });
    await step("setup", async () => {
      await visit(page, "/readiness/disconnect");
      // A trial click runs the checks that the button can be clicked without clicking it, so the
      // setup page stays as it is.
      await button(page, "أنا جاهز").click({ trial: true });
    });
    await step("interrupted", async () => {
      await press(page, "أنا جاهز");
      await beStill(page);
      // Hiding the page breaks off the stillness, and the interruption is still shown when the
      // page returns.
      await setVisibility(page, "hidden");
      await setVisibility(page, "visible");
      await page.getByText("انقطع السكون").waitFor();
    });
    await step("lifted early", async () => {
      // The second tap lands on the prepare button, and must not skip the choice of a length.
      const retry = (await button(page, "ابدأ من جديد").boundingBox())!;
      await inOneMoment(page, () =>
        page.mouse.dblclick(retry.x + retry.width / 2, retry.y + retry.height - 4),
      );
      await press(page, "أنا جاهز");
      await holdOrb(page);
      // The caption's going shows that the hold was noticed. Releasing now, with no wait for the
      // progress bar, must return to the start of the hold.
      await page.getByText(captions.hold).waitFor({ state: "hidden" });
      await page.mouse.up();
      await page.getByText(captions.hold).waitFor();
    });
    await step("lines", async () => {
      await beStill(page);
      await page.getByText(captions.letGo).waitFor();
      // Each jump of 12 seconds brings the next line, in this order. The three make 36 seconds,
      // and the 25 in the next step bring the total to 61, past the end of the stillness.
      for (const line of [captions.settle, captions.urgeNotice, captions.firstStep]) {
        await page.clock.fastForward(12_000);
        await page.getByText(line).waitFor();
      }
    });
    await step("complete", async () => {
      // The wait is set up before the clock moves and awaited afterwards. Set up later, it could
      // miss a request that had already gone out.
      const bowl = page.waitForRequest(/completion_bowl/);
      await page.clock.fastForward(25_000);
      await page.getByText(captions.endA).waitFor();
      await bowl;
      await press(page, /^اختيار «مراجعة الفيزياء»/);
    });
    await step("focus", async () => {
      // A double tap must not run through the next choice: the button for starting without alerts
      // still has to be there to press.
      await button(page, "ابدأ التركيز الآن").dblclick();
      await press(page, "ابدأ بلا تنبيه");
      await page
        .getByText(/^24:\d\d$/)
        .first()
        .waitFor();
    });
    // Relies on the round started in the previous step. While it runs, holding the orb gives a
    // message instead of a stillness.
    await step("refused", async () => {
      await visit(page, "/readiness/disconnect");
      await press(page, "أنا جاهز");
      await holdOrb(page);
      await page.getByText("جولة تركيز تعمل الآن").waitFor();
      await page.mouse.up();
    });
    await step("the summary offers the other thought", async () => {
      // Six minutes leave the 25-minute round unfinished, so it has to be shown, paused and ended
      // by hand, in that order.
      await page.clock.fastForward(6 * 60_000);
      await visit(page, "/");
      for (const name of ["إظهار أدوات الجلسة", "إيقاف مؤقت", "إنهاء الجلسة"])
        await page.getByRole("button", { name, exact: true }).click();
      await press(page, "أنهِ الجلسة");
      // One thought is left of the two saved, since the other was moved to the plan at the start.
      await press(page, "في خزنتك فكرة واحدة");
      await page.getByRole("listitem").getByText("أتصل بأمي").waitFor();
    });
    await step("done in the plan too", async () => {
      await press(page, "العودة إلى حصيلتك");
      await press(page, /^أنجزتها/);
      await press(page, /^متابعة$/);
      await page.getByRole("tab", { name: "التخطيط" }).click();
      // A button to reopen the thought means that marking it done in the summary reached the plan
      // as well.
      await button(page, "إعادة فتح «مراجعة الفيزياء»").waitFor();
    });
  },
  { now, window: "desktop" },
);

journey(
  "The device's voice guides the stillness until it is muted, and a damaged vault stays as it is",
  async ({ page, step, reload }) => {
    // Set up before the first navigation, so that the page meets the scripted voice from its
    // start.
    const voice = await scriptVoice(page);
    await step("spoken", async () => {
      await page.goto("/readiness/disconnect");
      await press(page, "أنا جاهز");
      await voice.waitUntilSpeaking();
      await beStill(page);
      // Waits for speech again after the hold, so the last entry in the log is the line that asks
      // for the finger to be lifted.
      await voice.waitUntilSpeaking();
      assert.match((await voice.spoken()).at(-1)!, /^ارفع إصبعك الآن/);
    });
    await step("muted", async () => {
      await button(page, "كتم الصوت المرشد").click();
      // On a busy machine the next line may have had its turn.
      await page.getByText(captions.letGo).or(page.getByText(captions.settle)).waitFor();
      await voice.waitUntilSilent();
      // Replaces the vault with a thought that has an id and nothing else. It is written before
      // the reload so that the page starts with it.
      await storedRecord(page, VAULT, '{"thoughts":[{"id":"a"}]}');
      await reload();
      // The button now offers to turn the voice on, so the muting was kept through the reload.
      await button(page, "تشغيل الصوت المرشد").waitFor();
    });
    await step("damaged", async () => {
      await visit(page, "/?thoughtVault=review");
      await press(page, "إعادة المحاولة");
      await page.getByText("تعذّر فتح أفكارك المحفوظة.").waitFor();
      // Neither the failed opening nor the retry may rewrite the record, so it is compared
      // character for character.
      assert.equal(await storedRecord(page, VAULT), '{"thoughts":[{"id":"a"}]}');
    });
  },
  { now, dark: true, window: "small" },
);
