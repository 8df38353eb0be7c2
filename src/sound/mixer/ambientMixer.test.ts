/*
 * Runs the whole ambient audio, from the user's actions down to the players, on fakes of the
 * device, the file system, the key-value store and the server. A test opens the app, acts through
 * the mixer or the context, lets fake time pass and then reads the fake players, the mixer's state
 * or what was stored. The fakes and the recitation, alarm and app states are shared by the tests,
 * so the hooks put them back around each one. A restart within a test empties only the audio
 * device; files and stored values outlive it.
 */
import { sha256Hex } from "@/core/hash";
import { createSignal } from "@/core/state/signal";
import { moveApp } from "@/platform/appState.fake";
import { audio as device, type FakeAudioPlayer } from "@/platform/audio.fake";
import { files } from "@/platform/files.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { getActiveIds } from "@/sound/library/activeSounds";
import { bundledSoundSources } from "@/sound/library/bundledSoundSources";
import type { QuranRadioContext } from "@/sound/radio/quranRadio";
import { acquireAudioCapture, releaseAudioCapture } from "@/sound/session/audioSession";
import { setRecitationPolicy } from "@/sound/session/recitationPolicy";
import { publishTimerAlarmAudio } from "@/sound/session/timerAlarmAudio";
import { type AmbientAudio, createAmbientAudio } from "./ambientAudio";
import {
  loadAmbientAudioSession,
  loadCustomAmbientAudio,
  saveAmbientAudioSession,
  saveCustomAmbientAudio,
} from "./mixStorage";

jest.mock("@/core/settings", () => ({ CONTENT_API_BASE: "https://content.example" }));
// Each loop gets a number of its own, as on a device.
jest.mock("@/sound/library/bundledSoundSources", () => ({
  bundledSoundSources: { windowRain: 1, forestBreeze: 2, gentleStream: 3, brownNoise: 4 },
}));

/**
 * Size and hash of each listed sound are taken from this text, so a download that brings it
 * matches its entry in the list.
 */
const body = "waves";
const item = (id: string, revision = "r1") => ({
  id,
  accessTier: "free",
  audioUrl: `https://sounds.example/${id}-${revision}.m4a`,
  audioBytes: body.length,
  revision,
  sha256: sha256Hex(body),
});
/**
 * What the server lists. The fake fetch reads it at each request, so a test changes the server by
 * assigning a new list before a refresh or a restart.
 */
let items: unknown[];
/**
 * Does nothing until an app is open, so the clean-up after a test may call it in any case.
 */
let stop = () => {};
let app: AmbientAudio;
/**
 * Moves the fake clock and lets promises go on in between. Without an argument no time passes, but
 * work that is already due gets done.
 */
const wait = (ms = 0) => jest.advanceTimersByTimeAsync(ms);
const noRadio = createSignal<QuranRadioContext | null>(null);

/**
 * `start` returns before the stored mix has been read and applied; the 100 ms give that work time
 * to finish.
 */
async function open() {
  app = createAmbientAudio(noRadio);
  stop = app.start();
  await wait(100);
  return app.mixer;
}

/**
 * A restart of the app: the old one has to be stopped first, and its players go with the device.
 * Use the answered mixer from then on, since the old one no longer runs.
 */
async function reopen() {
  stop();
  device.reset();
  return open();
}

/**
 * Bundled sounds are known by their number, downloaded ones by the `/id-` in their path. A sound
 * can have had several players, so released ones are passed over and the newest is taken.
 */
function playerOf(id: string): FakeAudioPlayer | undefined {
  const bundled = bundledSoundSources[id];
  return device.players.findLast(
    ({ source, released }) =>
      !released && (bundled ? source === bundled : String(source).includes(`/${id}-`)),
  );
}

/** The sounds that can be heard. */
function heard(): string[] {
  // The answer follows this order, bundled sounds first, and not the order in which sounds were
  // turned on. The expected lists below rely on it.
  const ids = [...Object.keys(bundledSoundSources), "oceanWaves", "fireplace", "coffeeShop"];
  return ids.filter((id) => playerOf(id)?.status().phase === "playing");
}

/** Holds a download back until the answer is called. */
function holdBack(id: string, revision = "r1"): () => void {
  let arrive = () => {};
  // The promise runs its function at once, so `arrive` already is the real resolver when it is
  // returned.
  const after = new Promise<void>((resolve) => (arrive = resolve));
  files.downloads.set(item(id, revision).audioUrl, { body, after });
  return arrive;
}

