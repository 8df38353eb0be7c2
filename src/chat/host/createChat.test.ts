import { waitFor } from "@testing-library/react-native";
import { emptyDevice, loadedCards } from "@/cards/store/testStore";
import { createCardsFlow } from "@/chat/cards/cardsFlow";
import { readDraft, writeDraft } from "@/chat/composer/keptDraft";
import type { ChatEngine } from "@/chat/engine/chatEngine";
import { createChatSurface } from "@/chat/engine/chatSurface";
import { createChatEngine } from "@/chat/engine/createChatEngine";
import { requestCardsTool } from "@/chat/offers/cardsToolRequest";
import { wylaStarters } from "@/chat/offers/wylaStarters";
import { activeChoiceOf, offersOpening } from "@/chat/thread/offerRules";
import { imagesOf } from "@/chat/thread/sentImages";
import { createSmartWylaStore } from "@/companion/store/smartWylaStore";
import { publishAccountWalletScope } from "@/companion/wallet/accountWalletScope";
import { changeFields } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { clipboard } from "@/platform/clipboard.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { secrets } from "@/platform/secureStore.fake";
import { CARDS_ROUTE } from "@tests/servers/services/wylaCards";
import wylaCommands, { COMMAND_ROUTE, RECOVERY_ROUTE } from "@tests/servers/services/wylaCommands";
import wylaWallets from "@tests/servers/services/wylaWallets";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { LONG_LESSON } from "@tests/servers/wyla/longLesson";
import { createChatStores } from "./chatParts";
import { type Chat, createChat } from "./createChat";

jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
jest.mock("@/campaigns/push/getCampaignPushToken", () => ({ getCampaignPushToken: async () => null }));
// Longer than the 30 seconds of until, so that a single wait that fails reports its own check
// before the test's time runs out.
jest.setTimeout(60_000);
const servers = standInForEachTest();
const texts = appStrings.smartWyla;
const PICTURES = ["AAAA", "BBBB", "CCCC"].map((data) => `data:image/jpeg;base64,${data}`);

let chat: Chat;
let stops: (() => void)[];

const until = (check: () => unknown) => waitFor(() => expect(check()).toBeTruthy(), { timeout: 30_000 });
/**
 * Both must be at rest: the thread may have finished sending while the engine is still busy, or
 * the other way round.
 */
const settled = () => until(() => !chat.thread.state.get().isSending && !chat.engine.state.get().busy);
const lines = () => chat.thread.state.get().lines;
const said = () => lines().map(({ text }) => text);
const sent = () => servers.received(COMMAND_ROUTE).map(({ json }) => json);
const script = (...args: Parameters<ReturnType<typeof wylaCommands>["script"]>) =>
  servers.service(wylaCommands).script(...args);
/**
 * Refuses just the next command. The refused request is still recorded, so sent()[0] is the failed
 * attempt and sent()[1] the one after it.
 */
const refuseNext = () => servers.failNext(COMMAND_ROUTE, { status: 502, code: "request_failed" });

/**
 * Waits for rest, not for success: it also returns after a refusal or a missing consent, and the
 * test then looks at what was left behind.
 */
async function say(text: string, pictures: string[] = []) {
  chat.type(text);
  changeFields(chat.composer, { pictures });
  chat.send();
  await settled();
}

/**
 * Starts the parts in the order of their dependence and collects their stops. A second call
 * replaces both chat and stops, so a test that restarts must run the old stops first.
 */
async function openChat({ consented = true, atHome = async (_engine: ChatEngine) => {} } = {}) {
  const wallet = createSmartWylaStore(() => true);
  stops = [wallet.start()];
  await Promise.all([wallet.wyla.get().whenReady(), wallet.wyla.get().refreshWallet()]);
  if (consented) wallet.wyla.get().acceptTerms();
  const running = createChatEngine(wallet.wyla, createChatSurface());
  stops.push(running.start());
  // The engine already runs here but no chat exists yet, so a test can begin a recovery as if from
  // another screen.
  await atHome(running.engine);
  const getCards = await loadedCards();
  const stores = createChatStores(running.engine, wallet.wyla);
  const calls = { askTerms() {}, onPickerChange() {}, lastLine: stores.thread.lastLine };
  const flow = createCardsFlow({ getCards, getWyla: wallet.wyla.get, ...calls });
  chat = createChat({ ...stores, flow });
  stops.push(chat.start());
  // Without this a link in the composer would never be offered as cards, since videoLinkOf asks
  // for it first.
  changeFields(chat.sheet, { cardsEnabled: true });
  running.request("open");
  await settled();
}

