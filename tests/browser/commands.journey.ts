/*
 * Drives the chat in a browser with scripted replies and checks what the app does with them. A
 * journey queues a reply through `ask` or `send`, taps through what the app shows and waits for
 * the words of a receipt, while `look` makes one more request and reads the app's state from the
 * context sent along. A reply can be a function of that context, which is how later requests get
 * the ids of things made earlier. Steps within a journey share one page and build on each other,
 * so their order matters.
 */
import assert from "node:assert/strict";
import { COMMAND_ROUTE } from "../servers/services/wylaCommands";
import wylaWallets from "../servers/services/wylaWallets";
import { act, lookUp, type SeenContext } from "../servers/wyla/phrases";
import { chatSteps } from "./chatSteps";
import { openHome, startCycle } from "./cycleSteps";
import { endPhase, timerOnce } from "./endPhase";
import { journey } from "./journey";
import { setVisibility } from "./setVisibility";
import { storedRecord } from "./storedRecord";

/** A Monday. */
const now = "2026-03-02T08:00:00+02:00";
const JOURNAL = "@ostrel/smart-wyla/commands/v2";
/**
 * Polled before a reload, to know that the move and its undo have reached storage.
 */
const LINKS = "@ostrel/smart-wyla/links/v1";
/**
 * One wording is expected in several cases: an undo after a hand edit, an unknown id, a plan that
 * is too old, and an undo after a memory was forgotten.
 */
const STALE = "تغيّر شيء منذ طلبك";
const PHYSICS = "حل مسائل الفيزياء";
const WORDS = "حفظ عشر كلمات";

/**
 * Matches the whole text and gives the first hit. With no match it gives undefined, so a reply
 * that reads `.id` from it throws.
 */
const titled = (items: SeenContext[], text: string) => items.find((item) => item.text === text);
/**
 * Keeps the order, so a `deepEqual` on the result checks count and sequence as well as wording.
 */
const titles = (items: SeenContext[]) => items.map(({ text }) => text);

journey(
  "Requests act on habits, the plan, subjects, the timer and an exercise",
  async (world) => {
    const { page, step } = world;
    const { begin, ask, send, look, press, see, seeButton } = chatSteps(world);
    await begin();
    await step("two habits", async () => {
      const actions = ["القراءة", "المشي"].map((text) => ({ kind: "habit.create", args: { text } }));
      await ask("أضف عادتين", { actions }, "أضفتُ إلى عاداتك");
      await see("المشي");
    });

    // Runs against the context of the request it answers. It serves twice: the first deletion is
    // declined, and the second finds an id only if the habit is still there.
    const remove = ({ app }: SeenContext) => ({
      ...act("habit.delete", { id: titled(app.habits, "المشي").id }),
      message: "أسألك أولًا.",
    });
    await step("question", () => ask("احذف المشي", remove, "حذف عادة «المشي»"));
    await press("لا تغيّر شيئًا");
    await see("حسنًا، لم أغيّر شيئًا.");
    await step("deleted", async () => {
      // `send` and not `ask`, because the receipt comes only after the question has been
      // confirmed.
      await send("بل احذفها", remove);
      await press(/^نفّذ$/);
      await see("حذفتُ من عاداتك «المشي»");
    });

    await step("one day of a series", async () => {
      // Three daily repeats from 2 March fall on 2, 3 and 4 March.
      const series = { text: WORDS, date: "2026-03-02", recurrence: "daily", endsAfter: 3 };
      await ask("كلمات كل يوم", act("planning.create", series), "أضفتُ إلى خطتك");
      const rename = ({ app }: SeenContext) => {
        // The context lists each day of the series by itself, so index 1 is 3 March, the
        // "tomorrow" of the request. With the scope `occurrence` only that day may change, and the
        // check after the steps expects the new text between two old ones.
        const { id, occurrenceDate } = app.planning[1];
        return act("planning.update", { id, occurrenceDate, scope: "occurrence", text: "حفظ عشرين كلمة" });
      };
      await ask("غدًا عشرون", rename, "عدّلتُ في خطتك");
    });

    await step("subject", async () => {
      await ask("مادة جديدة", act("cards.subject", { key: "create", text: "كيميا" }), "«كيميا»");
      const rename = ({ cards }: SeenContext) =>
        act("cards.subject", { key: "rename", scope: cards.subjects[0].id, text: "الكيمياء" });
      await ask("صحّح اسمها", rename, "رتّبتُ موادك «الكيمياء»");
    });
    const { app, cards } = await look();
    // Shows that the confirmed deletion took the one habit and left the other.
    assert.deepEqual(titles(app.habits), ["القراءة"]);
    assert.deepEqual(titles(app.planning), [WORDS, "حفظ عشرين كلمة", WORDS]);
    assert.match(JSON.stringify(cards.subjects), /الكيمياء/);

    await step("session", async () => {
      await ask("نيتي الفيزياء", act("timer.intention", { text: PHYSICS }), "كتبتُ نيتك");
      await send(
        "ابدأ أربعين دقيقة",
        act("timer.configure", { minutes: 40, scope: "session", enabled: true }),
      );
      // The first start asks about alerts, and the chat gives way to that.
      await press("ابدأ بلا تنبيه");
      // Matches 30:00 to 39:59. A round of forty minutes gets there after its first second, while
      // one of 25 minutes never would.
      await see(/^3\d:\d\d$/);
    });
    await step("paused", async () => {
      // The chat closed when the round began, so it has to be opened again.
      await press(/^تحدث مع وايلا/);
      await ask("توقف قليلًا", act("timer.pause"), "أوقفتُ المؤقت مؤقتًا");
    });
    await step("undone", async () => {
      await press(/^تراجع عن: أوقفتُ/);
      await see("تراجعتُ عنه.");
      // The receipt alone would not prove the undo, so the status is read from what the app
      // reports.
      assert.equal((await look()).timer.status, "running");
    });
    await step("breathing", async () => {
      await send("توقف لأتنفس", act("timer.pause"));
      // Waits until the pause has gone through before the next request is sent.
      await seeButton(/^تراجع عن: أوقفتُ/);
      await send("تمرين تنفس", act("exercise.start", { key: "breathing", id: "quick-reset" }));
      await see(/شهيق/);
      await page.getByRole("textbox", { name: "اكتب لوايلا" }).waitFor({ state: "detached" });
    });
  },
  { now },
);