// The clock starts at a fixed time, so that timers and `Date.now()` move together and fades can be
// calculated exactly.
beforeEach(() => {
  jest.useFakeTimers({ now: 1_800_000_000_000 });
  device.reset();
  files.reset();
  keyValueStore.reset();
  items = [item("oceanWaves"), item("coffeeShop")];
  for (const id of ["oceanWaves", "coffeeShop"]) files.downloads.set(item(id).audioUrl, { body });
  globalThis.fetch = jest.fn(async () => Response.json({ revision: "1", items })) as unknown as typeof fetch;
});
// Recitation, alarm and app activity live outside the app under test; left as they are, they would
// silence the sounds of the next test. The app is stopped first, so it doesn't react to these
// changes.
afterEach(() => {
  stop();
  setRecitationPolicy({ active: false, paused: false, allowedSoundIds: [] });
  publishTimerAlarmAudio({ nextEndAt: null, soundingEndAt: null });
  moveApp("active");
});

// The stored mix must bring back the single levels too, and a ready mix must not cost the user the
// own one: "custom" returns both sounds and the level of 0.2.
test("a mix is heard, kept over a restart, and comes back after a preset replaced it", async () => {
  let mixer = await open();
  await mixer.toggleSound("windowRain");
  await mixer.toggleSound("brownNoise");
  mixer.changeSoundLevel("brownNoise", 0.2);
  expect(heard()).toEqual(["windowRain", "brownNoise"]);
  // Changes are written with a delay; a restart before that would test an older mix.
  await wait(300);

  mixer = await reopen();
  expect(heard()).toEqual(["windowRain", "brownNoise"]);
  await mixer.pressPreset("break");
  expect(heard()).toEqual(["forestBreeze", "gentleStream"]);
  expect(mixer.state.get().notice).toBe("presetReplaced");
  await mixer.pressPreset("custom");
  expect(heard()).toEqual(["windowRain", "brownNoise"]);
  expect(mixer.state.get().soundLevels.brownNoise).toBe(0.2);
});

// Four sounds are the most. The fifth is one of the server's, and the empty request list proves
// that it is refused before anything is downloaded for it.
test("a fifth sound is refused", async () => {
  const mixer = await open();
  for (const id of ["windowRain", "forestBreeze", "gentleStream", "brownNoise"]) await mixer.toggleSound(id);
  await mixer.toggleSound("oceanWaves");
  expect(mixer.state.get()).toMatchObject({ notice: "maximumReached" });
  expect(heard()).toHaveLength(4);
  expect(files.requests).toEqual([]);
});

test("the last action wins over every download that is still on its way", async () => {
  const mixer = await open();
  const arrive = holdBack("coffeeShop");
  // Not awaited, because this press can't finish before the held download arrives.
  void mixer.pressPreset("quietCompany");
  await wait(10);
  expect(mixer.state.get().loadingPresetIds).toEqual(["quietCompany"]);
  await mixer.pressPreset("noiseShield");
  expect(heard()).toEqual(["windowRain", "brownNoise"]);
  // Now two actions are newer than the held download. When it arrives, it may neither start its
  // mix nor leave a notice or a loading mark behind.
  mixer.stopAllSounds();
  arrive();
  await wait(1000);
  expect(heard()).toEqual([]);
  expect(mixer.state.get()).toMatchObject({ loadingPresetIds: [], notice: null });
});

test("two quick presses on a sound of the server fetch it once and leave it on", async () => {
  const mixer = await open();
  const arrive = holdBack("oceanWaves");
  // Both presses are made before either download can end. The second must join the first one's
  // download and not count as turning the sound off again.
  const presses = [mixer.toggleSound("oceanWaves"), mixer.toggleSound("oceanWaves")];
  await wait(10);
  arrive();
  await Promise.all(presses);
  expect(heard()).toEqual(["oceanWaves"]);
  expect(files.requests).toHaveLength(1);
});

