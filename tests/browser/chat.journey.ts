/*
 * Drives the chat with Wyla against test servers whose answers are scripted, stalled or made to
 * fail: a streamed lesson, quizzes and summaries, dictation and calls, and the messages shown when
 * something goes wrong. `chatSteps` adds to the common steps what a chat needs, and `sent` reads
 * from the server which texts really arrived. Scripts, wallets and failures have to be in place
 * before the press that meets them. The clock moves when a journey moves it, and steps build on
 * the conversation left by those before.
 */
import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { smartWyla as texts } from "../../src/core/texts/app/smartWyla";
import { wylaHelp } from "../../src/core/texts/app/wylaHelp";
import wylaCommands, { COMMAND_ROUTE } from "../servers/services/wylaCommands";
import { REPORT_ROUTE } from "../servers/services/wylaReports";
import { CALL_ROUTES } from "../servers/services/wylaSessions";
import wylaWallets from "../servers/services/wylaWallets";
import { inPieces, LONG_LESSON } from "../servers/wyla/longLesson";
import { callMicrophone } from "./callMicrophone";
import { startWithConsent } from "./chatSteps";
import { type Journey, journey } from "./journey";
import { storedRecord } from "./storedRecord";
import { studySteps } from "./studySteps";

const now = "2027-03-10T10:00:00+02:00";
const { quiz } = texts.control;
/**
 * Matches a label from end to end, so that a longer one containing the same words is not pressed.
 * The name enters the pattern unescaped and must hold no characters with a meaning of their own
 * there.
 */
const whole = (name: string) => new RegExp(`^${name}$`);

function chatSteps({ page, servers }: Pick<Journey, "page" | "servers">) {
  const steps = studySteps(page);
  const { press, fill, tap, shown } = steps;
  const sheet = page.getByTestId("chat-sheet");
  const field = sheet.getByRole("textbox");
  return {
    ...steps,
    sheet,
    field,
    // Lists the requests as they reached the server, in order. A message that failed and was tried
    // again therefore stands here twice.
    sent: () => servers.received(COMMAND_ROUTE).map(({ json }) => json.text),
    async say(words: string) {
      await fill(texts.input, words);
      await press(whole(texts.send));
    },
    async fromMenu(entry: string | RegExp) {
      await press(texts.moreActions);
      await tap(shown("menuitem", entry));
    },
    /** The question stands just under the header, or the thread is too short for that and shows its end. */
    async isOnTop(question: string) {
      await page.waitForFunction(
        (line) => {
          const view = document.querySelector('[data-testid="chat-thread"]')!;
          const top = line!.getBoundingClientRect().top - view.getBoundingClientRect().top;
          // The distance is measured from the top of the thread. At 110 the question is in place;
          // at 300 it passes only when the thread is scrolled to within 2 pixels of its end; at 60
          // it fails in either case, being too high to be seen under the header.
          return top > 90 && (top < 130 || view.scrollHeight - view.scrollTop - view.clientHeight < 2);
        },
        await sheet.getByText(question).elementHandle(),
      );
    },
    holds: (text: string) =>
      page.waitForFunction(
        (value) =>
          document.querySelector<HTMLTextAreaElement>('[data-testid="chat-sheet"] textarea')?.value === value,
        text,
      ),
  };
}

/** A recogniser that hears those words whenever it is started. */
function scriptDictation(page: Page, words: string) {
  // An init script runs before the page's own scripts at each load, so this has to be called
  // before the page is opened. The words travel as an argument because the function is sent to the
  // browser as text and cannot see variables from here.
  return page.addInitScript((transcript) => {
    class Recogniser extends EventTarget {
      private tell(type: string, fields = {}) {
        // The events follow in a microtask, after `start` has returned, as a browser's recogniser
        // would not answer during the call either. Their order is kept: first the start, then the
        // result.
        queueMicrotask(() => this.dispatchEvent(Object.assign(new Event(type), fields)));
      }
      start() {
        this.tell("start");
        // Imitates the nested form of the browser's results: a list of results, each a list of
        // alternatives that also carries `isFinal`.
        this.tell("result", {
          resultIndex: 0,
          results: [Object.assign([{ transcript }], { isFinal: true })],
        });
      }
      /**
       * Nothing ends the dictation by itself. It stays open until the page stops or aborts it,
       * which is why the journey below presses the button for ending it.
       */
      stop = () => this.tell("end");
      abort = () => this.tell("end");
    }
    Object.assign(globalThis, { SpeechRecognition: Recogniser });
  }, words);
}