// Each test begins with no secrets, an empty device and a wallet that pays by points. Tests about
// extra credit issue a budget wallet before they open the chat.
beforeEach(async () => {
  secrets.clear();
  await emptyDevice();
  servers.service(wylaWallets).issue("points");
  publishAccountWalletScope({ ready: true, owner: null });
});
afterEach(() => stops.forEach((stop) => stop()));

test("a message waits for the consent, and is then sent once", async () => {
  await openChat({ consented: false });
  await say("مرحبًا");
  expect([sent(), chat.composer.get().text]).toEqual([[], "مرحبًا"]);

  chat.acceptTerms(false);
  // The second agreement must not send the waiting message again: one request and two lines,
  // question and answer, are all that may follow.
  chat.acceptTerms(false);
  await until(() => lines().length === 2);
  await settled();
  expect(sent()).toMatchObject([{ text: "مرحبًا" }]);
  expect(chat.composer.get().text).toBe("");
});

test("a long message shows once with its pictures, and goes with its conversation", async () => {
  await openChat();
  const text = "سؤال طويل. ".repeat(300).trim();
  const counts = new Set<number>();
  // Counts the user's lines at every change of the thread. The set must hold just 1: a 0 would
  // mean that the message vanished for a moment, a 2 that it stood there twice.
  const stop = chat.thread.state.subscribe(() =>
    counts.add(lines().filter(({ role }) => role === "user").length),
  );
  await say(text, PICTURES);
  stop();
  expect([...counts]).toEqual([1]);
  expect(imagesOf(chat.thread.images.shown.get(), lines()[0]!.id)).toEqual(PICTURES);

  chat.newConversation();
  // A new conversation moves the two lines to the earlier ones; clearing the summary then drops
  // them together with their pictures.
  expect([lines().length, chat.thread.state.get().earlier.length]).toEqual([0, 2]);
  await chat.clearSummary(true);
  expect([chat.thread.state.get().earlier, chat.thread.images.shown.get()]).toEqual([[], []]);
});

test("pictures cost their price each, and are not sent when the balance falls short", async () => {
  await openChat();
  // Three pictures need 6 points and 5 are left, so nothing is sent. After one is removed, two
  // cost 4 and go out, with a ready question in place of the empty text.
  chat.wyla.get().applyUsage({ remaining: 5 });
  await say("", PICTURES);
  expect([sent(), chat.sheet.get().shortfall, chat.composer.get().pictures]).toEqual([[], 6, PICTURES]);

  chat.removePicture(1);
  chat.send();
  await settled();
  expect(sent()).toMatchObject([{ text: texts.imageQuestion, images: [PICTURES[0], PICTURES[2]] }]);
  expect(chat.sheet.get().shortfall).toBeNull();
});

test("a failed send gives back text, pictures and task, and its retry sends them", async () => {
  await openChat();
  chat.chooseStarter(wylaStarters("habits", { canEncourage: false, parkedCount: 0 })[0]!);
  refuseNext();
  await say("القراءة", [PICTURES[0]!]);
  expect(chat.composer.get()).toMatchObject({
    text: "القراءة",
    pictures: [PICTURES[0]],
    taskKey: "newHabit",
  });
  // The failed message leaves no trace in the thread, as it is back in the composer; otherwise the
  // retry would show it twice.
  expect(chat.thread.state.get()).toMatchObject({ lines: [], localRows: [] });

  chat.retry();
  await settled();
  expect(sent()[1]).toMatchObject({ text: "القراءة", image: PICTURES[0] });
  // The task's prompt travels in the context, not in the text, so this shows that the retry kept
  // the task as well.
  expect(sent()[1].context).toContain(texts.tools.prompts.newHabit);
  expect(chat.composer.get()).toMatchObject({ text: "", pictures: [], taskKey: null });
});

test("what was typed during a send that fails wins over what is given back", async () => {
  await openChat();
  chat.startTask("newHabit");
  refuseNext();
  chat.type("الأول");
  chat.send();
  // Typed while the first message is still on its way. When that fails, neither its text nor its
  // task may overwrite the newer words.
  chat.type("الثاني");
  await settled();
  expect(chat.composer.get()).toMatchObject({ text: "الثاني", taskKey: null });
});

test("an empty chat offers its ways to begin again after a failure, once nothing is typed", async () => {
  await openChat();
  refuseNext();
  await say("مرحبًا");
  // The refused text is back in the composer, so the chat does not yet count as untouched, though
  // its thread is empty.
  expect(offersOpening(chat)).toBe(false);
  chat.type("");
  expect(offersOpening(chat)).toBe(true);
});