test("a failed download is told, and the mix stays as it was", async () => {
  jest.spyOn(console, "warn").mockImplementation(() => {});
  const mixer = await open();
  await mixer.toggleSound("windowRain");
  // With no answer left for any address, the next download fails.
  files.downloads.clear();
  await mixer.toggleSound("oceanWaves");
  expect(mixer.state.get().notice).toBe("downloadFailed");
  // Downloads still fail here as well, so the expected "storageFull" also says which of the two
  // reasons the user is told.
  files.space = 1000;
  await mixer.toggleSound("oceanWaves");
  expect(mixer.state.get().notice).toBe("storageFull");
  expect(heard()).toEqual(["windowRain"]);
});

const soundFiles = () => files.list(files.uri("documents", "ambient-audio"));

// Three restarts follow one sound from r1 to r2: first r2 can't be had, then it arrives while r1
// plays, and at last r2 plays and r1 is deleted.
test("a sound that the server has renewed plays from its old file until the new one is there", async () => {
  jest.spyOn(console, "warn").mockImplementation(() => {});
  let mixer = await open();
  await mixer.pressPreset("quietCompany");
  items = [item("coffeeShop", "r2")];
  await mixer.library.refresh();
  // Here the new one can't be had.
  mixer = await reopen();
  expect([heard(), await soundFiles()]).toEqual([["windowRain", "coffeeShop"], ["coffeeShop-r1.m4a"]]);

  // Answered at once, so r2 can be downloaded from here on without a delay.
  holdBack("coffeeShop", "r2")();
  mixer = await reopen();
  expect(playerOf("coffeeShop")!.source).toMatch(/coffeeShop-r1/);
  // The player still uses r1, so both files have to exist until the next launch.
  expect(await soundFiles()).toEqual(["coffeeShop-r1.m4a", "coffeeShop-r2.m4a"]);
  mixer = await reopen();
  expect(playerOf("coffeeShop")!.source).toMatch(/coffeeShop-r2/);
  expect([heard(), await soundFiles()]).toEqual([["windowRain", "coffeeShop"], ["coffeeShop-r2.m4a"]]);
  expect(mixer.state.get().activePresetId).toBe("quietCompany");
});

// An empty list could be a fault of the server, so it must not cost the user a downloaded sound. A
// list with other sounds in it counts as a real removal.
test("an empty list takes no downloaded sound away; one without the sound does", async () => {
  let mixer = await open();
  await mixer.pressPreset("quietCompany");
  items = [];
  await mixer.library.refresh();
  // Exactly one entry is expected: coffeeShop stays because its file is there, while oceanWaves,
  // which was not downloaded, goes.
  expect(mixer.library.state.get().catalog.items).toMatchObject([{ id: "coffeeShop" }]);
  mixer = await reopen();
  expect(heard()).toEqual(["windowRain", "coffeeShop"]);

  items = [item("oceanWaves")];
  await mixer.library.refresh();
  await wait();
  // The removed sound is turned off and its file deleted. What still plays is no longer the whole
  // ready mix, so no preset is active.
  expect([heard(), await soundFiles()]).toEqual([["windowRain"], []]);
  expect(mixer.state.get().activePresetId).toBeNull();
});

test("speech, the alarm and the sliders all count in one volume", async () => {
  const mixer = await open();
  await mixer.toggleSound("windowRain");
  const volume = () => playerOf("windowRain")!.volume;
  // A new mix starts with a volume of 0.5 and windowRain with a level of 0.6, which makes 0.3.
  expect(volume()).toBeCloseTo(0.5 * 0.6);
  app.context.get().setAmbientDucked(true);
  await wait(300);
  // The way down to 0.3 takes 600 ms. After 300 ms half of it is done: 1 - 0.7 / 2 = 0.65.
  expect(volume()).toBeCloseTo(0.5 * 0.6 * 0.65);
  await wait(300);
  mixer.changeVolume(1);
  mixer.changeSoundLevel("windowRain", 1);
  // Both sliders stand at 1 and the lowering is complete, so its factor of 0.3 is all that
  // remains.
  expect(volume()).toBeCloseTo(0.3);

  publishTimerAlarmAudio({ nextEndAt: Date.now() + 10_000, soundingEndAt: null });
  await wait(9250);
  // 750 ms before the alarm the sound is about half faded, from 0.3 to roughly 0.15. The measured
  // value is kept, because the next checks are relative to it.
  const faded = volume();
  expect(faded).toBeCloseTo(0.15, 1);
  mixer.changeVolume(0.5);
  expect(volume()).toBeCloseTo(faded / 2);
  app.context.get().setAmbientDucked(false, true);
  // Lifted at once, the lowering no longer counts: the factor goes from 0.3 to 1 while the fade
  // for the alarm stays in force.
  expect(volume()).toBeCloseTo(faded / 2 / 0.3);
  await wait(800);
  // 9250 + 800 ms is 50 ms past the end of the timer, so the alarm has the sound to itself.
  expect(volume()).toBe(0);
  // Nothing new is published in the meantime: the mix comes back by the passing of time alone, now
  // at 0.5 with both sliders counted.
  await wait(3500 + 2000 + 250);
  expect(volume()).toBeCloseTo(0.5);
});