journey(
  "A page is explained, and a long lesson grows without pulling its reader away",
  async ({ page, step, reload, servers }) => {
    const { press, see, seeButton, shown, say, sent, sheet, field, holds, isOnTop } = chatSteps({
      page,
      servers,
    });
    const goOn: (() => void)[] = [];
    // A promise runs its executor at once, so `goOn` already holds three functions when this line
    // is done. Calling `goOn[0]` lets the second piece of the lesson out, `goOn[1]` the third.
    const pauses = [0, 1, 2].map(() => new Promise<void>((resolve) => goOn.push(resolve)));
    async function* lesson() {
      for (const [index, piece] of inPieces(LONG_LESSON, Math.ceil(LONG_LESSON.length / 4)).entries()) {
        // For the first piece the index is -1, which gives undefined, and awaiting that holds
        // nothing up. The second piece waits for `pauses[0]`.
        await pauses[index - 1];
        yield piece;
      }
    }
    servers.service(wylaCommands).script("اشرح المعادلة", { stream: lesson() });
    const thread = page.getByTestId("chat-thread");
    // The function is turned into text and evaluated in the browser, so `place` may use nothing
    // but its own argument.
    const scrolls = (place: (view: Element) => boolean) =>
      page.waitForFunction(`(${place})(document.querySelector('[data-testid="chat-thread"]'))`);

    await page.goto("/planning");
    await step("explained", async () => {
      await press(wylaHelp.help, texts.open, wylaHelp.topics.plan_daily_overview);
      await sheet.getByText(/هذه خطة يومك/).waitFor();
    });
    // The question is held back until consent is given. Focus must land on the title of the
    // consent, and reading the details must not send anything.
    await step("consent", async () => {
      await say("اشرح المعادلة");
      await page.waitForFunction(
        (title) => document.activeElement?.textContent === title,
        texts.consentTitle,
      );
      await press(whole(texts.details));
      await see("قد يخطئ وايلا");
      assert.deepEqual(sent(), []);
    });
    // One piece has arrived and the stream is paused, so the place of the question is measured
    // while the answer is still growing.
    await step("the question stays on top", async () => {
      await press(whole(texts.accept));
      await see("الخطوة 3");
      await isOnTop("اشرح المعادلة");
    });
    // The thread is brought to its very top before the next piece is released. When step 6 has
    // appeared, the new text is there and an unchanged 0 proves that it did not move the reader.
    await step("the reader stays above", async () => {
      await thread.hover();
      await page.mouse.wheel(0, -2000);
      await scrolls((view) => view.scrollTop === 0);
      goOn[0]!();
      await see("الخطوة 6");
      await seeButton(texts.latest);
      assert.equal(await thread.evaluate((view) => view.scrollTop), 0);
    });
    await step("and follows from the button on", async () => {
      await press(texts.latest);
      // The first of these was already called; resolving a settled promise again does nothing, so
      // they can simply be run through together.
      goOn.forEach((resolve) => resolve());
      await seeButton(texts.quickReplies.more);
      await scrolls((view) => view.scrollHeight - view.scrollTop - view.clientHeight < 2);
    });
    await step("copied", async () => {
      await press(whole(texts.chat.reply.copyAction));
      await seeButton(texts.chat.reply.copied);
      const copied = await page.evaluate(() => navigator.clipboard.readText());
      // The formulas must reach the clipboard as readable plain text, and the closing sentence
      // shows that the copy goes to the end of the lesson.
      for (const part of ["roots[i] = values[j]", "x^(n+1)", "(√2)/2", "وبهذا ينتهي درسنا."])
        assert.ok(copied.includes(part), part);
    });
    await step("reported", async () => {
      await sheet.getByText("وبهذا ينتهي درسنا").click({ button: "right" });
      await press(whole(texts.chat.reply.report));
      await page.clock.fastForward(1000);
      await shown("radio", texts.reporting.reasons.inaccurate).click();
      await press(texts.reporting.submit);
      await servers.waitFor(REPORT_ROUTE);
    });

    await field.fill("وما المميِّز؟");
    // The draft is written by a timer, and the clock is run on until the record exists. Reloading
    // earlier would lose the words before they were kept.
    while (!(await storedRecord(page, "@ostrel/smart-wyla/draft/v1"))) await page.clock.runFor(700);
    await reload();
    await step("the draft is kept", async () => {
      await press(texts.open);
      await holds("وما المميِّز؟");
    });
    // The draft came back to the field without being sent: the server still knows of one message
    // only.
    assert.deepEqual(sent(), ["اشرح المعادلة"]);
  },
  { now, window: "desktop", permissions: ["clipboard-read", "clipboard-write"] },
);

