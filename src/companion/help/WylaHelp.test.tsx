/*
 * Checks the page help as a user meets it, with the provider and page host around each page. The
 * router, the chat and the ambient sound are mocked, and speech runs through a fake queue that
 * moves only when a test begins or ends a line. Preferences and mute live outside the tree, so
 * `open` resets them, the voices and the clock before it draws. The tests then press the figure,
 * advance the clock and read what was spoken, shown or stored.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { Image } from "expo-image";
import { type ReactElement, useLayoutEffect } from "react";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { companionClip } from "@/companion/voice/companionClips";
import { publishCompanionMuted } from "@/companion/voice/companionMuted";
import { useCompanionVoice } from "@/companion/voice/useCompanionVoice";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { DOUBLE_TAP_MS } from "@/core/kit/doubleTap";
import { appStrings } from "@/core/texts/appStrings";
import { ARABIC_VOICE, speechSynthesis } from "@/platform/speechSynthesis.fake";
import * as pageContent from "@/platform/view/pageContent";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import type { WylaPageRequest } from "./explainInChat";
import {
  currentWylaHelpPreferences,
  defaultWylaHelpPreferences,
  loadWylaHelpPreferences,
  updateWylaHelpPreferences,
} from "./helpPreferences";
import type { WylaHelpStore } from "./helpStore";
import { hasHeardWylaWelcome } from "./welcomeFlag";
import { WylaHelp } from "./WylaHelp";
import { useWylaHelpStore, WylaHelpProvider } from "./WylaHelpProvider";
import { WylaPageHost } from "./WylaPageHost";

jest.mock("expo-router", () => ({ useIsFocused: () => true }));
jest.mock("@/companion/store/SmartWylaProvider", () => ({ useSmartWyla: jest.fn() }));
jest.mock("@/sound/mixer/AmbientAudioProvider", () => ({ useAmbientAudio: () => mockDuck }));

/**
 * Jest lifts its mock calls above the constants and lets a factory refer to this one because its
 * name begins with `mock`. It is read only when the hook is called, by which time it is set.
 */
const mockDuck = jest.fn();
const openPage = jest.fn<void, [WylaPageRequest]>();
const texts = appStrings.wylaHelp;
const hidden = { includeHiddenElements: true };
const heard = () => currentWylaHelpPreferences()?.heard;
/**
 * Finds him by the label for explaining. Once a tap would open the chat he has another label, so
 * those tests look for `smartWyla.open` instead.
 */
const figure = () => screen.queryByLabelText(texts.help);
const hasDot = () => screen.queryByTestId("companion-invitation", hidden) !== null;
const hasBubble = () => screen.queryByTestId("companion-speech-bubble", hidden) !== null;

let help: WylaHelpStore;

/**
 * Takes the store out of the provider for tests that call it directly, and gives it a voice as an
 * app's host would. Layout effects do this as soon as the tree is committed.
 */
function Host() {
  const store = useWylaHelpStore()!;
  useLayoutEffect(() => void (help = store), [store]);
  const voice = useCompanionVoice(true);
  useLayoutEffect(() => store.setVoice(voice), [store, voice]);
  return <WylaPageHost store={store} />;
}

async function open(page: ReactElement, { hasChat = false, hasVoice = false } = {}) {
  const clock = stopClock("2026-03-02T09:00");
  const wyla = { enabled: hasChat, visible: false, openPage };
  // The hook is used both with a selector and without one, and the mock has to answer both.
  jest.mocked(useSmartWyla).mockImplementation((choose) => (choose ? choose(wyla as never) : wyla));
  speechSynthesis.reset();
  // With no voices in the list a line can't be spoken, which sends the tests down the written
  // path.
  speechSynthesis.setVoices(hasVoice ? [ARABIC_VOICE] : []);
  await publishCompanionMuted(false);
  await loadWylaHelpPreferences();
  await updateWylaHelpPreferences(() => defaultWylaHelpPreferences);
  const within = (inner: unknown) => (
    <WylaHelpProvider>
      {inner as ReactElement}
      <Host />
    </WylaHelpProvider>
  );
  renderScreen(page, { within });
  await clock.advance(0);
  return clock;
}

function showPicture() {
  for (const picture of screen.UNSAFE_getAllByType(Image)) fireEvent(picture, "load");
}

/**
 * A line can be queued in several parts, so this goes on until nothing is left. Each part has its
 * own `act`, so that React handles its end before the queue is looked at again.
 */
async function speakToTheEnd() {
  while (speechSynthesis.queue.length > 0)
    await act(async () => (speechSynthesis.begin(), speechSynthesis.end()));
}

