import { PDFDocument } from "@cantoo/pdf-lib";
import { waitFor } from "@testing-library/react-native";
import type { Cards } from "@/cards/store/cards";
import { clock, DAY, emptyDevice, loadedCards } from "@/cards/store/testStore";
import { createCardsDrafter } from "@/companion/cards/cardsDrafter";
import { PENDING_GENERATION_KEY } from "@/companion/cards/pendingGeneration";
import { SWITCHED_OFF } from "@/companion/store/smartWyla";
import { registerUsageApproval } from "@/companion/usage/usageApproval";
import { publishAccountWalletScope } from "@/companion/wallet/accountWalletScope";
import { appStrings } from "@/core/texts/appStrings";
import { generate } from "@/core/texts/cards/generate";
import { clipboard } from "@/platform/clipboard.fake";
import { files } from "@/platform/files.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { pickers } from "@/platform/pickers.fake";
import { secrets } from "@/platform/secureStore.fake";
import wylaCards, { CARDS_ROUTE, JOB_ROUTE } from "@tests/servers/services/wylaCards";
import wylaWallets from "@tests/servers/services/wylaWallets";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { SILENT_VIDEO } from "@tests/servers/wyla/cardResults";
import { CARDS_EVENTS_KEY, readCardsEvents } from "./cardsEvents";
import { type CardsFlow, createCardsFlow } from "./cardsFlow";

// Jest lifts this call above the imports, so the factory has to load its module by itself.
jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
const servers = standInForEachTest();
const texts = appStrings.smartWyla;

const LESSON = "النواة تحفظ المادة الوراثية. الغشاء يحيط بالخلية كلها. الجدار يعطي النبات شكله.";
const lesson = { kind: "text", text: LESSON } as const;
const calls = { askTerms: jest.fn(), onPickerChange: jest.fn(), onSpent: jest.fn(), onRemember: jest.fn() };

/**
 * The flow reads this through a getter at every step, so a test may replace the object or change a
 * field while the flow lives.
 */
let wyla: typeof SWITCHED_OFF;
let cards: () => Cards;
let flow: CardsFlow;
const state = () => flow.state.get();
const sent = () => servers.received(CARDS_ROUTE).map(({ json }) => json);

/**
 * Called again within a test, it acts as a restart: what the flow holds in memory, such as the
 * lessons already paid for, is gone, while stored records remain.
 */
async function startApp() {
  cards = await loadedCards();
  flow = createCardsFlow({ ...calls, lastLine: () => "latest", getCards: cards, getWyla: () => wyla });
}

/**
 * A refused submit resolves as well, so the result is then an older event or undefined. If a task
 * is already there, prepare only shows it and ignores this lesson.
 */
async function makeBatch(options = {}) {
  flow.prepare(lesson, "line", options);
  await flow.submit();
  return state().events.at(-1)!;
}

beforeEach(async () => {
  jest.restoreAllMocks();
  jest.clearAllMocks();
  secrets.clear();
  await emptyDevice();
  servers.service(wylaWallets).issue("points");
  publishAccountWalletScope({ ready: true, owner: null });
  // A lesson costs 5 points in these tests, so 40 keeps the balance check out of the way. Nothing
  // here lowers the number after a payment.
  wyla = { ...SWITCHED_OFF, consented: true, pricing: "points", balance: 40 };
  await startApp();
});

test("a double tap pays once, and the same lesson is paid again only after a warning", async () => {
  flow.start("line", "text", LESSON);
  // The first call sets the running flag before it waits for anything, so the second returns at
  // once.
  await Promise.all([flow.submit(), flow.submit()]);
  expect(state()).toMatchObject({
    task: null,
    active: false,
    busy: null,
    events: [{ after: "latest", count: 3 }],
  });
  expect([sent().length, calls.onSpent.mock.calls.length]).toEqual([1, 1]);

  // The refusal itself marks the repeat as confirmed, which is why the plain submit after it goes
  // through.
  await makeBatch();
  expect([state().task?.error, sent().length]).toEqual([texts.tools.alreadyMade, 1]);
  await flow.submit();
  expect(state().events).toHaveLength(2);
});

test("nothing leaves without consent or with too few points, and a plan needs none", async () => {
  // Both obstacles are set together to show the order: consent is asked for first, and the balance
  // is looked at only once it is given.
  wyla = { ...wyla, consented: false, balance: 4 };
  await makeBatch();
  expect(calls.askTerms).toHaveBeenCalledTimes(1);
  wyla.consented = true;
  await flow.submit();
  expect([state().task?.error, sent()]).toEqual([texts.shortfall(5, 4), []]);
  // The balance is still 4 against a price of 5, but it only counts when the pricing is in points.
  wyla.pricing = "plan";
  await flow.submit();
  expect(state().events).toHaveLength(1);
});