journey(
  "A choice, a proposal and a quiz are answered, and the conversation is put aside",
  async ({ page, step, servers }) => {
    const { press, see, seeButton, shown, text, say, sent, sheet, fromMenu, isOnTop } = chatSteps({
      page,
      servers,
    });
    await startWithConsent(page, "/");
    // An entry left from an older talk, put into storage before the chat is opened. Nothing in the
    // new conversation matches its `after`, and it must still be shown above the new question.
    const old = { id: "cards:1", after: "long gone", requestId: "old", count: 5, title: "درس قديم" };
    await storedRecord(page, "@ostrel/smart-wyla/cards-events/v1", JSON.stringify({ events: [old] }));
    await step("from the sounds", async () => {
      await press("فتح أصوات التركيز");
      await shown("tab", "الأصوات").waitFor();
      await press(texts.open);
      await sheet.getByText(wylaHelp.topics.env_sounds_ambiance).waitFor();
    });
    await step("a choice, under the cards of an older talk", async () => {
      await say("كم أدرس");
      await seeButton(/لا أعرف/);
      // The question has to be in a status region as well, where a screen reader announces it.
      await page.getByRole("status").getByText("كم دقيقة تناسبك؟").waitFor();
      // The `s` flag lets the dot run across line breaks, so the match tests the order of the two
      // texts wherever they stand in the sheet.
      assert.match(await sheet.innerText(), /درس قديم.*كم أدرس/s);
    });
    await step("a proposal", async () => {
      await page.clock.fastForward(1000);
      // Holds the answer back until the returned function is called. Both clicks therefore fall
      // while the first is unanswered, and the list of sent texts must show a single request for a
      // proposal.
      const answer = servers.stallNext(COMMAND_ROUTE);
      await shown("button", /لا أعرف/).dblclick();
      answer();
      await seeButton(new RegExp(texts.addProposal));
      assert.deepEqual(sent(), ["كم أدرس", "اقترح علي"]);
      await isOnTop("اقترح علي");
    });
    await step("its receipt", async () => {
      await press(new RegExp(texts.addProposal));
      await see("أضفتُ إلى خطتك");
    });
    await step("undone", async () => {
      await say("اكتب بطاقة");
      await press(/^تراجع عن/);
      await see(texts.chat.receipt.undone);
      // A second is allowed to pass so that a late announcement would have appeared before its
      // absence is checked.
      await page.clock.runFor(1000);
      // The receipt has told of it.
      assert.equal(await page.getByRole("status").getByText(texts.control.undone).count(), 0);
    });
    await step("a quiz is failed", async () => {
      await say("اختبرني");
      await press(/الجول/, quiz.next, /يزيد/);
      await see(quiz.review);
      await isOnTop("لنرَ ما بقي");
      assert.equal(await sheet.getByText(/— النيوتن/).count(), 0);
    });
    // Two answers were given in the quiz, and the receipt speaks of two cards, one for each.
    await step("its mistakes are saved", async () => {
      await press(quiz.saveCards);
      await see(/أضفتُ بطاقتين/);
    });
    await step("a card for revision", async () => {
      // The second line is a question, so the summary can be saved as a card for revision as well
      // as be read.
      const summary = { message: "القوة كتلة في تسارع.\nما وحدة القوة؟" };
      servers.service(wylaCommands).script(texts.summaryPrompt, summary);
      await fromMenu(texts.summarize);
      await see(texts.saved);
      await fromMenu(texts.showSummary);
      await see(texts.summary);
      // The summary has not taken the place of the conversation, whose first question is still
      // there once.
      assert.equal(await text("كم أدرس").count(), 1);
      await press(quiz.saveCards);
      await see(texts.chat.cards.saved);
      await fromMenu(texts.showSummary);
    });
    await step("the wallet", async () => {
      await fromMenu(/استخدام/);
      await seeButton(texts.backToChat);
    });
    await step("a new conversation", async () => {
      // Escape leaves the wallet for the chat, not for the page below, since the next line needs
      // the chat's menu.
      await page.keyboard.press("Escape");
      await fromMenu(texts.saveSummary);
      await see(texts.saved);
      await fromMenu(texts.newConversation);
      await see(texts.greeting);
      assert.equal(await text("كم أدرس").count(), 0);
      await press(texts.previousTalk);
      await see("كم أدرس");
    });
    // The question about deleting has two answers. This one takes the summary and leaves the older
    // talk in view; the step after it saves a new summary, having none left, and takes both away.
    await step("the summary is deleted alone", async () => {
      await fromMenu(texts.showSummary);
      await press(texts.clearSummary, texts.clearQuestion.card);
      await text(texts.summary).waitFor({ state: "detached" });
      await see("كم أدرس");
    });
    await step("and with all that was said", async () => {
      await fromMenu(texts.saveSummary);
      await fromMenu(texts.showSummary);
      await press(texts.clearSummary, texts.clearQuestion.all);
      await text(texts.previousTalk).waitFor({ state: "detached" });
      assert.equal(await text("كم أدرس").count(), 0);
    });
    await press(texts.moreActions);
    // A trial checks that the entry could be clicked without clicking it.
    await shown("menuitem", texts.control.memory).click({ trial: true });
    await page.keyboard.press("Escape");
    // Escape closes one layer at a time: first the menu, with the sheet still open, then the
    // sheet. Waiting for the menu to be gone keeps the second press from falling on it.
    await shown("menuitem", texts.control.memory).waitFor({ state: "detached" });
    assert.ok(await sheet.isVisible());
    await page.keyboard.press("Escape");
    await sheet.waitFor({ state: "detached" });
  },
  { now, window: "small", dark: true },
);

