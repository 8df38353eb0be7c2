/*
 * Checks that a radio with one station paused and another pending counts as playing: two requests
 * to pause reach it as two pauses and no resume.
 */
import { createSignal } from "@/core/state/signal";
import { createQuranRadio, type QuranRadioContext } from "@/sound/radio/quranRadio";
import { createAmbientAudio } from "./ambientAudio";

const station = { id: "cairo", title: "", streamUrl: "", fallbackUrl: null, sortOrder: 1 };

test("a pause holds back a station that is about to take a paused one's place", () => {
  const pause = jest.fn();
  const resume = jest.fn();
  // The pendingId decides here; the phase "paused" alone would make the toggle resume.
  const radio = createSignal<QuranRadioContext>({
    ...createQuranRadio().context.get(),
    snapshot: { phase: "paused", station },
    pendingId: "mecca",
    pause,
    resume,
  });
  const audio = createAmbientAudio(radio);
  audio.changeListeningPause(true);
  expect(audio.context.get().toggleListeningPause()).toBe(true);
  expect([pause.mock.calls.length, resume.mock.calls.length]).toEqual([2, 0]);
});