test("every new page gets the dot, once his picture is there, and only the first two a hint", async () => {
  const topics = ["plan_daily_overview", "habits_setup_guide", "library_overview"];
  const clock = await open(<></>, { hasVoice: true });
  const hints = [];
  for (const topic of topics) {
    screen.rerender(<WylaHelp topic={topic} />);
    await clock.advance(0);
    // Only the first page has to wait for the picture; on later ones it is already loaded.
    if (hints.length === 0) {
      expect(hasDot()).toBe(false);
      showPicture();
    }
    await clock.advance(2500);
    hints.push([hasDot(), screen.queryByText(texts.firstHint) !== null]);
    // By now 8.7 seconds have passed on this page, and a hint seen at 2.5 must be gone.
    await clock.advance(6000);
    await clock.advance(200);
    expect(screen.queryByText(texts.firstHint)).toBeNull();
  }
  expect(hints).toEqual([
    [true, true],
    [true, true],
    [true, false],
  ]);
  // A shown hint is kept in the heard list under a `hint:` key. Two such keys use up the
  // allowance, so the third page gets the dot alone.
  expect(heard()?.filter((key) => key.startsWith("hint:"))).toEqual([
    `hint:${topics[0]}`,
    `hint:${topics[1]}`,
  ]);
  expect(speechSynthesis.spoken).toEqual([]);
});

test("a hint that finds no free place leaves its chance to the next page, and its own page is not new again", async () => {
  // One block from the corner, 750 by 1334, fills the test window and leaves the hint no room.
  const words = { x: 0, y: 0, width: 750, height: 1334 };
  const page = jest.spyOn(pageContent, "findPageContent").mockReturnValue([words]);
  const clock = await open(<WylaHelp topic="plan_daily_overview" />);
  showPicture();
  await clock.advance(2500);
  await clock.advance(500);
  expect([hasDot(), screen.queryByText(texts.firstHint)]).toEqual([true, null]);
  page.mockReturnValue([]);
  // The first page lost its hint but was still seen, so on coming back it has neither dot nor
  // hint. The other two pages get both, which shows that the failed attempt wasn't counted.
  for (const [topic, isNew] of [
    ["habits_setup_guide", true],
    ["plan_daily_overview", false],
    ["library_overview", true],
  ] as const) {
    screen.rerender(<WylaHelp topic={topic} />);
    await clock.advance(2500);
    await clock.advance(500);
    expect([hasDot(), screen.queryByText(texts.firstHint) !== null]).toEqual([isNew, isNew]);
  }
  // Without this the spy would still answer in the tests that follow.
  page.mockRestore();
});

test("his hint waits until a message has gone, and then has its full time", async () => {
  const page = (visible: boolean) => (
    <>
      <WylaHelp topic="plan_daily_overview" />
      <AppSnackbar onDismiss={() => {}} visible={visible}>
        حُذفت النية
      </AppSnackbar>
    </>
  );
  const clock = await open(page(true));
  await clock.advance(5000);
  expect(screen.queryByText(texts.firstHint)).toBeNull();
  screen.rerender(page(false));
  // Ten seconds after the page opened. In the first test a hint is gone after 8.7, so this one can
  // only still be there if its time began when the message left.
  await clock.advance(5000);
  expect(screen.getByText(texts.firstHint)).toBeOnTheScreen();
});

test("without a voice a tap shows the words and uses up the welcome; the next closes them, unless both are one double tap", async () => {
  const clock = await open(<WylaHelp topic="focus_empty_intention" welcome />);
  fireEvent.press(figure()!);
  await clock.advance(0);
  expect([hasBubble(), hasDot(), heard(), await hasHeardWylaWelcome()]).toEqual([
    true,
    false,
    ["focus_empty_intention"],
    true,
  ]);
  // Comes in the same instant as the first press, so it counts as the second half of a double tap
  // and must not close the bubble.
  fireEvent.press(figure()!);
  expect(hasBubble()).toBe(true);
  await clock.advance(DOUBLE_TAP_MS);
  fireEvent.press(figure()!);
  expect(hasBubble()).toBe(false);
});

test("a line counts as heard from its first word, ends with its page, and is shown if it fails", async () => {
  const clock = await open(<WylaHelp topic="plan_daily_overview" />, { hasVoice: true });
  fireEvent.press(figure()!);
  // The press has only queued the line. Nothing is marked until the voice begins.
  expect(heard()).toEqual([]);
  await act(async () => speechSynthesis.begin());
  expect([heard(), hasBubble()]).toEqual([["plan_daily_overview"], false]);
  // The new topic makes a new occasion, and the end of the old one empties the queue.
  screen.rerender(<WylaHelp topic="library_overview" />);
  expect(speechSynthesis.queue).toEqual([]);

  await clock.advance(DOUBLE_TAP_MS);
  fireEvent.press(figure()!);
  // The bubble is expected only after two failures in a row, with a moment between them for what
  // follows the first.
  for (const _ of ["first", "second"]) {
    act(() => speechSynthesis.end("failed"));
    await clock.advance(1);
  }
  expect(hasBubble()).toBe(true);
});

