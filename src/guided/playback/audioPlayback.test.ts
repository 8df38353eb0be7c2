/*
 * Drives the playback object against a fake device player, fake files and a fake key-value store,
 * with fake timers in place of real waiting. A test asks for an item through play, lets pending
 * work run with settle, and then plays the device's part by reporting phases and positions.
 * Results are read from three sides: the published playback view, the player's own status and
 * source, and the saved place in the records. The setup gives each test a new playback over reset
 * stores, so the first created player is the one in use.
 */
import { resolvePublicGuidedAsset } from "@/core/requests/premiumAsset";
import { changeFields } from "@/core/state/signal";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { catalogOf, lesson, meditation } from "@/guided/catalog/sampleCatalog";
import { createGuidedContent } from "@/guided/guidedContent";
import { audio } from "@/platform/audio.fake";
import { files } from "@/platform/files.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { acquireAudioCapture, releaseAudioCapture } from "@/sound/session/audioSession";
import {
  registerRecitationControls,
  requestRecitationPlayback,
  setRecitationPolicy,
} from "@/sound/session/recitationPolicy";
import { createAudioPlayback } from "./audioPlayback";
import { loadPlaybackState, updatePlaybackState } from "./playbackRecords";

jest.mock("@/core/requests/premiumAsset");

/**
 * With no audioUrl of its own, this item gets its address from the mocked resolver, which makes it
 * the one for tests of slow or expiring addresses.
 */
const restricted = lesson("far", "audio", { regionRestricted: true, audioUrl: null });
const ITEMS = [
  meditation("a"),
  meditation("b"),
  lesson("talk", "audio"),
  lesson("film", "video"),
  restricted,
];
const onMeditationEnd = jest.fn();
let views: ReturnType<typeof createGuidedContent>;
let playback: ReturnType<typeof createAudioPlayback>;

const player = () => audio.players[0]!;
const state = () => views.playback.get();
/**
 * Advancing by 0 ms still lets promise chains run on, so a call without an argument means "finish
 * what is pending".
 */
const settle = (ms = 0) => jest.advanceTimersByTimeAsync(ms);
const savedPlace = async (id: string) => (await loadPlaybackState(id))?.positionSeconds;
const present = (items: GuidedContentItem[]) => changeFields(views.catalog, { catalog: catalogOf(items) });

async function play(id: string) {
  await playback.playItem(id);
  await settle();
}

/**
 * Steps of one second stay under the 2.5 seconds that still count as listening, so listen(20) adds
 * 20 heard seconds.
 */
function listen(seconds: number) {
  for (let step = 0; step < seconds; step += 1)
    player().report({ position: player().status().position + 1, duration: 600 });
}

beforeEach(() => {
  jest.useFakeTimers();
  keyValueStore.reset();
  audio.reset();
  onMeditationEnd.mockClear();
  // The count starts again in each test, so "?2" at the end of a source proves that a second
  // address was fetched.
  let addresses = 0;
  jest.mocked(resolvePublicGuidedAsset).mockImplementation(async () => ({
    url: `https://media.test/far?${(addresses += 1)}`,
    expiresAt: Date.now() + 70_000,
  }));
  views = createGuidedContent(async () => undefined);
  present(ITEMS);
  playback = createAudioPlayback(views, { onStop() {}, onMeditationEnd });
});
afterEach(async () => {
  playback.dispose();
  // Disposing saves the place in the background, and that write has to end before the next test
  // resets the store.
  await settle();
});

describe("the saved place", () => {
  test.each([
    [120, 120],
    [598, 595],
  ])("%d resumes at %d, and a selection neither plays nor shows the mini player", async (saved, resumed) => {
    await updatePlaybackState("a", { positionSeconds: saved });
    await playback.selectItem("a");
    await settle();
    expect(player().status()).toMatchObject({ phase: "ready", position: resumed });
    expect(state()).toMatchObject({ hasMiniPlayer: false, isPlaybackLoading: false });
  });

  test.each<[string, () => unknown]>([
    ["a pause", () => playback.pausePlayback()],
    ["a stop", () => playback.stopPlayback()],
    ["a retry", () => playback.retryPlayback("a")],
    ["another item", () => playback.playItem("b")],
    ["a failure and its retry", () => (player().report({ phase: "failed" }), playback.retryPlayback("a"))],
  ])("survives %s during a slow load", async (_name, interrupt) => {
    await updatePlaybackState("a", { positionSeconds: 120 });
    audio.loadsLate = true;
    await play("a");
    // A seek that never ends holds the load at its last stage, where the player still stands at 0.
    // Saving that 0 on an interruption would erase the 120.
    player().seek = () => new Promise(() => {});
    player().report({ phase: "ready" });
    await interrupt();
    await settle();
    expect(await savedPlace("a")).toBe(120);
  });

  test("follows every ten seconds, and a retry goes on where the player failed", async () => {
    await play("a");
    // The save comes at second 10 and the next would be due at 20, so 14 heard seconds leave 10 in
    // the store.
    listen(14);
    expect(await savedPlace("a")).toBe(10);
    // The failure reports position 0, but a failed status is not taken over as the place. The
    // retry therefore goes on at 14, neither at 0 nor at the stored 10.
    player().report({ phase: "failed", position: 0 });
    expect(state()).toMatchObject({ error: "playback", isPlaying: false });
    await playback.retryPlayback("a");
    await settle();
    expect(player().status()).toMatchObject({ phase: "playing", position: 14 });
  });
});

