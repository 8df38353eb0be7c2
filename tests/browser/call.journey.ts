import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { PAGE_OPEN_TIMEOUT_MS } from "../../src/core/kit/pageOpenGuard";
import { wylaDiagnostics, wylaIssues } from "../../src/core/texts/app/wylaFailures";
import wylaSessions, { CALL_ROUTES } from "../servers/services/wylaSessions";
import wylaWallets from "../servers/services/wylaWallets";
import { act } from "../servers/wyla/phrases";
import { callMicrophone } from "./callMicrophone";
import { startWithConsent } from "./chatSteps";
import { journey } from "./journey";
import { setVisibility } from "./setVisibility";
import { skipFreezes } from "./skipFreezes";
import { storedRecord } from "./storedRecord";

// Sound takes real time, and a silent call closes within seconds. So somebody speaks while a journey looks.

const permissions = ["microphone"];
/**
 * Several screens can hold a button of the same name, and Playwright refuses to click an ambiguous
 * match, so the last one in the document is taken.
 */
const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).last();
const shown = (page: Page, text: string | RegExp) => page.getByText(text).last().waitFor();
const isListening = (page: Page) => shown(page, "تكلّم، أنا أسمعك");

/** Notes what the page plays. Its players are in no document. */
async function listenToSpeaker(page: Page) {
  // An init script runs ahead of the page's own scripts, but only in later loads, so this has to
  // be called before `goto`. Each load starts again with empty lists.
  await page.addInitScript(() => {
    const played = new Set<HTMLMediaElement>();
    const { play } = HTMLMediaElement.prototype;
    const heard: string[] = [];
    HTMLMediaElement.prototype.play = function () {
      played.add(this);
      // The address is noted at the moment of playing, so `hasPlayed` stays true after the sound
      // has ended. `isPlaying` reads the player's present address and state instead.
      heard.push(this.src);
      return play.call(this);
    };
    Object.assign(globalThis, {
      hasPlayed: (name: string) => heard.some((address) => address.includes(name)),
      isPlaying: (name: string) => [...played].some(({ src, paused }) => src.includes(name) && !paused),
    });
  });
  // The question is source text for the page, with the name pasted between double quotes, so a
  // name must not contain one.
  const until = (question: string) => page.waitForFunction(question, null, { polling: 100 });
  return {
    hasPlayed: (name: string) => until(`hasPlayed("${name}")`),
    plays: (name: string) => until(`isPlaying("${name}")`),
    // Passes at once if the sound was never started, so it means something only after `plays` with
    // the same name.
    doesNotPlay: (name: string) => until(`!isPlaying("${name}")`),
  };
}

async function openChat(page: Page) {
  await button(page, "فتح لوحة الجلسة").click();
  await page.getByRole("button", { name: /^تحدث مع وايلا/ }).click();
}

/**
 * Consent is asked for once. Later calls in a journey press the first button alone.
 */
async function callFirstTime(page: Page) {
  await button(page, "بدء محادثة صوتية").click();
  await button(page, "أوافق، لنتحدث").click();
}

/**
 * The comparison with 20 comes first, then the one with `loud`: a bar of 24 pixels gives `true ===
 * false` when silence is expected, and the wait goes on.
 */
function levelShows(page: Page, isLoud: boolean) {
  return page.waitForFunction(
    (loud) =>
      document.querySelector('[data-testid="voice-bars"] > :nth-child(3)')!.clientHeight > 20 === loud,
    isLoud,
  );
}

