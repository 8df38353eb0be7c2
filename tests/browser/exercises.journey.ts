/*
 * Leads the readiness exercises (breathing, the quick minute, the visual minute, the recall pause)
 * through whole sessions, mostly on a clock that the journey moves itself. press, see and
 * passUntil carry nearly all of it: press lets enough time pass for a tap to count, and passUntil
 * strides ahead until a text shows. Anything that listens in the page, for sounds or for the
 * voice, must be set up before the first page is opened. Several journeys end in a focus round,
 * because an exercise can lead into one.
 */
import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { statisticsStrings } from "@/core/texts/app/statistics";
import { appStrings } from "@/core/texts/appStrings";
import appMedia from "../servers/services/appMedia";
import { journey } from "./journey";
import { scriptVoice } from "./scriptedVoice";
import { visit } from "./visit";

const { breathing, mentalExercises } = appStrings;
const { quick, recall, visualFocus: visual, readinessSheet, booster, guidance } = mentalExercises;
const now = "2026-03-02T09:00";

/**
 * Takes the last match, since a page opened on top of another can leave the same name standing
 * earlier in the document.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).last();
const see = (page: Page, text: string) => page.getByText(text, { exact: true }).last().waitFor();

/** After a pause in which two taps no longer count as one, and a page may open again. */
async function press(page: Page, name: string | RegExp) {
  // The button has to be there before the clock moves, so that the 1600 ms pass after it came and
  // not before.
  await button(page, name).waitFor();
  await page.clock.fastForward(1600);
  await button(page, name).click();
}

/** Moves the clock on until the text shows. */
async function passUntil(page: Page, text: string, strideMs: number) {
  // Looks before each stride, so a text already in view costs no time. The stride must be shorter
  // than the time the text stays, or it could be leapt over. At most 200 strides are made: with
  // 700 ms that is 140 seconds of the page's clock.
  for (let strides = 0; strides < 200; strides += 1) {
    if (await page.getByText(text, { exact: true }).last().isVisible()) return;
    await page.clock.fastForward(strideMs);
  }
  assert.fail(`"${text}" never showed`);
}

/** The first round of a device. */
async function agreeToStart(page: Page) {
  await press(page, "ابدأ بلا تنبيه");
  // The tabs leave the document when the round takes over the screen, so their absence shows that
  // it has started.
  await page.getByRole("tab").first().waitFor({ state: "detached" });
}

/** Notes the name of each readiness sound that is played. */
async function hearSounds(page: Page) {
  // To be called before the page opens, as the script takes effect with the next load. The array
  // returned goes on filling while the journey runs.
  const heard: string[] = [];
  // Keeps just the sound's name from its address; an address that matches neither pattern adds
  // nothing.
  await page.exposeFunction("noteSound", (address: string) =>
    heard.push(...(/recall_[a-z_]+|completion_bowl/.exec(address) ?? [])),
  );
  await page.addInitScript(() => {
    const { play } = HTMLMediaElement.prototype;
    // A plain function and not an arrow, because `this` must be the element that plays. The
    // original play still runs, and its promise goes back to the caller.
    HTMLMediaElement.prototype.play = function () {
      (window as unknown as { noteSound(address: string): void }).noteSound(this.src);
      return play.call(this);
    };
  });
  return heard;
}