describe("late answers", () => {
  test("of two items only the second sounds, also when the first one's address comes last", async () => {
    let answer!: () => void;
    jest
      .mocked(resolvePublicGuidedAsset)
      .mockReturnValueOnce(
        new Promise(
          (resolve) => (answer = () => resolve({ url: "https://media.test/late", expiresAt: null })),
        ),
      );
    // This load now hangs on its address. Playing the second item raises the selection number, so
    // the late address finds itself outdated and the call answers false without touching the
    // player.
    const first = playback.playItem("far");
    await settle();
    await play("b");
    answer();
    expect(await first).toBe(false);
    expect(player().source).toBe("https://media.test/b.mp3");
    expect(state()).toMatchObject({ isPlaying: true, currentItem: { id: "b" } });
  });

  test("a pause while the sound is being taken leaves silence", async () => {
    await playback.selectItem("a");
    await settle();
    // The item is ready, so this goes straight to taking the audio session and waits there. The
    // pause on the next line makes that request outdated before the player is told to play.
    const start = playback.playItem("a");
    playback.pausePlayback();
    expect(await start).toBe(false);
    expect(player().status().phase).toBe("ready");
  });

  test.each([
    [1, "playing"],
    [2, "ready"],
    [3, "playing"],
  ])("%d presses during a load leave it %s", async (presses, phase) => {
    audio.loadsLate = true;
    // The first press starts the load with play wanted, and each further press only flips the
    // wish: true, false, true. The third row thus ends up playing without a second load.
    for (let press = 0; press < presses; press += 1) await play("a");
    await settle(15_000);
    expect(state()).toMatchObject({ isPlaybackDelayed: true, isPlayPending: phase === "playing" });
    player().report({ phase: "ready" });
    await settle();
    expect(player().status().phase).toBe(phase);
    expect(state().isPlaybackDelayed).toBe(false);
  });
});

describe("the end", () => {
  test("counts what was heard once for each play-through, and saves the beginning", async () => {
    await play("a");
    // These 20 seconds and the 10 after the seek make the 30 reported at the end. The jump from 20
    // to 590 adds nothing.
    listen(20);
    await playback.seekTo(590);
    listen(10);
    player().finish();
    expect(state().isPlaybackComplete).toBe(true);

    // Going back from the end clears the completed state but does not begin a new pass. The 5
    // seconds that follow are not counted, and the second finish reports nothing.
    await playback.seekTo(595);
    expect(state().isPlaybackComplete).toBe(false);
    await play("a");
    listen(5);
    player().finish();
    expect(state().isPlaybackComplete).toBe(true);

    // Playing a completed item rewinds it and opens a new pass. It ends with 0 heard seconds,
    // which are raised to the least value of 1.
    await play("a");
    expect(player().status()).toMatchObject({ phase: "playing", position: 0 });
    player().finish();
    // A repeated report in the ended phase is no new phase, so neither it nor the stop may count
    // the end again.
    player().report({});
    playback.stopPlayback();
    expect(onMeditationEnd.mock.calls).toEqual([
      ["title of a", 30],
      ["title of a", 1],
    ]);
    expect(await savedPlace("a")).toBe(0);
  });

  test("of a lesson is no meditation, and a film is not played here", async () => {
    await play("talk");
    player().finish();
    expect(onMeditationEnd).not.toHaveBeenCalled();
    // The film is in the catalog, but its media type is not audio, so the load is turned down
    // before any source is looked for.
    expect(await playback.playItem("film")).toBe(false);
  });
});

describe("an address that runs out", () => {
  test("is renewed at a resume, with the place kept", async () => {
    await play("far");
    listen(7);
    // The item is playing, so this press pauses it and keeps second 7. After 30 more seconds the
    // address has 40 of its 70 seconds left, which is already few enough to fetch another at the
    // resume.
    await play("far");
    await settle(30_000);
    await play("far");
    expect(player().source).toBe("https://media.test/far?2");
    expect(player().status()).toMatchObject({ phase: "playing", position: 7 });
  });

  test("is renewed after a long stall, but not again within a minute", async () => {
    await play("far");
    player().report({ phase: "buffering" });
    // At 15 seconds the first address has 55 left and is replaced. At 35 seconds the second has 50
    // left and would qualify too, but the last renewal is only 20 seconds old, so the failure
    // stands.
    await settle(15_000);
    expect(player().source).toBe("https://media.test/far?2");
    await settle(20_000);
    player().report({ phase: "failed" });
    await settle();
    expect(player().source).toBe("https://media.test/far?2");
    expect(state().error).toBe("playback");
  });
});