journey(
  "A student asks Wyla aloud for a habit, and the call closes when they fall silent",
  async ({ page, step, servers }) => {
    const calls = servers.service(wylaSessions);
    await skipFreezes(page, servers);
    const microphone = await callMicrophone(page);
    const speaker = await listenToSpeaker(page);
    calls.script({
      heard: "أضف عادة القراءة قبل النوم",
      reply: "حسنًا، سأضيفها إلى عاداتك الآن.",
      replyMs: Infinity,
      plans: [act("habit.create", { text: "القراءة قبل النوم" })],
    });
    calls.script({ heard: "شكرًا لك", reply: "عفوًا، هل تريد شيئًا آخر؟", replyMs: Infinity });
    // The service then sends the plan again.
    servers.failNext(CALL_ROUTES.feedback, { status: 503 });

    await page.goto("/");
    await openChat(page);
    // No microphone is open yet. The wish is kept, and the voice starts at a gain of 0.2 as soon
    // as the call opens one, so the call never begins in silence.
    await microphone.speak();
    await callFirstTime(page);
    await step("heard", async () => {
      await isListening(page);
      await levelShows(page, true);
      await shown(page, "أضف عادة القراءة قبل النوم");
    });

    // The student goes on talking: only the muting can tell him that it is his turn.
    await step("answered", async () => {
      await button(page, "كتم الميكروفون").click();
      // The voice itself still sounds here, so the low bar comes from the muting.
      await levelShows(page, false);
      await shown(page, "حسنًا، سأضيفها إلى عاداتك الآن.");
      await shown(page, "أتكلم");
    });
    await button(page, "تشغيل الميكروفون").click();
    await shown(page, "شكرًا لك");
    await step("done", async () => {
      // The first feedback was answered with 503, so the second request is the one to read. Its
      // `context` is JSON inside JSON and needs a parse of its own.
      const { receipt } = JSON.parse((await servers.waitFor(CALL_ROUTES.feedback, 2)).json.context);
      assert.match(JSON.stringify(receipt), /"done"/);
      await shown(page, /أضفتُ إلى عاداتك/);
    });

    // The words handed over with this plan are neither of the two that the call has heard. The app
    // answers with a receipt that refuses it, as the third feedback.
    calls.deliver(act("timer.start"), "ابدأ المؤقت");
    const refusal = await servers.waitFor(CALL_ROUTES.feedback, 3);
    assert.equal(JSON.parse(refusal.json.context).receipt.detail, "request_changed");

    // From here on the silence counts towards closing the call, so whatever needs an open call has
    // to come before this.
    await microphone.fallSilent();
    await shown(page, "عفوًا، هل تريد شيئًا آخر؟");
    await step("closed", async () => {
      await button(page, "اضغط لتقاطع وايلا").click();
      await servers.waitFor(CALL_ROUTES.interrupt);
      assert.equal((await servers.waitFor(CALL_ROUTES.end)).query.get("reason"), "silence");
      // The sound is short and may be over by now, so the question is whether it was played, not
      // whether it plays.
      await speaker.hasPlayed("wyla_pop_out_1");
      await microphone.isOff();
      await button(page, "بدء محادثة صوتية").waitFor();
    });
    // One entry proves two things: the plan that was sent twice was carried out once, and the
    // refused timer left no trace.
    const { entries } = JSON.parse((await storedRecord(page, "@ostrel/smart-wyla/commands/v2"))!);
    assert.deepEqual(
      entries.map((entry: { action: { kind: string } }) => entry.action.kind),
      ["habit.create"],
    );
  },
  { permissions },
);

journey(
  "The radio waits for a call, and hiding the tab ends one",
  async ({ page, step, servers }) => {
    const calls = servers.service(wylaSessions);
    await skipFreezes(page, servers);
    const microphone = await callMicrophone(page);
    const speaker = await listenToSpeaker(page);
    calls.takeOnlyLegacyContext();
    await page.goto("/");
    await page.getByRole("button", { name: "فتح أصوات التركيز" }).first().click();
    await page.getByRole("tab", { name: "القرآن" }).click();
    await button(page, "تشغيل إذاعة القرآن من القاهرة").click();
    // The radio has to be heard first, or its silence during the call would prove nothing.
    await speaker.plays("/radio/cairo");
    await page.keyboard.press("Escape");

    await openChat(page);
    await microphone.speak();
    await callFirstTime(page);
    await step("calling", () => isListening(page));
    assert.equal(servers.received(CALL_ROUTES.start).length, 2, "an older service is asked again, with less");
    await speaker.doesNotPlay("/radio/cairo");
    await button(page, "إنهاء").click();
    // Nobody presses play again: the end of the call brings the radio back.
    await speaker.plays("/radio/cairo");
    await microphone.isOff();

    await button(page, "بدء محادثة صوتية").click();
    await isListening(page);
    await setVisibility(page, "hidden");
    // The second end request, since the button has already ended the first call.
    await servers.waitFor(CALL_ROUTES.end, 2);
    await microphone.isOff();
    assert.deepEqual(calls.running(), []);
  },
  { permissions, dark: true, window: "small" },
);