test("after the alarm only what it silenced goes on", async () => {
  const mixer = await open();
  await mixer.toggleSound("windowRain");
  // Another app takes the sound; later the timer starts here.
  playerOf("windowRain")!.report({ phase: "paused" });
  // A timer that starts must not wake a sound that something else has paused.
  publishTimerAlarmAudio({ nextEndAt: Date.now() + 60_000, soundingEndAt: null });
  expect(heard()).toEqual([]);

  // Choosing a sound is a wish to hear the mix, so the paused windowRain comes back with it.
  await mixer.toggleSound("brownNoise");
  expect(heard()).toEqual(["windowRain", "brownNoise"]);
  publishTimerAlarmAudio({ nextEndAt: null, soundingEndAt: Date.now() });
  // This pause falls into the time of the alarm and is put down to it, so the sound returns when
  // the alarm is over.
  playerOf("brownNoise")!.report({ phase: "paused" });
  publishTimerAlarmAudio({ nextEndAt: null, soundingEndAt: null });
  expect(heard()).toEqual(["windowRain", "brownNoise"]);
});

test("sounds give way to a recitation and return when it has ended, not when it pauses", async () => {
  const mixer = await open();
  await mixer.pressPreset("noiseShield");
  const recite = (active: boolean, paused = false) =>
    setRecitationPolicy({ active, paused, allowedSoundIds: ["windowRain"] });
  recite(true);
  expect(heard()).toEqual(["windowRain"]);
  // A paused recitation still holds its place; brownNoise would otherwise break in before it goes
  // on.
  recite(true, true);
  expect(heard()).toEqual(["windowRain"]);
  await mixer.pressPreset("break");
  // Neither sound of this preset is allowed beside the recitation. The refused wish is remembered,
  // so that it can be retried later.
  expect(mixer.state.get()).toMatchObject({ notice: "quranIncompatible", refused: { id: "break" } });
  recite(false);
  expect(heard()).toEqual(["windowRain", "brownNoise"]);
  // The recitation has ended by itself, yet the refused preset is still there to be started.
  await mixer.stopRecitationAndRetry();
  expect(heard()).toEqual(["forestBreeze", "gentleStream"]);
});

test("sounds turned off during a call stay off when the device resumes them", async () => {
  const mixer = await open();
  await mixer.toggleSound("windowRain");
  const player = playerOf("windowRain")!;
  player.report({ phase: "paused" });
  player.report({ phase: "playing" });
  expect(heard()).toEqual(["windowRain"]);
  // The same interruption again, but now the user turns everything off during it. The device's
  // resumption must then be undone.
  player.report({ phase: "paused" });
  mixer.stopAllSounds();
  player.report({ phase: "playing" });
  expect(heard()).toEqual([]);
});

test("nothing sounds into a recording", async () => {
  const mixer = await open();
  await mixer.toggleSound("windowRain");
  await acquireAudioCapture();
  expect(heard()).toEqual([]);
  // A sound chosen during the recording joins the mix silently and is heard with the rest once the
  // recording ends.
  await mixer.toggleSound("brownNoise");
  expect(heard()).toEqual([]);
  await releaseAudioCapture();
  expect(heard()).toEqual(["windowRain", "brownNoise"]);
});

