/*
 * Opens the microphone, builds a peer with a data channel and returns the controls of one call.
 * `offer` has to come before `answer`, which waits until the channel brings "session.started".
 * Channel messages and measured levels both leave through `emit`, which falls silent on closing.
 * Muting and interruption live in the shared switches, while this closure keeps whether the call
 * has started, speaks or is closed.
 */
import { WylaError } from "@/companion/client/wylaError";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { asFields, asString } from "@/core/parse";
import { loadWebRtc, type VoiceChannel, type VoicePeer, type VoiceTrack } from "@/platform/webRtc";
import { createLevelMeter } from "./createLevelMeter";
import { createStartSignal } from "./createStartSignal";
import { createVoiceSwitches, LEVELS_INTERVAL_MS } from "./createVoiceSwitches";
import { openMicrophone, stopStream } from "./openMicrophone";
import type { OnVoiceEvent, WebRtcTransport } from "./voiceTransport";

/**
 * Applies to each step anew: `offer` may spend 8 s on creating, 8 s on setting and 8 s on
 * gathering.
 */
const STEP_LIMIT_MS = 8000;
const START_LIMIT_MS = 12_000;
const GATHERING_LOOK_MS = 50;
const AUDIBLE_LEVEL = 0.01;
/** A shorter silence is a breath within the sentence. */
const SPEECH_GAP_MS = 350;