journey(
  "Breathing is paused, counts once as calm time, and gives way to a round",
  async ({ page, step }) => {
    const { reset, phases, stressRelief } = breathing.exercises;
    await step("list", async () => {
      await page.goto("/readiness");
      await press(page, /^تمارين التنفس/);
      await see(page, reset.title);
    });
    await step("explained", async () => {
      await press(page, breathing.screen.exerciseInfo(reset.title));
      await see(page, reset.benefit);
    });
    await step("paused", async () => {
      await press(page, breathing.infoDialog.startNamed(reset.title));
      // The phases of a breath are short, hence the small stride.
      await passUntil(page, phases.longExhale, 700);
      await press(page, breathing.session.pause);
      // A whole minute goes by during the pause, and the button to resume must still be there.
      await page.clock.fastForward(60_000);
      await button(page, breathing.session.resume).waitFor();
    });
    await step("complete", async () => {
      await press(page, breathing.session.resume);
      await passUntil(page, breathing.session.complete, 6000);
    });
    // Now that a round is running, starting a breathing exercise must be answered with the request
    // to pause the round first.
    await step("refused", async () => {
      await press(page, mentalExercises.finish.startFocus);
      await agreeToStart(page);
      await page.clock.fastForward(5000);
      await visit(page, "/readiness/breathing");
      await press(page, breathing.screen.startExercise(stressRelief.title));
      await press(page, breathing.session.start);
      await see(page, breathing.screen.pauseFocusFirst);
    });
    await step("calm time", async () => {
      await visit(page, "/achievements");
      const { calm, duration } = statisticsStrings;
      // The exact name includes the figure, so a session counted twice, or the paused minute
      // counted with it, would not match.
      await page
        .getByRole("group", { name: `${calm}: ${duration(30)}`, exact: true })
        .first()
        .waitFor();
    });
  },
  { now, withoutServers: true },
);

journey(
  "The quick minute is read by its captions, and the visual minute waits for a touch to end",
  async ({ page, step }) => {
    await step("home", async () => {
      await page.goto("/");
      await button(page, readinessSheet.capsuleAccessibility).waitFor();
    });
    await step("sheet", async () => {
      await press(page, readinessSheet.capsuleAccessibility);
      await see(page, readinessSheet.subtitle);
    });
    await step("touched", async () => {
      await press(page, /^التركيز البصري/);
      await press(page, visual.start);
      await see(page, visual.stages.arrive);
      // The function is repeated until it holds, so the tilt is sent again and again while the
      // layers drift. In the matrix, e is the shift to the right in pixels; more than 5 on one
      // layer is enough.
      await page.waitForFunction(() => {
        window.dispatchEvent(new DeviceMotionEvent("devicemotion", { rotationRate: { alpha: 0, beta: 90 } }));
        const layers = [...document.querySelectorAll("[data-testid=focus-lens] > div")];
        return layers.some((layer) => new DOMMatrix(getComputedStyle(layer).transform).e > 5);
      });
      // A touch right after the start counts as the second half of its tap.
      await page.clock.fastForward(1000);
      await page.mouse.move(180, 200);
      await page.mouse.down();
      // The finger stays down for 90 seconds, longer than the exercise itself, which must still be
      // waiting and not finished.
      await page.clock.fastForward(90_000);
      await see(page, visual.paused);
    });
    await step("visual minute over", async () => {
      await page.mouse.up();
      await passUntil(page, visual.stages.breathe, 5000);
      await passUntil(page, visual.score, 10_000);
    });
    await step("picker", async () => {
      await press(page, mentalExercises.back);
      await press(page, new RegExp(quick.title));
      await see(page, quick.question);
    });
    await step("ring", async () => {
      await press(page, /^متوتر/);
      // The fifth caption for this mood; reaching it shows that the captions move on with the
      // clock.
      await passUntil(page, quick.lines.anxious[4]!, 2000);
    });
    await step("quick minute over", async () => {
      await passUntil(page, quick.ending.general, 3000);
      await passUntil(page, quick.complete, 3000);
    });
    await step("booster", async () => {
      await press(page, mentalExercises.disconnect.startFocus);
      await agreeToStart(page);
      await page.clock.fastForward(20_000);
      await page.mouse.click(20, 300);
      await press(page, /إيقاف.*مؤقت/);
      // The round was paused by the press before. Strides of 20 seconds can cover up to 4000
      // seconds of waiting until the booster is offered.
      await passUntil(page, booster.title, 20_000);
    });
    await step("picker again", async () => {
      await press(page, new RegExp(booster.calm));
      // The name must begin with the mark of the last choice, so the mood picked earlier was
      // remembered.
      await button(page, new RegExp(`^${quick.lastChoice}. متوتر`)).waitFor();
    });
  },
  { now, withoutServers: true, window: "small", dark: true },
);