journey(
  "An undo, a note and a lost answer outlive a reload",
  async (world) => {
    const { page, step, reload, servers } = world;
    const { begin, openChat, ask, send, look, press, tap, see, shown, fill, service } = chatSteps(world);
    // Takes the date now and the context later, so the id and day are those the plan has when the
    // request arrives. Index 0 is enough because this plan holds a single entry.
    const moveTo =
      (date: string) =>
      ({ app }: SeenContext) => {
        const { id, occurrenceDate } = app.planning[0];
        return act("planning.move", { id, occurrenceDate, date });
      };
    await begin();
    await ask("أضف المسائل", act("planning.create", { text: PHYSICS, date: "2026-03-02" }), "أضفتُ إلى خطتك");
    await ask("أجّلها", moveTo("2026-03-03"), "نقلتُ في خطتك");
    // While nothing is stored yet, `?.` gives undefined and the loop reads again, so a missing
    // record and one without the move are both waited out.
    await step("undone after a reload", async () => {
      // The card shows before it is stored.
      while (!(await storedRecord(page, LINKS))?.includes("planning.move"));
      await reload();
      await openChat();
      await press(/^تراجع عن: نقلتُ/);
      await see("تراجعتُ عنه.");
      assert.equal((await look()).app.planning[0].occurrenceDate, "2026-03-02");
    });

    await step("edited by hand", async () => {
      // The receipt names the weekday: 4 March is two days after the Monday on which the journey
      // starts.
      await ask("أجّلها يومين", moveTo("2026-03-04"), "الأربعاء");
      await tap(shown("link", "عرض في التخطيط"));
      await shown("button", `تفاصيل «${PHYSICS}»`).waitFor();
      await page.clock.fastForward(2000);
      // Taps near the row's left edge, 4 pixels in and 30 down, where Playwright would otherwise
      // pick the middle.
      await shown("button", `تفاصيل «${PHYSICS}»`).click({ position: { x: 4, y: 30 } });
      await fill(/^نيتك$/, "حل خمس مسائل");
      await press(/^احفظ$/);
      // The editor must be gone before the tab is changed, or the next tap could come before the
      // edit is finished.
      await page.getByRole("textbox", { name: "نيتك", exact: true }).waitFor({ state: "detached" });
      await tap(shown("tab", /^المؤقت/));
      await openChat();
      // The entry was edited by hand after the move, so the undo has to refuse. The check further
      // down finds both the new text and the moved date in place.
      await press(/^تراجع عن: نقلتُ/);
      await see(STALE);
    });

    await step("week", async () => {
      // One request with two replies: the first asks the app for its numbers, the second words its
      // message by whether they came. A failed look-up therefore shows a different sentence and
      // the wait below does not end.
      await send("كيف كان أسبوعي؟", lookUp("stats", "week"), ({ lookupResults }) => ({
        message: lookupResults[0].result.unavailable ? "لم أصل إلى أرقامك." : "قرأتُ أرقام أسبوعك.",
      }));
      await see("قرأتُ أرقام أسبوعك.");
    });
    await step("memory", async () => {
      await ask("تذكر وقتي", act("memory.set", { key: "time", text: "تدرس بعد الفجر" }), "سأتذكر");
      await press("خيارات المحادثة");
      await tap(shown("menuitem", "ما يتذكره وايلا"));
      await shown("button", "انسَ هذا").waitFor();
    });
    await press("انسَ هذا");
    await see("لا شيء بعد.");
    // Taking back the forgetting is refused as well, and `memory` is still empty when it is read
    // below.
    await press(/^تراجع$/);
    await page.clock.runFor(1000);
    // A screen reader hears of it too.
    await page.locator("[role=status]", { hasText: STALE }).waitFor({ state: "attached" });
    await press(/^إغلاق$/);
    const { memory, app } = await look();
    assert.deepEqual(memory, {});
    assert.deepEqual([app.planning[0].text, app.planning[0].occurrenceDate], ["حل خمس مسائل", "2026-03-04"]);

    // `charges` is the wallet's own growing list, so its length is noted now. Losing the answer,
    // recovering it, rewording it and accepting it may add one charge in total.
    const { charges } = servers.service(wylaWallets).wallets[0]!;
    const paid = charges.length;
    await step("lost", async () => {
      service.loseNextAnswer();
      await ask("أضف القراءة", act("habit.create", { text: "القراءة" }), "لم تصل نتيجة مؤكدة");
    });
    await step("recovered", async () => {
      await reload();
      // The first try finds the result still being checked, the second brings the plan. What
      // returns is a proposal and not a receipt: nothing is added until it is accepted.
      await press("استعادة الطلب");
      await see("نتحقق من النتيجة");
      await press("استعادة الطلب");
      await see("إضافة عادة «القراءة»");
    });
    await step("reworded, and accepted after another reload", async () => {
      await reload();
      await press("عدّل أولًا");
      await fill("إضافة عادة", "القراءة قبل النوم");
      // Going back with an unsaved draft and then choosing to carry on must keep the typed words,
      // since they are saved right after.
      await press(/^رجوع$/, "تابع التعديل");
      await press("احفظ التعديل");
      await see("إضافة عادة «القراءة قبل النوم»");
      await reload();
      await press(/^نفّذ$/);
      await see(/أضفتُ إلى عاداتك.*القراءة قبل النوم/);
      assert.equal(charges.length, paid + 1);
    });
  },
  { now, window: "small", dark: true, expectedErrors: /504/ },
);