test("a message whose answer is recovered leaves the composer, with its picture", async () => {
  await openChat();
  // The server accepts the message but its answer gets lost, so the text stays until recovery
  // proves that it arrived. Then the composer is emptied and the picture moves to the line.
  servers.service(wylaCommands).loseNextAnswer();
  await say("ما هذا", [PICTURES[0]!]);
  expect(chat.composer.get().text).toBe("ما هذا");

  await chat.engine.onRecover();
  expect(chat.composer.get()).toMatchObject({ text: "", pictures: [] });
  expect(imagesOf(chat.thread.images.shown.get(), lines()[0]!.id)).toEqual([PICTURES[0]]);
});

test("after a restart too, a recovered message does not wait in the composer to be sent again", async () => {
  await openChat();
  servers.service(wylaCommands).loseNextAnswer();
  await say("ما هذا");
  // The draft is written some time after the send. Stopping before it is stored would leave the
  // second chat nothing to restore, and the test would prove nothing.
  await until(() => keyValueStore.entries.has("@ostrel/smart-wyla/draft/v1"));
  stops.forEach((stop) => stop());
  await openChat();
  await until(() => chat.composer.get().text === "ما هذا" && chat.engine.state.get().recoverable);
  await chat.engine.onRecover();
  expect([lines().length, chat.composer.get().text]).toEqual([2, ""]);
});

// The columns are the draft found on the device, whether the recovery is slow, and what must
// remain. Only a draft equal to the recovered question is removed; other words stay, both in the
// composer and in storage.
test.each([
  ["its answer comes before the chat", "ما هذا", false, ""],
  ["the chat comes before its answer", "ما هذا", true, ""],
  ["another text was typed since", "وما ذاك", true, "وما ذاك"],
])("what is recovered from home leaves the composer: %s", async (_case, draft, isSlow, kept) => {
  await openChat();
  servers.service(wylaCommands).loseNextAnswer();
  await say("ما هذا");
  stops.forEach((stop) => stop());
  await writeDraft(draft);
  const before = chat;
  const answer = isSlow && servers.stallNext(RECOVERY_ROUTE);
  // Held as a promise and awaited only after the release below, because in the slow cases the
  // answer has to arrive while the chat is already there.
  const opening = openChat({
    async atHome({ state, onRecover }) {
      await until(() => state.get().recoverable);
      const recovery = onRecover();
      if (!isSlow) await recovery;
    },
  });
  if (answer) {
    // The variable still holds the old chat until openChat has built the new one, so the
    // comparison keeps the old composer from satisfying this check.
    await until(() => chat !== before && chat.composer.get().text === draft);
    answer();
  }
  await opening;
  await until(() => lines().length === 2);
  expect([chat.composer.get().text, await readDraft()]).toEqual([kept, kept]);
});

test("a summary becomes the card for revision, also when a restart has cut it off", async () => {
  await openChat();
  await say("اشرح القوة");
  script(texts.summaryPrompt, { message: "القوة كتلة في تسارع." });
  servers.service(wylaCommands).loseNextAnswer();
  chat.summarize();
  await settled();
  stops.forEach((stop) => stop());
  await openChat();
  const { state, onRecover } = chat.engine;
  await until(() => state.get().recoverable);
  // Empty before the recovery, so the card that follows comes from the recovered answer and not
  // from something kept on the device.
  expect(state.get().summary).toEqual([]);
  await onRecover();
  expect(state.get().summary.map(({ text }) => text)).toEqual(["القوة كتلة في تسارع."]);
});

// Covers both ways a message can start, typed or handed over as ready text, since sendWithExtra
// has to repeat whichever was refused.
test.each<[string, () => Promise<void>]>([
  ["message", () => say("مرحبًا")],
  ["ready text", async () => (chat.ask("مرحبًا"), settled())],
])("the agreement to extra credit counts for the %s that was just refused", async (_what, send) => {
  servers.service(wylaWallets).issue("budget");
  await openChat();
  chat.wyla.get().setAutoExtra(false);
  // The plan is spent and extra credit remains, but with autoExtra off it may not be drawn on
  // unasked. Hence the refusal for balance, and useExtra on the repeated request.
  Object.assign(servers.service(wylaWallets).wallets[0]!, { currentMicros: 0, extraMicros: 50_000 });
  await send();
  expect(chat.engine.state.get().issue).toBe("balance");

  chat.sendWithExtra();
  await settled();
  expect([sent()[1], lines().length]).toMatchObject([{ text: "مرحبًا", useExtra: true }, 2]);
});

