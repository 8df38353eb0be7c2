/*
 * Runs the pop sound against fake app state and audio, and looks at the players it leaves behind.
 * One group expects no player at all; the other expects two playing at once, both released
 * afterwards.
 */
import { moveApp } from "@/platform/appState.fake";
import { audio } from "@/platform/audio.fake";
import { followScreenReader } from "@/platform/view/screenReader";
import { requestRecitationPlayback, setRecitationPolicy } from "@/sound/session/recitationPolicy";
import { playThoughtBubblePop } from "./playThoughtBubblePop";

jest.mock("@/platform/view/screenReader");

const recite = (active: boolean) => setRecitationPolicy({ active, paused: false, allowedSoundIds: [] });
/**
 * Answers at once, within the call that starts following, and hands back an empty stop function.
 */
const setScreenReader = (isOn: boolean | "unreadable") =>
  jest.mocked(followScreenReader).mockImplementation((tell, onUnreadable) => {
    if (isOn === "unreadable") onUnreadable?.();
    else tell(isOn);
    return () => {};
  });

// App activity and recitation policy outlive a single test, so each one starts again in the
// foreground, with no recitation and no screen reader.
beforeEach(() => {
  jest.useFakeTimers();
  audio.reset();
  moveApp("active");
  recite(false);
  setScreenReader(false);
});

test.each([
  ["in the background", () => moveApp("background")],
  ["during a recitation", () => recite(true)],
  ["under a screen reader", () => setScreenReader(true)],
  ["when a screen reader cannot be ruled out", () => setScreenReader("unreadable")],
])("a pop is silent %s", async (_, arrange) => {
  arrange();
  await playThoughtBubblePop();
  expect(audio.players).toEqual([]);
});

test.each([
  ["they have ended", () => audio.players.forEach((player) => player.finish())],
  ["no end is reported", () => jest.advanceTimersByTime(2000)],
  ["a recitation begins", requestRecitationPlayback],
])("quick pops overlap, and are released when %s", async (_, end) => {
  // Both pops start before either ends, so a shared player would show up as a single entry.
  await Promise.all([playThoughtBubblePop(), playThoughtBubblePop()]);
  expect(audio.players.map((player) => player.status().phase)).toEqual(["playing", "playing"]);
  end();
  expect(audio.players.map((player) => player.released)).toEqual([true, true]);
});