journey(
  "An answer grows and a choice runs, but no plan that should not",
  async (world) => {
    const { page, step, servers } = world;
    const { begin, openChat, ask, send, look, press, see, seeButton, closeChat } = chatSteps(world);
    const habit = (text: string) => act("habit.create", { text });
    await begin();
    await step("growing", async () => {
      // The promise runs its callback at once, so `goOn` is set before anything can call it.
      let goOn!: () => void;
      const isRead = new Promise<void>((resolve) => (goOn = resolve));
      // Holds back the second part until `goOn` is called, which happens only once the first part
      // is on the page. Without the pause both could arrive together and prove nothing about
      // growing.
      async function* stream() {
        yield "هذا أول الجواب. ";
        await isRead;
        yield "وهذا آخره.";
      }
      await ask("اشرح لي", { stream: stream() }, "هذا أول الجواب");
      goOn();
      await see("وهذا آخره.");
    });
    await step("choice", async () => {
      const options = [
        { label: "أخفِها", action: { kind: "cards.enable", args: { enabled: false } } },
        { label: "لاحقًا", reply: "لاحقًا" },
      ];
      await send("لا أريد بطاقات", { intent: "clarify", choices: { question: "أخفي صفحتها؟", options } });
      // The tapped option carries an action, which runs without a further question. Its undo
      // brings the cards back, so `tabEnabled` is true in the check after the refusals.
      await press(/أخفِها/, /^تراجع عن: غيّرتُ ظهور/);
      await see("تراجعتُ عنه.");
    });

    await step("refusals", async () => {
      await ask("عدّل عادة", act("habit.update", { id: "h-invented", text: "مختلَقة" }), STALE);
      // The evidence quotes words that the request does not contain, so only the message may
      // appear.
      await ask("سؤال فقط", { ...habit("لم تُطلب"), evidence: "أضف عادة", message: "أضيفها؟" }, "أضيفها؟");
      // 900,000 ms is 15 minutes, so at 08:00 this plan claims to be from 07:45.
      const old = { ...habit("قديمة"), createdAt: Date.parse(now) - 900_000 };
      // No « may come before the words, so this refusal does not name the habit first, unlike the
      // one for the hidden page below.
      await ask("خطة قديمة", old, new RegExp(`^[^«]*${STALE}`));
      await send("خطة معيبة", act("habit.create", { text: "معيبة", volume: 3 }));
      await press("استعادة الطلب", "اترك الطلب");

      // Counted before sending, so that the wait below is for this request and not an earlier one.
      // The page is hidden after the request has arrived and before its answer is let go, so the
      // plan reaches a page nobody is looking at.
      const sent = servers.received(COMMAND_ROUTE).length;
      const answer = servers.stallNext(COMMAND_ROUTE);
      await send("أضف وأنا غائب", habit("في الغياب"));
      await servers.waitFor(COMMAND_ROUTE, sent + 1);
      await setVisibility(page, "hidden");
      answer();
      await see(/«في الغياب».*تغيّر شيء/);
      await setVisibility(page, "visible");
      const { app, cards } = await look();
      // One check for all the refusals: a habit from any of them would show up here.
      assert.deepEqual([app.habits, cards.tabEnabled], [[], true]);
    });

    await step("led to the prayer's page", async () => {
      await send("نبّهني للصلاة", act("prayer.configure", { key: "enabled", enabled: true }));
      await page.getByRole("textbox", { name: "اكتب لوايلا" }).waitFor({ state: "detached" });
      await see("ذكّرني بالصلاة");
    });

    await step("damaged journal", async () => {
      // The closing brace is missing, so this is not valid JSON. It is written before the page
      // loads so that the app starts with it.
      await storedRecord(page, JOURNAL, '{"version":2,"entries":[{}]');
      await page.goto("/");
      await openChat();
      await ask("أضف عادة", habit("بعد العطب"), "تعذّر فتح ذاكرة وايلا");
      await closeChat();
      await seeButton("ابدأ التركيز");
      // The damaged text must still be there unchanged, not replaced by a fresh journal.
      assert.equal(await storedRecord(page, JOURNAL), '{"version":2,"entries":[{}]');
    });
  },
  { now, window: "desktop" },
);