test("wanted in focus only, sound is heard until the focus ends, and while sounds are chosen", async () => {
  const mixer = await open();
  await mixer.toggleSound("windowRain");
  app.setFocusOnly(true);
  expect(heard()).toEqual([]);
  app.context.get().setFocusSessionActive(true, Date.now() + 60_000);
  expect(heard()).toEqual(["windowRain"]);
  // One millisecond past the planned end. Nobody reports the end of the focus, so the mixer has to
  // notice it by itself.
  await wait(60_001);
  expect(heard()).toEqual([]);
  // Outside of focus the open panel lets the user listen while choosing; closing it brings the
  // silence back.
  mixer.openPanel();
  expect([heard(), mixer.state.get().isFocusOnlyAudition]).toEqual([["windowRain"], true]);
  mixer.closePanel();
  expect(heard()).toEqual([]);
});

test("slid to nothing the mix is muted, and slid up it returns; one pause is kept over a restart", async () => {
  const mixer = await open();
  await mixer.toggleSound("windowRain");
  mixer.changeVolume(0.8);
  mixer.changeVolume(0.005);
  // So close to zero, the slider mutes. The volume stays at 0.8, the last value that could be
  // heard.
  expect([heard(), mixer.state.get().volume]).toEqual([[], 0.8]);
  mixer.changeVolume(0.3);
  expect(heard()).toEqual(["windowRain"]);

  expect(app.context.get().toggleListeningPause()).toBe(true);
  // A pause made by the user is stronger than the slider: unlike the muting above, a new volume
  // does not end it.
  mixer.changeVolume(0.4);
  expect([heard(), app.context.get().isListeningPaused]).toEqual([[], true]);
  await wait(300);
  await reopen();
  expect(heard()).toEqual([]);
  // True tells that the toggle worked, not that the sound is paused: it is the answer to pausing
  // and to resuming alike.
  expect(app.context.get().toggleListeningPause()).toBe(true);
  expect(heard()).toEqual(["windowRain"]);
});

test("a drag is heard at once and written once, when it has ended", async () => {
  const mixer = await open();
  await mixer.toggleSound("windowRain");
  // Lets the write for the new sound happen first, so that it isn't counted with those of the
  // drag.
  await wait(300);
  const write = jest.spyOn(keyValueStore, "setItem");
  const seen = jest.fn();
  app.context.subscribe(seen);
  // Thirty frames of 16 ms make 480 ms. That is longer than the wait after which a single change
  // is written, so each frame has to put the write off again.
  for (let frame = 1; frame <= 30; frame += 1) {
    mixer.changeVolume(frame / 30);
    await wait(16);
  }
  expect(playerOf("windowRain")!.volume).toBeCloseTo(0.6);
  expect(write).not.toHaveBeenCalled();
  await wait(300);
  expect(write).toHaveBeenCalledTimes(1);
  // Those who follow the context would otherwise be called at each frame of a drag.
  expect(seen).not.toHaveBeenCalled();
  write.mockRestore();
});

test("the sounds of a break wait for the stored state, and are not kept", async () => {
  keyValueStore.entries.set("@vererazu/ambient-audio-muted-v1", "1");
  app = createAmbientAudio(noRadio);
  stop = app.start();
  // Called before the stored state can have been read. The stored mute must hold for this early
  // call as well as for the later one.
  app.context.get().activateBreakSoundscape();
  await wait(100);
  app.context.get().activateBreakSoundscape();
  await wait(100);
  expect(heard()).toEqual([]);

  keyValueStore.reset();
  const mixer = await reopen();
  app.context.get().activateBreakSoundscape();
  await wait(100);
  expect(heard()).toEqual(["forestBreeze", "gentleStream"]);
  mixer.changeVolume(0.3);
  await wait(300);
  const { state } = await reopen();
  // The volume was the user's choice and is kept; the break's sounds were not, so the next launch
  // is silent.
  expect([heard(), state.get().volume]).toEqual([[], 0.3]);
});

test("an exercise's stream starts only into silence, and leaves the user's own mix as it was", async () => {
  const mixer = await open();
  const { activateReadinessSoundscape, setFocusSessionActive } = app.context.get();
  await mixer.toggleSound("windowRain");
  expect(activateReadinessSoundscape()).toBeNull();
  mixer.stopAllSounds();
  // Everything is off by now, so the focus session alone is the reason for the refusal.
  setFocusSessionActive(true, null);
  expect(activateReadinessSoundscape()).toBeNull();
  setFocusSessionActive(false, null);

  const giveWay = activateReadinessSoundscape()!;
  await wait();
  expect(heard()).toEqual(["gentleStream"]);
  mixer.changeVolume(0.3);
  await wait(300);
  // The new volume caused a write while the stream was playing, and the stream must not get into
  // the stored mix with it.
  expect(getActiveIds((await loadAmbientAudioSession())!.activeSounds)).toEqual([]);
  giveWay();
  expect(heard()).toEqual([]);
  await mixer.pressPreset("custom");
  expect(heard()).toEqual(["windowRain"]);
});