/** A call over the service's own WebRTC channel. The app only listens on it; its requests go over HTTP. */
export async function createVoiceTransport(
  onEvent: OnVoiceEvent,
  onFailure: () => void,
  load = loadWebRtc,
): Promise<WebRtcTransport> {
  const webRtc = await load();
  if (!webRtc) throw new WylaError("update");
  const { stream, leaveSession } = await openMicrophone(webRtc);

  // Still unset if `createPeer` throws, which is why `close` reaches it with `?.`.
  let peer: VoicePeer;
  let channel: VoiceChannel | undefined;
  let levelTimer: ReturnType<typeof setInterval> | undefined;
  let isClosed = false;
  let closing: Promise<void> | undefined;
  let hasStarted = false;
  let isSpeaking = false;
  // Makes the silence infinitely long until a first audible level arrives.
  let lastOutputAt = -Infinity;
  const start = createStartSignal<void>();

  const emit: OnVoiceEvent = (event) => void (isClosed || onEvent(event));
  // Switching `enabled` silences a track without renegotiating the connection.
  const setEnabled = (tracks: (VoiceTrack | null)[], on: boolean) => {
    for (const track of tracks) if (track?.kind === "audio") track.enabled = on;
  };
  const switches = createVoiceSwitches({
    setMicrophone: (on) => isClosed || setEnabled(stream.getTracks(), on),
    setOutput: (on) =>
      isClosed ||
      setEnabled(
        peer.getReceivers().map(({ track }) => track),
        on,
      ),
    emit,
  });

  // Throws on broken JSON and on an error before the start; the message listener turns either into
  // `fail`.
  function receive(text: string) {
    const event = asFields(JSON.parse(text));
    const type = asString(event?.type);
    if (type === null) return;
    if (type === "error" && !hasStarted) throw new Error("Live session failed");
    if (type === "session.started") {
      hasStarted = true;
      start.resolve();
    }
    // Runs before the event is passed on, so the output is already back when the listener hears of
    // it.
    if (type === "session.input_transcript.delta" && asString(event?.delta)?.trim())
      switches.noteUserSpeech();
    emit({ ...event, type });
  }

  // Rejecting has no effect once the start has settled, but `onFailure` is called on each failure,
  // so its receiver must bear repeats.
  function fail() {
    start.reject(new Error("Live session failed"));
    onFailure();
  }

  /** The service does not say when its voice is heard, so the level has to. */
  function followLevels({ input, output }: { input: number; output: number }) {
    // Comes first because loud input may end the interruption here, and the next line must see
    // that.
    switches.reportLevels(input, output);
    const isHeard = !switches.isInterrupted();
    if (isHeard && output > AUDIBLE_LEVEL) lastOutputAt = Date.now();
    // With readings every 200 ms, one silent reading keeps the speech going (200 < 350) and the
    // second ends it (400).
    const speaks = isHeard && Date.now() - lastOutputAt < SPEECH_GAP_MS;
    if (speaks === isSpeaking) return;
    isSpeaking = speaks;
    emit({ type: speaks ? "output_audio_buffer.started" : "output_audio_buffer.stopped" });
  }

  function close(): Promise<void> {
    if (closing) return closing;
    // Set before anything is released, so the peer's own closing is not taken for a failure.
    isClosed = true;
    clearInterval(levelTimer);
    start.reject(new Error("Closed"));
    for (const release of [() => channel?.close(), () => peer?.close(), () => stopStream(stream)]) {
      try {
        release();
      } catch {
        // The rest must be let go all the same.
      }
    }
    return (closing = leaveSession());
  }

  // The microphone is already on, so whatever throws from here on has to go through `close`.
  try {
    peer = webRtc.createPeer({ iceServers: [] });
    // Precedes `addTrack`, so no sound is sent before the user unmutes.
    switches.mute(true);
    for (const track of stream.getTracks()) peer.addTrack(track, stream);
    // Created before the offer, so that the offer already describes the channel.
    channel = peer.createDataChannel("oai-events");
    channel.addEventListener("message", ({ data }) => {
      try {
        if (!isClosed) receive(String(data));
      } catch {
        fail();
      }
    });
    peer.addEventListener("connectionstatechange", () => {
      if (!isClosed && ["failed", "disconnected", "closed"].includes(peer.connectionState)) fail();
    });
    const readLevels = createLevelMeter(peer);
    let isReading = false;
    levelTimer = setInterval(() => {
      // Skips a tick while a slow reading is still under way, so results cannot overtake each
      // other.
      if (!hasStarted || isReading) return;
      isReading = true;
      readLevels()
        .then(followLevels)
        .catch(() => undefined)
        .finally(() => (isReading = false));
    }, LEVELS_INTERVAL_MS);
  } catch (error) {
    await close().catch(() => undefined);
    throw error;
  }

  return {
    async offer() {
      const offer = await withinStepLimit(peer.createOffer());
      if (isClosed) throw new Error("Closed");
      // Setting the local description is what begins the gathering of candidates.
      await withinStepLimit(peer.setLocalDescription(offer));
      // The service takes one offer, and no candidates afterwards.
      const isGathered = () => peer.iceGatheringState === "complete";
      const deadline = Date.now() + STEP_LIMIT_MS;
      const keepsWaiting = () => !isClosed && !isGathered() && Date.now() < deadline;
      while (keepsWaiting()) await new Promise((resolve) => setTimeout(resolve, GATHERING_LOOK_MS));
      if (isClosed || !isGathered()) throw new Error("ICE gathering failed");
      // Read from the peer, because the `offer` object above was made before the candidates were
      // known.
      return peer.localDescription?.sdp ?? "";
    },
    async answer(sdp) {
      await withinStepLimit(peer.setRemoteDescription({ type: "answer", sdp }));
      // Counts only from the accepted answer, not from the call of this method.
      const limit = setTimeout(() => start.reject(new Error("Live start timeout")), START_LIMIT_MS);
      await start.promise.finally(() => clearTimeout(limit));
    },
    mute: switches.mute,
    interrupt() {
      // `interrupt` emits "stopped" itself; left true, this flag would make the next reading emit
      // it again.
      isSpeaking = false;
      switches.interrupt();
    },
    resumeOutput: switches.resumeOutput,
    close,
  };
}

function withinStepLimit<T>(step: Promise<T>): Promise<T> {
  return waitForNativeOperation(step, { timeoutMs: STEP_LIMIT_MS });
}