journey(
  "With reduced motion the lens still keeps the minute's time; two fingers hold it, and it leads into a round",
  async ({ page, step }) => {
    const lens = page.getByTestId("focus-lens");
    // The browser's own protocol sends the touches, since the mouse has one pointer and this needs
    // two fingers.
    const fingers = await page.context().newCDPSession(page);
    const first = { id: 1, x: 100, y: 300 };
    const second = { id: 2, x: 250, y: 400 };
    /** The share of the reticle's arc that is still empty. */
    const left = () =>
      lens
        .locator("circle[stroke-dashoffset]")
        .evaluate((arc) => Number(arc.getAttribute("stroke-dashoffset")) / (2 * Math.PI * 18));

    await step("one finger of two lifted", async () => {
      await page.emulateMedia({ reducedMotion: "reduce" });
      await page.goto("/readiness/visual-focus");
      await press(page, visual.start);
      await see(page, visual.stages.arrive);
      await passUntil(page, visual.stages.breathe, 3000);
      const share = await left();
      // The range is wide because the strides of 3 seconds do not meet the change of stage
      // exactly. It still rules out an arc that stands still at either end.
      assert.ok(share > 0.1 && share < 0.7, `half-way, ${share} of the arc is empty`);
      await fingers.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: [first, second] });
      await see(page, visual.paused);
      await fingers.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [first] });
      // With one finger still down the minute must stay paused. runFor fires the timers on the
      // way, so a minute that wrongly went on would show here.
      await page.clock.runFor(3000);
      assert.ok(await page.getByText(visual.paused).isVisible());
    });
    await step("round", async () => {
      // No touch points are left, so both fingers are up and the minute may go on.
      await fingers.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
      await passUntil(page, visual.score, 10_000);
      await press(page, visual.startFocus);
      await agreeToStart(page);
    });
  },
  { now, withoutServers: true },
);

journey(
  "A recall pause is tried, and then chimes inside a round",
  async ({ page, step }) => {
    const { eyesClosed, eyesOpen } = recall.rehearsalStages;
    // Comes before the first goto, so that the page is loaded with the listening in place.
    const heard = await hearSounds(page);
    await step("screen", async () => {
      await page.goto("/");
      await press(page, readinessSheet.capsuleAccessibility);
      await press(page, readinessSheet.recallSettings);
      await see(page, recall.compactStepsWithoutVoice);
    });
    await step("example", async () => {
      await press(page, recall.rehearse);
      await see(page, eyesClosed);
    });
    await step("in the round", async () => {
      await press(page, recall.rehearseStop);
      await press(page, recall.startFocus);
      await agreeToStart(page);
      // The trial has played the same sounds. Emptying the array keeps the one that the page's
      // notes are pushed into; a new array would stay empty.
      heard.length = 0;
      // The first comes between the fifth and the seventh minute.
      await page.clock.fastForward(280_000);
      await passUntil(page, eyesClosed, 2000);
    });
    await see(page, eyesOpen);
    await page.getByText(eyesOpen).waitFor({ state: "detached" });
    // A busy machine may drop a pulse that would come late.
    assert.deepEqual([...new Set(heard)], ["recall_close_chime", "recall_pulse", "recall_open_chime"]);
  },
  { now, withoutServers: true },
);

journey(
  "The device's voice guides the exercises until it is muted",
  async ({ page }) => {
    const voice = await scriptVoice(page);
    await page.goto("/readiness/quick-start");
    await press(page, /^مشتت/);
    await voice.waitUntilSpeaking();
    // The line has to begin with what was spoken, not equal it, as a line may reach the voice in
    // pieces.
    assert.ok(quick.lines.scattered[0]!.startsWith((await voice.spoken())[0]!));

    await visit(page, "/readiness/visual-focus");
    await voice.waitUntilSilent();
    // Counted only once the voice is silent, so that nothing left from the exercise before slips
    // into the later comparison.
    const { length: before } = await voice.spoken();
    await press(page, visual.start);
    await voice.waitUntilSpeaking();
    // A direct click, because press would move the clock on by 1600 ms and the voice could get to
    // another line.
    await button(page, guidance.mute).click();
    await voice.waitUntilSilent();
    await passUntil(page, visual.score, 10_000);
    // One more utterance, the one cut off by muting, although the minute ran on to its score.
    assert.equal((await voice.spoken()).length, before + 1);

    await visit(page, "/readiness/breathing");
    await press(page, breathing.screen.startExercise(breathing.exercises.stressRelief.title));
    // The muting was chosen in the visual minute and still holds here, so the voice has to be
    // switched on again.
    await press(page, guidance.unmute);
    await page.clock.fastForward(1600);
    // The pause that press would make is written out above, because this start is a double click.
    // The count below would differ if the session began twice.
    await button(page, breathing.session.start).dblclick();
    await passUntil(page, breathing.exercises.phases.exhale, 2000);
    assert.equal((await voice.spoken()).length, before + 4);
  },
  { now, withoutServers: true, window: "desktop" },
);