// The options grant no microphone, so the first call meets the browser's refusal. The order
// matters: each failure is set up on what the one before has left.
journey(
  "Each way in which a call fails is told, and kept in the settings",
  async ({ page, step, servers }) => {
    const calls = servers.service(wylaSessions);
    const wallets = servers.service(wylaWallets);
    await skipFreezes(page, servers);
    const microphone = await callMicrophone(page);
    const call = () => button(page, "بدء محادثة صوتية").click();
    // A failure has to be told in the call, release the microphone and appear among the
    // diagnostics. The last text need only be attached, as something may cover it.
    async function isTold(issue: keyof typeof wylaIssues) {
      await step(issue, () => shown(page, wylaIssues[issue]));
      await microphone.isOff();
      await page.getByText(wylaDiagnostics.reasons[issue]).first().waitFor({ state: "attached" });
    }
    wallets.issue("points");
    await page.goto("/settings-section?section=wyla-companion");
    await page.getByRole("button", { name: /تحدث مع وايلا/ }).click();
    await microphone.speak();

    await callFirstTime(page);
    await isTold("permission");
    // Takes effect in the open page, so the next call needs no reload.
    await page.context().grantPermissions(permissions);

    await call();
    await isListening(page);
    calls.dropPeers();
    await isTold("interrupted");
    await servers.waitFor(CALL_ROUTES.end);

    servers.stop();
    await call();
    await isTold("connection");
    servers.resume();

    wallets.wallets[0]!.balance = 0;
    await call();
    await isTold("balance");

    // The second voice service is out of this browser's reach.
    Object.assign(wallets.wallets[0]!, { balance: 40 }).switches.voice = "elevenlabs";
    // After a reload the last reason can only come from what was stored.
    await page.reload();
    await step("settings", () => shown(page, wylaDiagnostics.reasons.balance));
    await page.getByRole("button", { name: /تحدث مع وايلا/ }).click();
    await call();
    await isTold("unknown");
    // Two of the calls reach an end request: the interrupted one and this one.
    await servers.waitFor(CALL_ROUTES.end, 2);
    assert.deepEqual(calls.running(), []);
  },
  { expectedErrors: /WebSocket connection to/ },
);

journey(
  "A student recites to Wyla in a call, and goes on with what he has not heard",
  async ({ page, step, servers }) => {
    const calls = servers.service(wylaSessions);
    await skipFreezes(page, servers);
    const microphone = await callMicrophone(page);
    // One utterance answers two cards. It goes along with both grades below, so their words agree
    // with what the call has heard.
    const answers = "الأول هو المشتري، والثاني أعرفه أيضًا";
    calls.script({ heard: answers, reply: "أحسنت فيهما.", replyMs: 1000 });
    await startWithConsent(page, "/cards");
    await page.getByText("مجموعة تجريبية").last().click();
    await button(page, "خيارات المجموعة").click();
    // A call needs the real clock, and the app lets no second page open right after the first.
    await page.waitForTimeout(PAGE_OPEN_TIMEOUT_MS);
    await page.getByText("سمّع لي مع وايلا").last().click();
    await button(page, "ابدأ التسميع").click();
    await step("reciting", () => shown(page, "البطاقة 1 من 3"));
    await microphone.speak();
    await button(page, "أجب في محادثة صوتية").click();
    await step("in the call", () => shown(page, answers));
    const context = JSON.parse((await servers.waitFor(CALL_ROUTES.start)).json.appContext);
    const { cards } = context.cards.recitation;
    assert.equal(cards.length, 3);
    for (const { id } of cards.slice(0, 2)) {
      // Counted before the plan goes out. Counted afterwards, a quick answer would already be
      // included and the wait would be for one too many.
      const before = servers.received(CALL_ROUTES.feedback).length;
      calls.deliver(act("cards.grade", { id, value: "good" }), answers);
      await servers.waitFor(CALL_ROUTES.feedback, before + 1);
    }
    await button(page, "إنهاء الحديث وإغلاقه").click();
    await servers.waitFor(CALL_ROUTES.end);
    await step("graded", () => shown(page, "تقييم وايلا"));
    // Two cards were graded in the call, so the next one is the third and not the second.
    await button(page, "البطاقة التالية").click();
    await step("the card he has not heard", () => shown(page, "البطاقة 3 من 3"));
  },
  { permissions, window: "small" },
);
