/*
 * Checks on a stopped clock how the words of a line are revealed, and how the speech hook moves
 * through its phases. The first three tests render one line and read the share last reported to
 * `onReveal`; the fourth drives the hook with a mocked `play`.
 */
import { act, renderHook } from "@testing-library/react-native";
import type { PlayLine } from "@/companion/voice/companionVoice";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { type ConversationLine, ConversationLines } from "./ConversationLines";
import { useOnboardingSpeech } from "./useOnboardingSpeech";

function showLine(first: ConversationLine["voice"]) {
  const clock = stopClock("2026-03-02T09:00");
  // Starts outside the range of a share, so a reveal that is never reported cannot pass for 0.
  let share = -1;
  // Four words follow the bracketed tag, and the expected shares go in quarters: the tag does not
  // count as a word.
  const line = (voice: ConversationLine["voice"]) => (
    <ConversationLines
      current={{ id: "a", text: "[دفء] كلمة كلمة كلمة كلمة", voice }}
      onReveal={(now) => (share = now)}
    />
  );
  const view = renderScreen(line(first));
  return {
    hear: (voice: ConversationLine["voice"]) => view.rerender(line(voice)),
    async shareAfter(ms: number) {
      await clock.advance(ms);
      return share;
    },
  };
}

test("without a voice the words come at the pace of reading", async () => {
  const { shareAfter } = showLine(null);
  expect([await shareAfter(149), await shareAfter(1), await shareAfter(300), await shareAfter(600)]).toEqual([
    0, 0.25, 0.5, 1,
  ]);
});

test("the words follow a voice, and all show for good when it stops", async () => {
  const { hear, shareAfter } = showLine({ duration: 10, startedAt: null });
  expect(await shareAfter(1000)).toBe(0);
  // Taken after the silent second, so the words count from the first sound.
  const voice = { duration: 10, startedAt: Date.now() };
  hear(voice);
  expect([await shareAfter(2299), await shareAfter(16)]).toEqual([0.25, 0.5]);
  hear(null);
  // The same voice is 2315 ms old here and would give 0.5 again; 1 shows that a finished line
  // stays whole.
  hear(voice);
  expect(await shareAfter(0)).toBe(1);
});

test("a voice that does not come is waited for only so long", async () => {
  const { hear, shareAfter } = showLine({ duration: 10, startedAt: null });
  expect([await shareAfter(2599), await shareAfter(1)]).toEqual([0, 0.25]);
  // Reading has begun by now. The late voice does not take over, since 900 ms into ten seconds
  // could not show the whole line.
  hear({ duration: 10, startedAt: Date.now() });
  expect(await shareAfter(900)).toBe(1);
});

test("a recording is spoken once for its moment, and a refused one is asked for again", async () => {
  const clock = stopClock("2026-03-02T09:00");
  const play = jest.fn<boolean, Parameters<PlayLine>>().mockReturnValueOnce(false).mockReturnValue(true);
  const recording = { source: 7, duration: 4, transcript: "أهلًا" };
  const { result, rerender } = renderHook(
    ({ id = "hello", muted = false, active = false }: { id?: string; muted?: boolean; active?: boolean }) =>
      useOnboardingSpeech({
        id,
        recording,
        shown: true,
        delayMs: 300,
        voice: { automaticReady: true, muted, active, play },
      }),
    { initialProps: {} },
  );
  await clock.advance(300);
  expect(result.current.phase).toBe("refused");
  // Muting and unmuting makes the recording due again, which restarts the timer after the refusal.
  rerender({ muted: true });
  rerender({ active: true });
  await clock.advance(300);
  expect(result.current.phase).toBe("loading");
  act(() => play.mock.lastCall![3]!());
  expect(result.current).toMatchObject({ phase: "audible", startedAt: Date.now() });
  // The other id is left before its 300 ms are over, so `play` is not called for it.
  rerender({ id: "next" });
  rerender({});
  await clock.advance(1000);
  expect([result.current.phase, play.mock.calls.length]).toEqual(["ended", 2]);
});