test("a choice's reply is taken back when it fails, and a double tap sends it once", async () => {
  await openChat();
  script("اقترح علي", { message: "ابدأ بخمس وعشرين." });
  await say("كم أدرس");
  const answered = () => chat.engine.state.get().choices[0]!.answered;
  refuseNext();
  chat.choose(activeChoiceOf(chat)!, 2);
  await settled();
  expect(answered()).toBeUndefined();

  const card = activeChoiceOf(chat)!;
  chat.choose(card, 2);
  // Stands for the second tap, with the same reply sent as text for the same card. Three requests
  // in all: the first question, the refused choice, and one that succeeds.
  chat.ask("اقترح علي", { card, index: 2 });
  await settled();
  expect([sent().length, answered(), chat.engine.state.get().issue]).toEqual([3, 2, null]);
});

test("a quiz's answers and its result stay out of the thread", async () => {
  await openChat();
  await say("اختبرني");
  chat.engine.onQuizDone(lines()[1]!.id, 1, 2);
  // The transcript grows to four entries while the thread keeps showing two, so the quiz's result
  // is known to the engine without becoming a line.
  await until(() => chat.engine.state.get().transcript.length === 4);
  expect(said()).toEqual(["اختبرني", texts.control.quiz.intro]);
});

test("a streamed lesson never leaves the thread or stands twice, and is copied whole with its code", async () => {
  await openChat();
  script("اشرح", { stream: [LONG_LESSON.slice(0, 3000), LONG_LESSON.slice(3000)] });
  const copies: number[] = [];
  chat.thread.state.subscribe(() =>
    copies.push(lines().length - 1 + Number(chat.thread.state.get().written !== "")),
  );
  await say("اشرح");
  expect(copies.join("")).toMatch(/^0+1+$/);
  expect(chat.thread.state.get().revealId).toBeNull();

  await chat.copy(lines()[1]!);
  expect(clipboard.text).toContain("roots[i] = values[j]");
  expect(clipboard.text).toMatch(/وبهذا ينتهي درسنا\.$/);
});

test("a link alone becomes cards; among other words it is a message", async () => {
  await openChat();
  const link = "https://youtu.be/abcdefghijk";
  await say(`لخّص ${link}`);
  // Spaces around the link do not matter. This one opens the cards flow, so the server has
  // received only the message with other words in it.
  await say(` ${link} `);
  expect(sent()).toMatchObject([{ text: `لخّص ${link}` }]);
  expect(chat.flow.state.get()).toMatchObject({ active: true, task: { source: "youtube", text: link } });
});

test("cards from a picture keep the picture while another task waits for its result", async () => {
  await openChat();
  // The first task is kept waiting and set aside. The picture then cannot start a task of its own:
  // the flow shows the text task again, and the picture stays in the composer.
  const release = servers.stallNext(CARDS_ROUTE);
  chat.flow.make({ kind: "text", text: LONG_LESSON }, null);
  chat.flow.setAside();
  changeFields(chat.composer, { pictures: [PICTURES[0]!] });
  chat.cardsFromPicture();
  expect(chat.composer.get().pictures).toHaveLength(1);
  expect(chat.flow.state.get()).toMatchObject({ active: true, task: { source: "text" } });

  chat.newConversation();
  // Lets the held request finish and waits for its event, so that no work runs on into the next
  // test.
  release();
  await until(() => chat.flow.state.get().events.length === 1);
});

test("asked in words, the closed chat opens and makes cards of the named lines only", async () => {
  await openChat();
  script("اشرح", { answerText: LONG_LESSON });
  await say("اشرح");
  chat.engine.onClose();
  // An id that matches no line is turned down and must not open the chat either.
  expect(requestCardsTool("text", undefined, { dialogueIds: ["unknown"] })).toBe(false);
  expect(chat.engine.state.get().panel).toBeNull();

  expect(requestCardsTool("text", undefined, { dialogueIds: [lines()[1]!.id], count: 5 })).toBe(true);
  await until(() => chat.flow.state.get().events.length === 1);
  expect(chat.engine.state.get().panel).toBe("chat");
  // These words end the lesson, so finding them shows that the named line went to the cards
  // service down to its last sentence.
  expect(JSON.stringify(servers.received(CARDS_ROUTE)[0]!.json)).toContain("وبهذا ينتهي درسنا");
  await settled();
});