// The round ends once with the page in view and once while it is hidden for an hour. Both ways the
// summary has to come before a new round.
for (const isAway of [false, true])
  journey(
    `A summary that waits under the chat comes before the next round${isAway ? ", also from another tab" : ""}`,
    async (world) => {
      const { page, step } = world;
      const { openChat, send, see, press } = chatSteps(world);
      await openHome(page, 1);
      await startCycle(page);
      await openChat();
      if (isAway) {
        // Hidden before the clock jumps, so the round runs out while nobody is there.
        await setVisibility(page, "hidden");
        await page.clock.fastForward("01:00:00");
        await setVisibility(page, "visible");
        await timerOnce(page, ({ status }) => status === "idle");
      } else await endPhase(page, "focus");
      await step("summary", async () => {
        await send("ابدأ جلسة أخرى", act("timer.start"));
        await see(/جاهز. انظر حصيلة جلستك/);
        if (isAway) await press("ليس الآن", "حصيلة تركيزك");
        await see("حصيلة تركيزك");
      });
      await press(/^متابعة$/);
      await openChat();
      // The same action that was held back before starts the timer now that the summary has been
      // closed.
      await send("ابدأ الآن", act("timer.start"));
      await timerOnce(page, ({ status }) => status === "running");
    },
    { now },
  );
