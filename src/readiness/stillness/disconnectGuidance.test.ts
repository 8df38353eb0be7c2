/*
 * Drives the guidance through whole runs against fake audio, speech, storage and app state, and
 * checks what sounds, what is captioned, who holds the audio lock and whether the ambient sound is
 * ducked. Each test opens a room with or without a voice and then feeds it changes as the screen
 * would. Time moves just when a test says so, and speech ends just when hearOut plays it out.
 */
import { deviceVoiceId, findDeviceVoice } from "@/companion/voice/deviceVoice";
import { acquireReadinessAudio, isReadinessAudioBusy } from "@/companion/voice/readinessAudioLock";
import { moveApp } from "@/platform/appState.fake";
import { audio } from "@/platform/audio.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { speechSynthesis } from "@/platform/speechSynthesis.fake";
import { createDisconnectGuidance, type GuidanceInput } from "./disconnectGuidance";

/**
 * Even with 0 ms this lets pending promises settle, which the voice search and the start of a clip
 * need.
 */
const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms);
let close = () => {};
beforeEach(() => {
  jest.useFakeTimers();
  keyValueStore.reset();
  audio.reset();
  speechSynthesis.reset();
});
// Pending work is settled before the room closes, and the app is brought back to the foreground
// because one test leaves it in the background.
afterEach(async () => {
  await pass();
  close();
  moveApp("active");
});

async function open(hasVoice: boolean) {
  await findDeviceVoice();
  deviceVoiceId.set(hasVoice ? "ar" : null);
  const duck = jest.fn();
  const guidance = createDisconnectGuidance(duck);
  close = guidance.start();
  let input: GuidanceInput = {
    phase: "setup",
    configured: false,
    durationSeconds: 180,
    elapsedSeconds: 0,
    blocked: false,
    focused: true,
  };
  // Keeps the merged input, since follow expects a full one each time: a test names what changes
  // and the rest stays as last set.
  const set = (change: Partial<GuidanceInput>) => guidance.follow((input = { ...input, ...change }));
  set({});
  await pass();
  const sounding = () => guidance.state.get().sounding;
  return {
    ...guidance,
    set,
    sounding,
    // Duck is called on changes alone, so its last call tells the present state, and no call yet
    // means not ducked.
    isDucked: () => duck.mock.lastCall?.[0] ?? false,
    // Goes straight from setup to running, so letGo is the first line due.
    run: () => set({ configured: true, phase: "running" }),
    // Plays one clip to its end, however many utterances it was split into. It stops as soon as
    // another clip sounds, because the guidance moves on to the next due line by itself.
    async hearOut() {
      const clip = sounding();
      await pass();
      while (sounding() === clip && speechSynthesis.queue.length > 0) {
        speechSynthesis.begin();
        speechSynthesis.end();
      }
    },
  };
}
type Room = Awaited<ReturnType<typeof open>>;

test("cues wait for each other and for the lock; only the latest due is said, and two runs end differently", async () => {
  const room = await open(true);
  const endings = [];
  // Both runs use one room, since the ending alternates with the number of completed runs.
  for (let runs = 0; runs < 2; runs += 1) {
    room.set({ configured: true });
    expect(room.sounding()).toBe("hold");
    room.set({ phase: "holding" });
    expect([room.sounding(), room.isDucked()]).toEqual([null, false]);
    // At 5 seconds settle, due at 4, is waiting already, yet letGo has to come first.
    room.set({ phase: "running", elapsedSeconds: 5 });
    expect(room.sounding()).toBe("letGo");
    await room.hearOut();
    expect(room.sounding()).toBe("settle");
    // Takes the lock away from settle, which is cut off and not repeated. At 69 seconds the
    // guidance finds the lock taken and stays silent, but the duck remains because the run goes
    // on.
    const release = acquireReadinessAudio(4, () => {})!;
    room.set({ elapsedSeconds: 69 });
    expect([room.sounding(), room.isDucked()]).toEqual([null, true]);
    release();
    // Giving the lock back does not wake the guidance; the next change does. Contrast, due at 30,
    // is passed over for urgeNotice, due at 66.
    room.set({ elapsedSeconds: 70 });
    expect(room.sounding()).toBe("urgeNotice");
    // The line that sounds may finish after the time is up, and the ending follows it.
    room.set({ phase: "complete" });
    await room.hearOut();
    endings.push(room.sounding());
    room.set({ phase: "setup", configured: false, elapsedSeconds: 0 });
    await pass();
  }
  // Sorted, as the order depends on how many runs were completed before.
  expect(endings.sort()).toEqual(["endA", "endB"]);
});

test.each<[string, (room: Room) => void]>([
  ["an interruption", (room) => room.set({ phase: "interrupted" })],
  ["another screen", (room) => room.set({ focused: false })],
  ["the background", () => moveApp("background")],
  ["muting", (room) => room.mute.toggleMuted()],
  ["closing the room", () => close()],
])("%s frees the lock and lifts the duck", async (_, leave) => {
  const room = await open(true);
  room.run();
  expect([isReadinessAudioBusy(), room.isDucked()]).toEqual([true, true]);
  leave(room);
  expect([isReadinessAudioBusy(), room.isDucked(), room.sounding()]).toEqual([false, false, null]);
});

test.each([
  ["without a voice the bowl ends it", false, 1],
  ["with a switch that cannot be read all is silent", true, 0],
])("captions need neither lock nor duck: %s", async (_, isUnreadable, bowls) => {
  // The flag also decides whether there is a voice: in the unreadable case one exists, so the
  // silence comes from the switch and not from a lack of sound.
  keyValueStore.failReads = isUnreadable ? new Error("locked") : null;
  const room = await open(isUnreadable);
  room.run();
  expect(room.state.get()).toMatchObject({
    preparationState: "ready",
    caption: "letGo",
    playbackFailed: false,
  });
  // Shown lines take no lock, so other readiness audio could play meanwhile.
  expect([isReadinessAudioBusy(), room.isDucked()]).toEqual([false, false]);
  room.set({ phase: "complete" });
  expect(audio.players.filter((player) => player.status().phase === "playing")).toHaveLength(bowls);
  close();
  expect(audio.players.every(({ released }) => released)).toBe(true);
});

test("a line that the voice never starts is shown instead", async () => {
  const room = await open(true);
  room.run();
  // Speech is queued but never begun, so the wait has to outlast the patience of the recovery.
  await pass(9000);
  expect(room.state.get()).toMatchObject({ caption: "letGo", playbackFailed: true, sounding: null });
  expect(isReadinessAudioBusy()).toBe(false);
});

// At 5 seconds settle is due behind letGo, at 2 it is not due yet. In both cases muting must first
// show letGo, and settle comes with the next change.
test.each([
  ["while another waits for it", 5, false],
  ["after it has ended", 2, true],
])("muting shows the latest line %s", async (_, elapsedSeconds, hasEnded) => {
  const room = await open(true);
  room.run();
  room.set({ elapsedSeconds });
  if (hasEnded) await room.hearOut();
  room.mute.toggleMuted();
  expect(room.state.get()).toMatchObject({ caption: "letGo", sounding: null });
  room.set({ elapsedSeconds: 6 });
  expect(room.state.get().caption).toBe("settle");
});