describe("who has the sound", () => {
  test("the lock screen pauses and resumes", async () => {
    await play("a");
    expect(player().lockScreen).toMatchObject({ title: "title of a" });
    listen(3);
    // This acts on the device's player directly, as the lock screen does, and the playback must
    // take the change over.
    player().pause();
    expect(await savedPlace("a")).toBe(3);
    player().play();
    // The outside start was taken over as a wish to play, so this press is a pause.
    await play("a");
    expect(player().status().phase).toBe("paused");
  });

  test("a start stops the radio, and the radio's start takes the mini player away", async () => {
    const setRadio = (active: boolean) => setRecitationPolicy({ active, paused: false, allowedSoundIds: [] });
    // Stopping has to clear the active flag, because a player that starts running while the
    // recitation is active is paused again at once.
    const unregister = registerRecitationControls({ stop: () => setRadio(false), interrupt() {} });
    setRadio(true);
    await play("a");
    expect(state().isPlaying).toBe(true);

    requestRecitationPlayback();
    setRadio(true);
    expect(state()).toMatchObject({ isPlaying: false, hasMiniPlayer: false, currentItem: { id: "a" } });
    expect(player().lockScreen).toBeNull();
    unregister();
  });

  test("the microphone pauses it and keeps it silent", async () => {
    await play("a");
    await acquireAudioCapture();
    expect(state().isPlaying).toBe(false);
    // The request is accepted, but the player is not told to play while the microphone is in use.
    await play("a");
    expect(state().isPlaying).toBe(false);
    await releaseAudioCapture();
  });

  test("a device that refuses the sound is a failure", async () => {
    // Taking the audio session now rejects, which must end the request as a playback error and not
    // leave it pending.
    audio.failMode = new Error("refused");
    await play("a");
    expect(state()).toMatchObject({ error: "playback", isPlaying: false, isPlaybackLoading: false });
  });
});

// The last column tells whether the item plays on. All four cases are streamed, so there is no
// local file that could outlive a new revision.
test.each([
  ["renamed", [lesson("talk", "audio", { title: "new" })], true],
  ["revised", [lesson("talk", "audio", { revision: "r2" })], false],
  ["left only to those who hold it", [lesson("talk", "audio", { offlineOnly: true })], false],
  ["withdrawn", [], false],
])("an item that is %s", async (_name, items, playsOn) => {
  await play("talk");
  present(items);
  expect(state()).toMatchObject({ isPlaying: playsOn, hasMiniPlayer: playsOn });
});

test("a downloaded item that is revised plays on from its file until the new one has come", async () => {
  const downloadedUri = files.uri("documents", "guided-content", "talk-r1.mp3");
  await files.write(downloadedUri, "sound");
  await updatePlaybackState("talk", { downloadedUri, downloadedRevision: "r1" });
  await play("talk");
  expect([player().source, state().isDownloaded]).toEqual([downloadedUri, true]);
  // The playing file takes over the new revision number, so the selection that follows sees the
  // same item and revision and does not reload it.
  present([lesson("talk", "audio", { revision: "r2" })]);
  await playback.selectItem("talk");
  expect(state()).toMatchObject({ isPlaying: true, isDownloaded: false });

  playback.stopPlayback();
  // Only the old file exists at this point. It is played again, but not shown as downloaded,
  // because its revision is r1 and the catalog says r2.
  await play("talk");
  expect([player().source, state().isDownloaded]).toEqual([downloadedUri, false]);

  listen(20);
  const newUri = files.uri("documents", "guided-content", "talk-r2.mp3");
  await files.write(newUri, "newer sound");
  await updatePlaybackState("talk", { downloadedUri: newUri, downloadedRevision: "r2" });
  // Stands for the end of a download. The running file stays in place, and the swap waits for the
  // next start, which keeps second 20.
  changeFields(views.playback, { isDownloaded: true });
  expect(player()).toMatchObject({ source: downloadedUri });
  playback.pausePlayback();
  await play("talk");
  expect([player().source, player().status().position]).toEqual([newUri, 20]);
});

test("the position wakes nobody who follows the playback", async () => {
  await play("a");
  const listener = jest.fn();
  views.playback.subscribe(listener);
  // Each report publishes both views. The listener stays quiet because the fields written to the
  // playback view are equal to the old ones, the item object included.
  listen(30);
  expect(views.position.get().playbackPosition).toBe(30);
  expect(listener).not.toHaveBeenCalled();
});