journey(
  "A mood is downloaded after a failure, plays in step, plays offline and is deleted",
  async ({ page, step, servers }) => {
    const media = servers.service(appMedia);
    // It must really have run: a leap of the clock before its first frame would count as a film that never comes.
    const filmAt = (seconds: number) =>
      page.waitForFunction(
        (least) =>
          [...document.querySelectorAll("video")].some(({ duration, paused, played }) => {
            // Looks at the latest stretch played without a leap. At least 0.2 seconds of it must
            // have run, and it must have reached the second asked for: a stretch that starts at 23
            // has to get to 23.2.
            const last = played.length - 1;
            if (duration < 59 || paused || last < 0) return false;
            return played.end(last) >= Math.max(least, played.start(last) + 0.2);
          }),
        seconds,
      );
    /** Back at the picker. */
    async function openAnew() {
      await visit(page, "/readiness");
      await press(page, quick.title);
    }
    let bringBowl = () => {};
    const bowl = new Promise<void>((resolve) => (bringBowl = resolve));
    // The bowl's sound is held back until bringBowl is called, which makes it slow without making
    // it fail.
    await page.route(/completion_bowl/, (route) => bowl.then(() => route.continue()));
    // The file for this mood arrives whole but is no film, so its download succeeds and only
    // playing it can fail. The other mood's download fails until mend is called.
    media.offer("quickFilmAnxious", Buffer.from("no film"), "mp4");
    const mend = media.spoil("quickFilmLowEnergy");
    await step("failed", async () => {
      await page.goto("/readiness/quick-start");
      await press(page, /^متعب.*يلزم تنزيل/);
      await see(page, quick.download.retryShort);
    });
    mend();
    const goOn = media.slow("quickFilmLowEnergy");
    await step("downloading", async () => {
      await press(page, /متعب/);
      await button(page, /جارٍ التنزيل|يبدأ التنزيل/).waitFor();
      // For ten seconds of the clock the sound is still on its way, and no failure may be
      // reported.
      await page.clock.runFor(10_000);
      assert.equal(
        await page.getByText(guidance.playbackFailed).count(),
        0,
        "a sound that is slow has not failed",
      );
      bringBowl();
    });
    await step("in step", async () => {
      goOn();
      await filmAt(0);
      // After a leap of 23 seconds the film must follow to the same second; merely playing on from
      // where it was is not enough.
      await page.clock.fastForward(23_000);
      await filmAt(23);
    });

    await step("a broken film leaves the still", async () => {
      await openAnew();
      await press(page, /^متوتر/);
      await button(page, quick.pause).waitFor();
      // The minute runs to its end without a film, so the exercise's time does not depend on the
      // video.
      await page.clock.fastForward(61_000);
      await see(page, quick.complete);
    });

    // From here on the film cannot be fetched again, so it has to play from the copy downloaded
    // earlier.
    await servers.stop();
    await page.reload();
    await press(page, /^متعب/);
    await filmAt(0);
    await step("delete", async () => {
      await openAnew();
      await press(page, quick.remove.label("متعب"));
      await see(page, quick.remove.title("متعب"));
    });
    await step("deleted", async () => {
      await press(page, quick.remove.confirm);
      // With the copy deleted and the servers stopped, the mood's button must say that it cannot
      // be loaded offline.
      await button(page, new RegExp(`متعب.*${quick.download.offline}`)).waitFor();
    });
  },
  { now },
);
