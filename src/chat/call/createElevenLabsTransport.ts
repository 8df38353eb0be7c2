/*
 * Wraps the voice client so that a call over it looks like any other: its callbacks become voice
 * events, and its controls go through the shared switches. A transport starts unconnected;
 * connecting claims the phone's voice session, races the start against errors and a time limit,
 * and then begins to report levels. Closing silences the events at once, and a start still under
 * way is ended when it arrives.
 */
import { WylaError } from "@/companion/client/wylaError";
import { NativeOperationTimeoutError, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { loadElevenLabs, type Conversation, type ConversationOptions } from "@/platform/elevenLabs";
import { claimVoiceSession } from "./claimVoiceSession";
import { createStartSignal } from "./createStartSignal";
import { createVoiceSwitches, LEVELS_INTERVAL_MS } from "./createVoiceSwitches";
import { microphoneFailure } from "./ensureMicrophone";
import type { ElevenLabsTransport, OnVoiceEvent } from "./voiceTransport";

export const CONNECT_TIMEOUT_MS = 8000;
const END_LIMIT_MS = 5000;
/** Its messages come whole. Dated so far apart, each becomes a row of its own in the transcript. */
const MESSAGE_SPACING_MS = 2000;

/** Loads the client ahead, so that a call need not wait for it. */
export function warmElevenLabs(): void {
  loadElevenLabs().catch(() => undefined);
}

/** A call over the second voice service, with the same events as one over WebRTC. */
export async function createElevenLabsTransport(
  onEvent: OnVoiceEvent,
  onFailure: () => void,
  loadSdk = loadElevenLabs,
): Promise<ElevenLabsTransport> {
  const sdk = await loadSdk();
  if (!sdk) throw new WylaError("update");

  // Null until connected and again after closing. Switches thrown meanwhile reach no device, which
  // is why connecting applies the mute itself.
  let running: { conversation: Conversation; end(): Promise<void> } | null = null;
  let levelTimer: ReturnType<typeof setInterval> | undefined;
  let isClosed = false;
  let closing: Promise<void> | undefined;
  let isConnected = false;
  let messages = 0;

  const emit: OnVoiceEvent = (event) => void (isClosed || onEvent(event));
  const switches = createVoiceSwitches({
    setMicrophone: (on) => running?.conversation.setMicMuted(!on),
    setOutput: (on) => running?.conversation.setVolume({ volume: on ? 1 : 0 }),
    emit,
  });

  // Until the connection stands, an error or a disconnect fails the start; afterwards a disconnect
  // is either his goodbye or a failure of the call.
  const callbacks = (failStart: () => void) =>
    ({
      onConnect: () => void (isConnected = true),
      onDisconnect({ reason }) {
        if (isClosed) return;
        if (!isConnected) failStart();
        else if (reason === "agent") emit({ type: "session.closed" });
        else onFailure();
      },
      // Later on, a lasting fault arrives as a disconnect.
      onError: () => void (isConnected || failStart()),
      onMessage({ message, role }) {
        if (isClosed || !message.trim()) return;
        messages += 1;
        if (role === "user") switches.noteUserSpeech();
        // Counted, not measured: the second message runs from 4000 to 4001 ms, whenever it came.
        const at = messages * MESSAGE_SPACING_MS;
        const type = role === "user" ? "session.input_transcript.delta" : "session.output_transcript.delta";
        emit({ type, delta: message, start_ms: at, end_ms: at + 1, event_id: `el:${messages}` });
      },
      onModeChange({ mode }) {
        // He may still be sending speech after an interruption, but with the output silenced he
        // must not appear to speak.
        const speaks = mode === "speaking" && !switches.isInterrupted();
        emit({ type: speaks ? "output_audio_buffer.started" : "output_audio_buffer.stopped" });
      },
    }) satisfies Partial<ConversationOptions>;

  return {
    async connect(conversationToken, voiceId, tts = {}) {
      if (isClosed) throw new Error("Closed");
      const failure = createStartSignal<never>();
      // Claimed before the start, so that an older call letting go in the meantime does not stop
      // the session under this one.
      const letGo = claimVoiceSession(sdk);
      const leaveSession = () => letGo().catch(() => undefined);
      const starting = sdk.startSession({
        conversationToken,
        connectionType: "webrtc",
        overrides: { tts: { voiceId, ...tts } },
        ...callbacks(() => failure.reject(new Error("ElevenLabs start failed"))),
      });
      async function end(conversation: Conversation) {
        // Limited in time and with errors swallowed, so that a conversation that will not end
        // cannot keep the claim on the voice session.
        await waitForNativeOperation(conversation.endSession(), { timeoutMs: END_LIMIT_MS }).catch(
          () => undefined,
        );
        await leaveSession();
      }

      const conversation = await waitForNativeOperation(Promise.race([starting, failure.promise]), {
        timeoutMs: CONNECT_TIMEOUT_MS,
      }).catch(async (error) => {
        // A start cannot be called off: it is ended when it comes.
        void starting.then(end, leaveSession);
        // A late conversation lets go once more after it has ended. That is allowed, and stops the
        // session only if no newer call claims it.
        await leaveSession();
        throw error instanceof NativeOperationTimeoutError
          ? new WylaError("timeout")
          : microphoneFailure(error);
      });
      // Set before anything else, since the user may have changed the mute while connecting, and a
      // closed call must not listen.
      conversation.setMicMuted(isClosed || switches.isMuted());
      // A close during the start found nothing running to end, so the conversation is ended here.
      if (isClosed) {
        await end(conversation);
        throw new Error("Closed");
      }
      running = { conversation, end: () => end(conversation) };
      levelTimer = setInterval(
        () => switches.reportLevels(conversation.getInputVolume(), conversation.getOutputVolume()),
        LEVELS_INTERVAL_MS,
      );
    },
    mute: switches.mute,
    interrupt: switches.interrupt,
    resumeOutput: switches.resumeOutput,
    close() {
      isClosed = true;
      clearInterval(levelTimer);
      // Kept, so that a second close waits for the same ending and does not end the conversation
      // twice.
      closing ??= running?.end() ?? Promise.resolve();
      running = null;
      return closing;
    },
  };
}
