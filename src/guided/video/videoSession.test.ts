/*
 * Runs the video session against a fake player, fake storage and a fake app state, with the clock
 * under the tests' control. `open` brings a session to the point where its film has loaded; each
 * test then disturbs it and looks at the player, the saved place and who holds the sound.
 */
import { resolvePublicGuidedAsset } from "@/core/requests/premiumAsset";
import { lesson } from "@/guided/catalog/sampleCatalog";
import { loadPlaybackState, updatePlaybackState } from "@/guided/playback/playbackRecords";
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { video } from "@/platform/video.fake";
import { acquireAudioCapture, releaseAudioCapture } from "@/sound/session/audioSession";
import { isLessonVideoHoldingAudio } from "@/sound/session/lessonVideoAudio";
import { requestRecitationPlayback } from "@/sound/session/recitationPolicy";
import { createVideoSession, type VideoSessionOptions } from "./videoSession";

jest.mock("@/core/requests/premiumAsset");

const film = lesson("film", "video", { durationSeconds: 300 });
/**
 * Advancing by nothing still lets waiting promises and timers that are already due run.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);
const savedPlace = async () => (await loadPlaybackState("film"))?.positionSeconds;
/**
 * The newest session's ending function. Tests that leave early call it themselves and `afterEach`
 * calls it again, so ending twice must do no harm.
 */
let end: () => void;

async function open(options: Partial<VideoSessionOptions> = {}, item = film) {
  const player = video.createPlayer();
  const stopGuidedAudio = jest.fn();
  const session = createVideoSession(player, item.id, {
    autoPlay: false,
    onRenew: () => false,
    stopGuidedAudio,
    ...options,
  });
  end = session.start();
  session.setFocused(true);
  // Not awaited, because with `loadsLate` the load stays open until the test finishes it.
  void session.load(item);
  await settle();
  return { player, session, stopGuidedAudio };
}

beforeEach(() => {
  jest.useFakeTimers();
  keyValueStore.reset();
  video.reset();
});
// The app state and the audio capture are shared between tests, so a test that moved them has to
// be undone here.
afterEach(async () => {
  end();
  moveApp("active");
  await releaseAudioCapture();
  await settle();
});

// The film lasts 300 s and must leave 2 s, so a stored 500 becomes 298. A resume position of 120
// wins over the stored one.
test.each([
  [{}, 298, false],
  [{ resumePosition: 120, autoPlay: true }, 120, true],
])("with 500 s stored, %j starts at %d", async (options, position, isPlaying) => {
  await updatePlaybackState("film", { positionSeconds: 500 });
  const { player } = await open(options);
  expect([player.position(), player.isPlaying()]).toEqual([position, isPlaying]);
});

// The 0 reported during loading isn't a real place and must not replace the stored 50. Finishing
// the load after the end must not start the player either.
test("leaving during a slow load keeps the saved place, and nothing plays afterwards", async () => {
  await updatePlaybackState("film", { positionSeconds: 50 });
  video.loadsLate = true;
  const { player } = await open({ autoPlay: true });
  player.advanceTo(0);
  end();
  player.finishLoading();
  await settle();
  expect([await savedPlace(), player.isPlaying()]).toEqual([50, false]);
});

// Three seconds is less than the five between regular saves, so a stored 3 can only come from the
// interruption itself.
test.each<[string, (opened: Awaited<ReturnType<typeof open>>) => unknown]>([
  ["another page", ({ session }) => session.setFocused(false)],
  ["the background", () => moveApp("background")],
  ["the microphone", () => acquireAudioCapture()],
  ["the radio", () => requestRecitationPlayback()],
  ["leaving", () => end()],
])("%s pauses it, saves its place and gives the sound back", async (_name, interrupt) => {
  const opened = await open();
  opened.player.play();
  expect(opened.stopGuidedAudio).toHaveBeenCalled();
  expect(isLessonVideoHoldingAudio()).toBe(true);
  opened.player.advanceTo(3);
  await interrupt(opened);
  expect([opened.player.isPlaying(), isLessonVideoHoldingAudio(), await savedPlace()]).toEqual([
    false,
    false,
    3,
  ]);
});

test("it plays on in Android's full screen, and never beside the microphone", async () => {
  const { player, session } = await open({ autoPlay: true });
  session.setFullScreen(true);
  moveApp("background");
  expect(player.isPlaying()).toBe(true);
  await acquireAudioCapture();
  player.play();
  expect(player.isPlaying()).toBe(false);
});

// The address lasts 70 s and 20 of them pass, so 50 s remain when the error comes. The session
// asks once, with the place it last heard of. Only a refusal makes the error a failure.
test.each([true, false])(
  "an error on an address that runs out asks for a new one (granted: %s)",
  async (isGranted) => {
    jest
      .mocked(resolvePublicGuidedAsset)
      .mockResolvedValue({ url: "https://media.test/f", expiresAt: Date.now() + 70_000 });
    const onRenew = jest.fn(() => isGranted);
    const { player, session } = await open({ autoPlay: true, onRenew }, { ...film, regionRestricted: true });
    await jest.advanceTimersByTimeAsync(20_000);
    player.advanceTo(20);
    player.fail();
    expect(onRenew.mock.calls).toEqual([[20]]);
    expect(session.state.get().hasFailed).toBe(!isGranted);
  },
);