test("the newest claim owns the page, and a chat topic is none without the chat", async () => {
  const pages = (second: ReactElement | null) => (
    <>
      <WylaHelp topic="plan_daily_overview" />
      {second}
    </>
  );
  // A claim without a topic, marked as replaced, hides the help of the page beneath it.
  const clock = await open(pages(<WylaHelp replaced />));
  expect(figure()).toBeNull();
  screen.rerender(pages(<WylaHelp topic="cards_chat" />));
  await clock.advance(0);
  fireEvent.press(figure()!);
  // The chat is off, so the chat topic makes no claim and the tap explains the older page.
  expect(heard()).toEqual(["plan_daily_overview"]);
  await act(() => updateWylaHelpPreferences((now) => ({ ...now, showInPages: false })));
  expect([figure(), hasBubble()]).toEqual([null, false]);
});

test("several topics open a menu", async () => {
  await open(
    <WylaHelp topic="plan_daily_overview" topics={["plan_daily_overview", "plan_past_incomplete"]} />,
  );
  fireEvent.press(figure()!);
  fireEvent.press(await screen.findByText(texts.topics.plan_past_incomplete));
  await act(async () => {});
  // The choice closes the menu and, without a voice, shows its words. Neither the menu's question
  // nor the page's own topic is marked as heard.
  expect([screen.queryByText(texts.chooseTopic), hasBubble(), heard()]).toEqual([
    null,
    true,
    ["plan_past_incomplete"],
  ]);
});

test("on an explained page he says what fits the moment, and with the chat only once", async () => {
  const page = <WylaHelp topic="readiness_overview" word="paused" />;
  const clock = await open(page, { hasChat: true, hasVoice: true });
  openPage.mockClear();
  // The first tap explains, because the topic isn't heard yet. The second says the word for the
  // moment, and the third, below, opens the chat.
  for (const line of [texts.transcripts.readiness_overview, companionClip("paused").transcript]) {
    // `spoken` grows over the whole test, so only the parts added by this tap are joined and
    // compared.
    const begun = speechSynthesis.spoken.length;
    fireEvent.press(figure()!);
    await speakToTheEnd();
    expect(speechSynthesis.spoken.slice(begun).join(" ")).toBe(line);
    await clock.advance(DOUBLE_TAP_MS);
  }
  expect(openPage).not.toHaveBeenCalled();
  fireEvent.press(screen.getByLabelText(appStrings.smartWyla.open));
  expect(openPage).toHaveBeenCalledTimes(1);
});

test("with the chat, an explained page suggests a talk and hands its topics over", async () => {
  const clock = await open(<WylaHelp topic="plan_daily_overview" />, { hasChat: true, hasVoice: true });
  fireEvent.press(figure()!);
  await speakToTheEnd();
  await clock.advance(300);
  expect(screen.getByText(texts.talkHint)).toBeOnTheScreen();
  fireEvent.press(screen.getByLabelText(appStrings.smartWyla.open));
  const [request] = openPage.mock.lastCall!;
  expect(request).toMatchObject({
    page: "planning",
    overlay: false,
    topics: [{ key: "plan_daily_overview" }],
  });
  // A topic that isn't among those handed over gets no answer, even though it exists elsewhere.
  expect(request.explain("library_overview")).toBeNull();
  // The text comes back at once, while the speech still has to run to its end before the
  // invitation is checked in the heard list.
  act(() => expect(request.explain("plan_daily_overview")).toContain(texts.transcripts.general_talk_invite));
  await speakToTheEnd();
  expect([speechSynthesis.spoken.at(-1), heard()?.at(-1)]).toEqual([
    texts.transcripts.general_talk_invite,
    "general_talk_invite",
  ]);
});

test("what is asked for from elsewhere is explained on the page that knows it, and forgotten on another", async () => {
  await open(<WylaHelp topic="plan_daily_overview" />);
  await act(async () => help.requestExplanation("library_overview"));
  // The request is cleared although nothing was shown; left standing, it could go off later on a
  // page that knows the topic.
  expect([help.explanation.get(), hasBubble()]).toEqual([null, false]);
  await act(async () => help.requestExplanation("plan_daily_overview"));
  expect([help.explanation.get(), hasBubble(), heard()]).toEqual([null, true, ["plan_daily_overview"]]);
});
