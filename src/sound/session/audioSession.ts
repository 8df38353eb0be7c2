import { createQueue } from "@/core/async/queue";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { createListeners } from "@/core/state/listeners";
import { type AudioMode, audio } from "@/platform/audio";
import { stopRecitation } from "./recitationPolicy";

/** Who has the device's sound. The device is set alike for all three; the names keep their order. */
type AudioSessionMode = "ambient" | "guided" | "recitation";

const AUDIO_MODE_TIMEOUT_MS = 5000;
/** What a recorder waits after it has taken the microphone, so that no sound dies away into the recording. */
export const CAPTURE_SETTLE_MS = 300;

const DEVICE_MODE: AudioMode = {
  recording: false,
  others: "stop",
  playsInSilentMode: true,
  inBackground: true,
};

/** The device has one mode for the whole app and one microphone: this hands both out. */
export function createAudioSession() {
  const enqueue = createQueue();
  const captureListeners = createListeners();
  let desired: AudioSessionMode = "ambient";
  /** Null while nobody knows what the device holds. */
  let applied: AudioSessionMode | null = null;
  let generation = 0;
  let isCaptureActive = false;

  const changesUnderWay = () => enqueue(() => undefined);

  function request(mode: AudioSessionMode, force = false): Promise<void> {
    desired = mode;
    return enqueue(async () => {
      const isSuperseded = desired !== mode;
      if (isCaptureActive || isSuperseded || (applied === mode && !force)) return;
      await apply(mode, force);
    });
  }

  async function apply(mode: AudioSessionMode, force = false): Promise<void> {
    generation += 1;
    const own = generation;
    let hasFailed = false;
    const change = audio.setMode(DEVICE_MODE);
    change.then(
      () => {
        if (!hasFailed && own === generation) applied = mode;
        else answerLate();
      },
      () => {
        if (hasFailed || own !== generation) answerLate();
      },
    );
    try {
      await waitForNativeOperation(change, { timeoutMs: AUDIO_MODE_TIMEOUT_MS });
    } catch (error) {
      hasFailed = true;
      if (own === generation) applied = null;
      throw error;
    }

    /** An answer that nobody waits for any more may have undone a newer change. */
    function answerLate() {
      applied = null;
      if (isCaptureActive || (force && own === generation)) return;
      request(desired, true).catch(() => undefined);
    }
  }

  function setCaptureActive(active: boolean) {
    isCaptureActive = active;
    captureListeners.notify();
  }

  return {
    configureAmbientAudioSession: () => (desired === "ambient" ? request("ambient") : changesUnderWay()),
    async activateGuidedAudioSession() {
      stopRecitation();
      await request("guided");
    },
    activateRecitationAudioSession: () => request("recitation"),
    /** Each use gives back only what it holds itself. */
    releaseGuidedAudioSession: () => (desired === "recitation" ? changesUnderWay() : request("ambient")),
    releaseRecitationAudioSession: () => (desired === "recitation" ? request("ambient") : changesUnderWay()),

    /** One recorder at a time; a second one is refused. */
    async acquireAudioCapture({ preserveRecitation = false } = {}): Promise<void> {
      if (isCaptureActive) throw new Error("Audio capture is already active.");
      if (!preserveRecitation) stopRecitation();
      setCaptureActive(true);
      try {
        await waitForNativeOperation(changesUnderWay(), { timeoutMs: AUDIO_MODE_TIMEOUT_MS });
      } catch (error) {
        setCaptureActive(false);
        throw error;
      }
    },
    /** Brings back the mode that is wanted by now. */
    async releaseAudioCapture(): Promise<void> {
      if (!isCaptureActive) return;
      applied = null;
      try {
        do await apply(desired);
        while (applied !== desired);
      } finally {
        setCaptureActive(false);
      }
    },
    isAudioCaptureActive: () => isCaptureActive,
    subscribeAudioCapture: captureListeners.add,
  };
}

export const {
  configureAmbientAudioSession,
  activateGuidedAudioSession,
  activateRecitationAudioSession,
  releaseGuidedAudioSession,
  releaseRecitationAudioSession,
  acquireAudioCapture,
  releaseAudioCapture,
  isAudioCaptureActive,
  subscribeAudioCapture,
} = createAudioSession();