journey(
  "In a round a thought is parked, words are dictated, and a call turns to writing",
  async ({ page, step, servers }) => {
    const { press, see, fill, sheet, field, holds } = chatSteps({ page, servers });
    const microphone = await callMicrophone(page);
    // Long enough to fill several lines of the field, and trimmed because the field is later
    // compared letter by letter.
    const heard = "أريد أن أفهم هذا الدرس ".repeat(8).trim();
    await scriptDictation(page, heard);
    await startWithConsent(page, "/");
    await page.getByLabel("نية التركيز").fill("قراءة الفصل الثالث");
    await page.getByRole("button", { name: "ابدأ التركيز" }).click();
    await press("ابدأ بلا تنبيه");
    // The tabs leave the screen when the round has begun, so the chat is not opened before that.
    await page.getByRole("tab").first().waitFor({ state: "detached" });

    await step("encouraged", async () => {
      await press(texts.open, texts.starters.encourage.title);
      // The second article is the reply that joins the one already in the thread.
      await sheet.getByRole("article").nth(1).waitFor();
    });
    await step("a thought", async () => {
      await press(texts.starters.park.title);
      await fill(texts.parkPlaceholder, "أتصل بأحمد");
    });
    // Saving the thought also closes the chat, so the reader is back in the round without another
    // press.
    await press(texts.parkSaveReturn);
    await sheet.waitFor({ state: "detached" });

    await step("dictated", async () => {
      await press(texts.open);
      await fill(texts.input, "سؤال:");
      await press(texts.dictate);
      // What was heard is added after the typed word with a space between, and does not replace
      // it.
      await holds(`سؤال: ${heard}`);
    });
    await press("إنهاء الإملاء");
    await field.fill("");
    await step("a call", async () => {
      // The clock stays as it is from here: a leap would end the call as silent.
      await microphone.speak();
      await press(texts.startVoice);
      await see(/أسمعك$|^أتكلم$/);
    });
    await step("turned to writing", async () => {
      await sheet.getByRole("button", { name: texts.writeInstead, exact: true }).click();
      // Turning to writing has to release the microphone and put the cursor in the field, ready
      // for typing.
      await microphone.isOff();
      await page.waitForFunction(() => document.activeElement?.tagName === "TEXTAREA");
    });

    await press(texts.chat.header.close);
    // The call is over by now, so the clock may leap again. Twenty-five minutes bring the round to
    // its break, where the parked thought is offered.
    await page.clock.fastForward(25 * 60_000);
    await step("the thought waits in the break", async () => {
      await press(texts.open, texts.starters.thoughts.title);
      await sheet.getByText("أتصل بأحمد").waitFor();
    });
    await page.keyboard.press("Escape");
    await field.waitFor();
  },
  { now, permissions: ["microphone"] },
);