test("a lost answer locks the task until it is fetched, whatever the wallet says by then", async () => {
  servers.breakNext(CARDS_ROUTE);
  await makeBatch();
  const { task } = state();
  expect(task?.error).toBe(texts.tools.uncertain);

  // None of these may touch a locked task. The setting aside does hide it, and the refused calls
  // that follow bring it back, hence the active state below.
  flow.edit("آخر");
  flow.discard();
  flow.setAside();
  expect([flow.make({ kind: "image", image: "data:" }, null), flow.turnTo("pdf", null)]).toEqual([
    false,
    false,
  ]);
  expect(state()).toMatchObject({ task, active: true });

  // The wallet could now pay for nothing, and the text limit is shorter than the lesson. A
  // recovery skips both checks and uses the material that was sent, without posting it again.
  wyla = { ...wyla, balance: 0, cardLimits: { text: 50, cards: 10 } };
  await flow.submit();
  expect([state().task, cards().drafts.length, sent().length]).toEqual([null, 3, 1]);
});

test("after a restart a lost answer can still be fetched the next day, and is no longer offered once it is there", async () => {
  servers.breakNext(CARDS_ROUTE);
  await makeBatch();
  const left = JSON.parse(keyValueStore.entries.get(PENDING_GENERATION_KEY)!);
  // Moves the stored request one day into the past.
  keyValueStore.entries.set(PENDING_GENERATION_KEY, JSON.stringify({ ...left, createdAt: Date.now() - DAY }));
  await startApp();
  // Two flows over the same storage play two open pages, and both offer the lost answer.
  const other = flow;
  await startApp();
  for (const restarted of [flow, other]) restarted.followLeft();
  await waitFor(() => expect(other.state.get().task?.recoveryId).toBe(left.requestId));
  expect(state()).toMatchObject({ active: true, task: { error: texts.tools.uncertain } });
  await flow.submit();
  expect([state().task, state().events, cards().drafts.length]).toMatchObject([null, [{ count: 3 }], 3]);
  // The other page drops its offer through its subscription, once the pending request is gone from
  // the record.
  expect([other.state.get().task, sent().length]).toEqual([null, 1]);
});

test("a lesson whose cards another page has fetched is paid again only after a warning", async () => {
  // The subscription has to exist before the answer is fetched elsewhere, since it is what ends
  // the task and remembers the lesson as paid.
  flow.followLeft();
  servers.breakNext(CARDS_ROUTE);
  await makeBatch();
  const { recoveryId } = state().task!;
  await createCardsDrafter(cards().wyla).draft(null, { recoveryId });
  expect([state().task, cards().drafts.length]).toEqual([null, 3]);
  await makeBatch();
  expect([state().task?.error, sent().length]).toEqual([texts.tools.alreadyMade, 1]);
});

test("a request that the service never finishes blocks new cards for a quarter of an hour at most", async () => {
  const finish = servers.service(wylaCards).takeLong();
  servers.breakNext(CARDS_ROUTE);
  await makeBatch();
  await flow.submit();
  expect(state().task?.recoveryId).toBeDefined();
  // Just over the limit: 901 seconds against the 900 of a quarter of an hour. The real time is
  // read before the spy takes over, and the clock then stands still.
  jest.spyOn(Date, "now").mockReturnValue(Date.now() + 901_000);
  await flow.submit();
  finish();
  expect(state().task).toMatchObject({ error: generate.issues.expired, recoveryId: undefined, text: LESSON });
});

test("an answer that another page has lost comes before new cards, and both are kept", async () => {
  const elsewhere = createCardsDrafter(cards().wyla);
  servers.breakNext(CARDS_ROUTE);
  // Two sentences give two cards here, and the three of the shared lesson give three, so the
  // counts below tell the batches apart.
  await elsewhere.draft({ kind: "text", text: "النبات يصنع غذاءه بنفسه في الأوراق. الجذر يمتص الماء." });
  // The service reports that it is busy with the other page's request. The flow fetches that
  // answer first, adds it as an event, and then sends its own lesson again.
  await makeBatch();
  expect([state().events.map(({ count }) => count), cards().drafts.length]).toEqual([[2, 3], 5]);
});