test("whoever changes the sounds during an exercise keeps them after it, and an early end starts nothing", async () => {
  const mixer = await open();
  const { activateReadinessSoundscape } = app.context.get();
  // Ended in the same moment as it is started: the start that is still under way must not be heard
  // afterwards.
  activateReadinessSoundscape()!();
  await wait();
  expect(heard()).toEqual([]);
  const arrive = holdBack("oceanWaves");
  void mixer.toggleSound("oceanWaves");
  await wait(10);
  // A sound that is still being downloaded counts as chosen, although nothing can be heard yet.
  expect(activateReadinessSoundscape()).toBeNull();
  arrive();
  await wait(100);
  expect(heard()).toEqual(["oceanWaves"]);
  mixer.stopAllSounds();

  const giveWay = activateReadinessSoundscape()!;
  await wait();
  await mixer.pressPreset("noiseShield");
  // The user has replaced the stream, so its end has nothing left to stop.
  giveWay();
  expect(heard()).toEqual(["windowRain", "brownNoise"]);
});

test("a stored mix that could not be read is not written over", async () => {
  const stored = {
    activePresetId: "custom",
    activeSounds: { windowRain: true, brownNoise: true },
    isMuted: false,
    soundLevels: { windowRain: 0.9 },
    volume: 0.7,
  };
  await saveAmbientAudioSession(stored);
  keyValueStore.failReads = new Error("locked");
  const mixer = await open();
  app.context.get().activateBreakSoundscape();
  // Neither this volume nor the empty mix may be written while it is unknown what is stored.
  mixer.changeVolume(0.3);
  await wait(300);
  expect(heard()).toEqual([]);

  keyValueStore.failReads = null;
  expect(await loadAmbientAudioSession()).toEqual(stored);
  mixer.changeVolume(0.4);
  await wait(300);
  // Once reading works, the new volume is put into the stored mix. Its sounds and levels stay,
  // although none of them is playing.
  expect(await loadAmbientAudioSession()).toEqual({ ...stored, volume: 0.4 });
  await mixer.pressPreset("custom");
  expect(heard()).toEqual(["windowRain", "brownNoise"]);
});

test("a volume and a mute that could not be read at first hold from the first choice on", async () => {
  const stored = { activePresetId: null, activeSounds: {}, soundLevels: { windowRain: 0.9 }, volume: 0.8 };
  await saveAmbientAudioSession({ ...stored, isMuted: true });
  keyValueStore.failReads = new Error("locked");
  const mixer = await open();
  keyValueStore.failReads = null;
  await mixer.toggleSound("windowRain");
  await wait();
  // The first choice reads the store again and finds the mute, so the chosen sound joins the mix
  // without being heard.
  expect([heard(), app.context.get().isListeningPaused]).toEqual([[], true]);
  mixer.setMuted(false);
  // Stored volume times stored level, 0.72, and not the 0.3 of a new mix.
  expect(playerOf("windowRain")!.volume).toBeCloseTo(0.8 * 0.9);
});

test("what is left of a ready mix at launch is the user's own, and can be brought back", async () => {
  const levels = { activeSounds: { brownNoise: true }, soundLevels: {} };
  await saveCustomAmbientAudio(levels);
  // The server doesn't list fireplace, so one of the two stored sounds remains and the mix is no
  // longer the preset.
  const activeSounds = { windowRain: true, fireplace: true };
  const session = { activeSounds, soundLevels: {}, isMuted: false, volume: 0.5 };
  await saveAmbientAudioSession({ ...session, activePresetId: "quietCompany" });
  const mixer = await open();
  expect([heard(), mixer.state.get().activePresetId]).toEqual([["windowRain"], "custom"]);
  await mixer.pressPreset("noiseShield");
  expect(mixer.state.get().notice).toBe("presetReplaced");
  // The remainder can be recalled during this run, but the own mix stored earlier isn't
  // overwritten by it.
  expect((await loadCustomAmbientAudio())?.activeSounds.brownNoise).toBe(true);
  await mixer.pressPreset("custom");
  expect(heard()).toEqual(["windowRain"]);
});