journey(
  "Each thing that stands in a message's way is told in a line",
  async ({ page, step, servers }) => {
    const { press, see, say, sent, sheet, field, holds } = chatSteps({ page, servers });
    const wallets = servers.service(wylaWallets);
    wallets.issue("points");
    await startWithConsent(page, "/cards");
    await step("the service is away", async () => {
      servers.stop();
      await press(texts.open);
      await see(texts.issues.connection);
    });
    // Closing and opening again while the servers are still down must tell of it a second time.
    // They come back only afterwards, so the retry is what mends the connection.
    await press(texts.chat.header.close);
    await sheet.waitFor({ state: "detached" });
    await press(texts.open);
    await see(texts.issues.connection);
    servers.resume();
    await press(texts.retry);

    await step("a send fails", async () => {
      // The failure takes the first request and the script answers the second, which makes the
      // retry succeed without any change in between.
      servers.failNext(COMMAND_ROUTE, { status: 502, code: "request_failed" });
      servers.service(wylaCommands).script("مرحبًا", { message: "أهلًا بعودتك." });
      await say("مرحبًا");
      await see(texts.issues.request_failed);
      // The words return to the field when sending fails, so nothing has to be typed again.
      await holds("مرحبًا");
    });
    await step("and is tried again, with the last point", async () => {
      // Set between the failure and the retry: the message can just be paid for, and the balance
      // after it no longer covers another.
      wallets.wallets[0]!.balance = 1;
      await press(texts.retry);
      await see("أهلًا بعودتك");
      await see(/ولا يكفي لرسالة/);
    });
    await step("an empty balance", async () => {
      await say("وبعد؟");
      await see(/^ثمن هذا/);
      await holds("وبعد؟");
      // The greeting is here twice, once failed and once retried. The new question is missing
      // because it was stopped before it was sent, and it stays in the field.
      assert.deepEqual(sent(), ["مرحبًا", "مرحبًا"]);
    });
    // Unlike the journeys that dictate or call, this one is granted no permission for the
    // microphone.
    await step("a refused microphone", async () => {
      await press(texts.dictate);
      await see(/^نحتاج إلى إذن الميكروفون/);
    });
    await field.fill("");
  },
  { now, window: "small" },
);

journey(
  "A service without commands takes a written question inside a call",
  async ({ page, step, servers }) => {
    const { press, see, sheet, field } = chatSteps({ page, servers });
    const microphone = await callMicrophone(page);
    // The wallet carries these switches to the chat, which must then leave out its starters and
    // still allow a call.
    const switches = { protocol: "live-v1", controls: 0, manifest: 1 };
    servers.service(wylaWallets).issue("budget", { switches });
    await startWithConsent(page, "/cards");
    await step("no starters", async () => {
      await press(texts.open);
      await sheet.getByRole("switch", { name: texts.written }).click();
      assert.equal(await sheet.getByRole("button", { name: texts.starters.quizMe.title }).count(), 0);
    });
    await microphone.speak();
    await press(texts.startVoice);
    await see(/أسمعك$|^أتكلم$/);
    // During a call a written question goes to the call's own route, marked as written, and not to
    // the one for commands.
    await step("written into the call", async () => {
      await sheet.getByRole("button", { name: texts.writeInstead, exact: true }).click();
      await field.fill("ما القوة؟");
      await sheet.getByRole("button", { name: texts.send, exact: true }).click();
      const { json } = await servers.waitFor(CALL_ROUTES.message);
      assert.deepEqual([json.text, json.written], ["ما القوة؟", true]);
      await see("قرأتُ رسالتك");
    });
  },
  { now, window: "tablet", permissions: ["microphone"] },
);