// Each row pairs a refusal with the task fields it must leave. An extra is offered only if it
// covers the price: 2 against 2 does, 1 against 2 does not. For the video, 8 minutes left and 4
// extra cover 12 of the 30 needed.
test.each([
  [{ status: 402, code: "balance" }, { error: generate.issues.balance }],
  [
    { status: 429, code: "daily_limit", body: { limit: "cards", extra: 2, price: 2 } },
    { error: generate.issues.dailyLimit, extraOffer: true },
  ],
  [{ status: 429, code: "daily_limit", body: { limit: "cards", extra: 1, price: 2 } }, { extraOffer: false }],
  [
    { status: 402, code: "balance", body: { minutesNeeded: 30, minutesLeft: 8, extra: 4 } },
    { error: appStrings.wylaAllowance.videoShort(12), videoShort: { minutesNeeded: 30, covered: 12 } },
  ],
])("the refusal %j stays on a task that can go on", async (failure, fields) => {
  servers.failNext(CARDS_ROUTE, failure);
  await makeBatch();
  expect(state().task).toMatchObject({ ...fields, recoveryId: undefined, text: LESSON });
  // The lesson raises no repeat warning, because it counts as made only after a finished answer.
  // The argument allows the extra for this one request.
  await flow.submit(true);
  expect([state().task, sent().map(({ useExtra }) => useExtra)]).toEqual([null, [undefined, true]]);
});

test("a large request that the user declines is not sent, and leaves its task without a complaint", async () => {
  servers.service(wylaWallets).issue("budget");
  const stop = registerUsageApproval(({ resolve }) => resolve(false));
  await makeBatch();
  // Takes the refusing handler away again, so that it does not answer for later tests.
  stop();
  expect([state().task, sent()]).toEqual([expect.objectContaining({ text: LESSON, error: undefined }), []]);
});

test("a video without text gives way to another, whose cards the companion is told of", async () => {
  // Only the link is taken from the sentence around it.
  flow.start(null, "youtube", `شاهد youtu.be/${SILENT_VIDEO} ثم أخبرني`);
  await flow.submit();
  expect(state().task).toMatchObject({ noText: true, text: `youtu.be/${SILENT_VIDEO}` });
  // The task is not locked after this refusal, so the new link replaces the old one and clears the
  // mark.
  flow.turnTo("youtube", null, "https://youtu.be/abcdefghijk");
  expect(state().task?.noText).toBeUndefined();
  await flow.submit();
  // One call in all: the first video brought no cards, so there was nothing to tell.
  expect(calls.onRemember.mock.calls).toEqual([[expect.stringContaining("- ماذا شرح المعلم في الدقيقة 2؟")]]);
});

test("typed text outlives a look at another source and a setting aside; an empty task does not", async () => {
  flow.start(null, "text", LESSON);
  // Turning away stores the typed lesson under its source, and choosing that source again below
  // brings it back.
  flow.choose("youtube");
  clipboard.text = " ";
  await flow.paste();
  expect(state().task).toMatchObject({ text: "", error: texts.tools.emptyClipboard });
  flow.choose("text");
  flow.setAside();
  expect(state()).toMatchObject({ active: false, task: { text: LESSON, error: undefined } });
  // Blank text counts as nothing typed, so this time setting aside ends the task instead of hiding
  // it.
  flow.edit(" ");
  flow.setAside();
  expect(state().task).toBeNull();
});

test("a bad file says so, and a long one is cut to the pages that the wallet allows", async () => {
  async function pickPdf(content: string | Uint8Array) {
    const uri = files.uri("cache", "picked");
    await files.write(uri, content);
    pickers.document = { uri, name: "كتاب.pdf", size: null, mimeType: null };
    await flow.pick("pdf");
  }
  flow.start(null, "pdf");
  // It has the header of a PDF but no readable body.
  await pickPdf("%PDF-1.7 nothing");
  expect(state().task?.error).toBe(generate.pdfErrors["read-failed"]);
  const book = await PDFDocument.create();
  for (let count = 0; count < 12; count += 1) book.addPage();
  await pickPdf(await book.save());
  // The book has 12 pages and this wallet allows 5, so the range ends at the smaller number.
  expect(state().task).toMatchObject({ from: "1", to: "5", error: undefined });
  // The picker is reported closed after the failed file too.
  expect(calls.onPickerChange.mock.calls.flat()).toEqual([true, false, true, false]);
});