test("sounds that could not be fetched yet outlast a new volume and the next launch", async () => {
  jest.spyOn(console, "warn").mockImplementation(() => {});
  // From here on the device knows the server's sounds.
  await open();
  const session = { activePresetId: "quietCompany", soundLevels: {}, isMuted: false, volume: 0.5 };
  await saveAmbientAudioSession({ ...session, activeSounds: { windowRain: true, coffeeShop: true } });
  files.downloads.clear();
  const mixer = await reopen();
  expect(heard()).toEqual(["windowRain"]);
  // The volume is saved while coffeeShop is still awaited. The write has to include that sound, or
  // the next launch would forget it.
  mixer.changeVolume(0.3);
  await wait(300);

  files.downloads.set(item("coffeeShop").audioUrl, { body });
  const { state } = await reopen();
  expect(heard()).toEqual(["windowRain", "coffeeShop"]);
  expect(state.get()).toMatchObject({ activePresetId: "quietCompany", volume: 0.3 });
});

test("a sound that can't start leaves the others on; a ready mix with it plays nothing", async () => {
  jest.spyOn(console, "warn").mockImplementation(() => {});
  const mixer = await open();
  await mixer.toggleSound("windowRain");
  // Replaces `play` on the player that already waits for this sound, so each later start of it
  // fails.
  playerOf("brownNoise")!.play = () => {
    throw new Error("no decoder");
  };
  await mixer.toggleSound("brownNoise");
  expect([heard(), mixer.state.get().notice]).toEqual([["windowRain"], "unavailable"]);
  await mixer.pressPreset("noiseShield");
  // A ready mix is all or nothing: without brownNoise, windowRain doesn't play either.
  expect([heard(), mixer.state.get().activePresetId]).toEqual([[], null]);
});

test("a sound whose file is lost comes back, and takes over the lock screen again", async () => {
  const mixer = await open();
  await mixer.toggleSound("brownNoise");
  await mixer.toggleSound("oceanWaves");
  await files.remove(files.uri("documents", "ambient-audio", "oceanWaves-r1.m4a"));
  await mixer.library.refresh();
  await wait(100);
  expect(heard()).toEqual(["brownNoise", "oceanWaves"]);
  // The sound that is first in the library's order holds the lock screen, although brownNoise was
  // turned on earlier.
  expect([playerOf("oceanWaves"), playerOf("brownNoise")].map((player) => player?.lockScreen)).toEqual([
    expect.objectContaining({ isLive: true }),
    null,
  ]);
});

test("paused on the lock screen, all sounds stay silent until the user resumes them", async () => {
  const mixer = await open();
  await mixer.pressPreset("noiseShield");
  expect(playerOf("windowRain")!.lockScreen).toMatchObject({ title: "عزل الضوضاء" });
  // Only a pause that comes while the app is not active is taken for the user's own on the lock
  // screen.
  moveApp("background");
  playerOf("windowRain")!.report({ phase: "paused" });
  expect(heard()).toEqual([]);
  moveApp("active");
  expect([heard(), app.context.get().isListeningPaused]).toEqual([[], true]);
  app.context.get().toggleListeningPause();
  expect(heard()).toEqual(["windowRain", "brownNoise"]);
});

test("the companion finds sounds by name and learns why one can't start", async () => {
  await open();
  const { findCommandSound, commandSoundIssue, selectSound, commandSnapshot } = app.context.get();
  expect(findCommandSound("المطر")).toEqual({ id: "windowRain" });
  expect(findCommandSound("بيانو")).toEqual({ issue: "not_found" });
  expect(await selectSound("windowRain", true)).toBe(true);
  expect(commandSnapshot()).toMatchObject({ volume: 0.5, muted: false, active: { windowRain: true } });
  setRecitationPolicy({ active: true, paused: false, allowedSoundIds: [] });
  expect(commandSoundIssue("brownNoise", true)).toBe("recitation");
  // With false as the last argument the recitation is not counted as an obstacle.
  expect(commandSoundIssue("brownNoise", true, false)).toBeNull();
  expect(await selectSound("brownNoise", true)).toBe(false);
  // Turning a sound off is possible during a recitation that allows none.
  expect(await selectSound("windowRain", false)).toBe(true);
});
