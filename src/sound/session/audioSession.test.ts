/*
 * Runs the audio session against a fake device whose `modes` list shows which mode changes got
 * through. A new session per test and fake timers keep the queue and the five-second limit under
 * the test's control. The cases cover wishes that overtake one another, modes that are refused or
 * answered late, and the microphone, which holds mode changes back while it is taken.
 */
import { type AudioMode } from "@/platform/audio";
import { audio } from "@/platform/audio.fake";
import { createAudioSession } from "./audioSession";
import { registerRecitationControls } from "./recitationPolicy";

let session: ReturnType<typeof createAudioSession>;
/**
 * Advancing by zero lets waiting promise steps run without bringing the timeout nearer.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);

beforeEach(() => {
  jest.useFakeTimers();
  audio.reset();
  session = createAudioSession();
});
afterEach(() => jest.restoreAllMocks());

test("only the newest wish reaches the device, and nobody gives back what another holds", async () => {
  void session.activateGuidedAudioSession();
  void session.activateRecitationAudioSession();
  await settle();
  expect(audio.modes).toHaveLength(1);
  // The guided lesson ends; the recitation that has the sound now keeps it.
  await session.releaseGuidedAudioSession();
  await session.configureAmbientAudioSession();
  await session.activateRecitationAudioSession();
  expect(audio.modes).toHaveLength(1);
  await session.releaseRecitationAudioSession();
  expect(audio.modes).toHaveLength(2);
});

test("a refused or late mode is not taken for the device's, so it is set again", async () => {
  audio.failMode = new Error("refused");
  await expect(session.activateRecitationAudioSession()).rejects.toThrow("refused");
  audio.failMode = null;
  await session.activateRecitationAudioSession();
  expect(audio.modes).toHaveLength(1);

  let answer = () => {};
  const slow = jest
    .spyOn(audio, "setMode")
    .mockImplementationOnce((_mode: AudioMode) => new Promise<void>((resolve) => (answer = resolve)));
  // The handler is attached before the clock moves; otherwise the rejection at 5000 ms would go
  // unhandled.
  const refusal = expect(session.activateGuidedAudioSession()).rejects.toThrow("5000 ms");
  await jest.advanceTimersByTimeAsync(5000);
  await refusal;
  // The late answer makes the session set "guided" again by itself, which is the second call. The
  // activation below finds it applied and adds no third.
  answer();
  await settle();
  expect(slow).toHaveBeenCalledTimes(2);
  await session.activateGuidedAudioSession();
  expect(slow).toHaveBeenCalledTimes(2);
});

test("the microphone has one holder; what was wished meanwhile holds afterwards", async () => {
  const stop = jest.fn();
  const unregister = registerRecitationControls({ stop, interrupt: () => {} });
  const heard: boolean[] = [];
  session.subscribeAudioCapture(() => heard.push(session.isAudioCaptureActive()));

  await session.acquireAudioCapture();
  await expect(session.acquireAudioCapture()).rejects.toThrow("already active");
  // Still one stop, because the refused acquisition throws before it reaches the recitation.
  expect(stop).toHaveBeenCalledTimes(1);
  await session.activateRecitationAudioSession();
  expect(audio.modes).toEqual([]);
  await session.releaseAudioCapture();
  expect(audio.modes).toHaveLength(1);

  await session.acquireAudioCapture({ preserveRecitation: true });
  expect(stop).toHaveBeenCalledTimes(1);
  // Capture ends even if the mode can't be restored, hence the last false in `heard`.
  audio.failMode = new Error("refused");
  await expect(session.releaseAudioCapture()).rejects.toThrow("refused");
  expect(heard).toEqual([true, false, true, false]);
  unregister();
});