test("a new batch takes the old one's place, and says that it is smaller than asked", async () => {
  const { requestId } = await makeBatch();
  // A replacement is not held up by the repeat warning, although the lesson is the same.
  await makeBatch({ count: 20, replacing: requestId });
  // A replacement keeps the place its task was given, whereas other batches made in an active flow
  // go after the latest line.
  expect(state().events).toMatchObject([{ undone: true }, { after: "line", note: "هذا كل ما في الدرس." }]);
  expect(cards().drafts).toHaveLength(3);
});

test("after a restart too, a new batch stands in the old one's place", async () => {
  const { requestId } = await makeBatch();
  servers.breakNext(CARDS_ROUTE);
  await makeBatch({ count: 5, replacing: requestId });
  await startApp();
  // The stored request still names the batch it replaces, and the flow takes the place from that
  // batch's event.
  flow.followLeft();
  await waitFor(() => expect(state().task?.recoveryId).toBeDefined());
  await flow.submit();
  expect(state().events).toMatchObject([{ undone: true }, { after: "latest" }]);
  expect(cards().drafts).toHaveLength(3);
});

test("a job that another page still waits for is not called lost", async () => {
  const finish = servers.service(wylaCards).takeLong();
  const elsewhere = createCardsDrafter(cards().wyla).draft(lesson);
  // Waits until the other page is asking for its job, so that the request is surely pending when
  // the flow looks.
  await servers.waitFor(JOB_ROUTE);
  // Collects every error shown on the way, since a complaint that appears and vanishes would
  // escape a check at the end.
  const told = new Set<string | undefined>();
  flow.state.subscribe(() => told.add(state().task?.error));
  flow.followLeft();
  finish();
  expect(await elsewhere).toMatchObject({ status: "done" });
  expect([...told]).not.toContain(texts.tools.uncertain);
});

test("cards that were approved elsewhere are never reported as undone or replaced", async () => {
  const event = await makeBatch();
  // Approves through the store, behind the flow's back, so its event still looks open.
  await cards().wyla.approve(cards().drafts.map(({ id }) => id));
  expect(await flow.save(event)).toEqual({ status: "gone" });
  await flow.undo(event);
  await makeBatch({ replacing: event.requestId });
  // The old event gets a note instead of the undone mark, and the new batch says that the earlier
  // cards were kept.
  expect(state().events.map(({ undone, note }) => [undone, note])).toEqual([
    [undefined, texts.control.stale],
    [undefined, texts.tools.replacementKept],
  ]);
});

test("two taps on save make the cards once, and an undo between them takes nothing", async () => {
  const event = await makeBatch();
  // The undo sets the running flag before it waits, so the second save returns null at once. The
  // first save is already under way, and the undo must not take its drafts.
  await Promise.all([flow.save(event), flow.undo(event), flow.save(event)]);
  expect(state().saved[event.id]).toMatchObject({ status: "saved", added: 3, deckId: cards().decks[0]!.id });
  expect([cards().cards.length, state().events]).toEqual([3, [{ ...event, saved: true }]]);
});

test("batches come back after a restart, apart from new ones, and can be undone days later", async () => {
  const first = await makeBatch();
  await readCardsEvents();
  clock.now += 3 * DAY;
  await startApp();
  // The same lesson needs no confirmation here, because the restart has emptied the list of paid
  // lessons. The new event is added only after the stored ones are back, which keeps the order.
  const second = await makeBatch();
  expect(second.id).not.toBe(first.id);
  await flow.undo(first);
  // The repeated undo must change nothing.
  await flow.undo(first);
  expect(await readCardsEvents()).toEqual([{ ...first, undone: true }, second]);
  expect(cards().drafts).toHaveLength(3);
});

test("a reset during a job leaves no batch in the thread and no record", async () => {
  await makeBatch();
  const release = servers.stallNext(CARDS_ROUTE);
  // The added word makes this a different lesson, so no repeat warning stops it. The call returns
  // before the request is sent, hence the wait for the second one.
  flow.make({ kind: "text", text: `${LESSON} وزيادة` }, null);
  await servers.waitFor(CARDS_ROUTE, 2);
  flow.reset();
  release();
  await waitFor(() => expect(state().busy).toBeNull(), { timeout: 20_000 });
  await readCardsEvents();
  // The late answer belongs to a task that is no longer current, so it is not added, and an empty
  // list leaves no key in storage.
  expect([state().events, keyValueStore.entries.has(CARDS_EVENTS_KEY)]).toEqual([[], false]);
});
