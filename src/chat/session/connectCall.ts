/*
 * Opens a voice call in a fixed order: wallet, identity, sound, session, transport and at last the
 * service's "ready". The call may end during any wait, so each result is followed by a check that
 * throws once it is over. The session and the transport are stored on the call as soon as they
 * exist. One of two transports is used, depending on the wallet's reply and the session's answer,
 * and WebRTC can fall back to a shorter context.
 */
import { createElevenLabsTransport } from "@/chat/call/createElevenLabsTransport";
import { createVoiceTransport } from "@/chat/call/createVoiceTransport";
import {
  type ElevenLabsStart,
  parseLiveStart,
  parseVoiceStart,
  prefersElevenLabs,
} from "@/chat/call/voiceStart";
import type { OnVoiceEvent, VoiceTransport } from "@/chat/call/voiceTransport";
import { contextGuards } from "@/chat/commands/contextGuards";
import { serializedWylaManifest } from "@/chat/declarations/wylaManifest";
import type { ChatCore, Task } from "@/chat/engine/chatCore";
import type { Transcript } from "@/chat/engine/transcript";
import { wylaRequestContext } from "@/chat/workflow/requestContext";
import { ensureIdentity } from "@/companion/client/ensureIdentity";
import { WylaError } from "@/companion/client/wylaError";
import { wylaRequest } from "@/companion/client/wylaRequest";
import type { Fields } from "@/core/parse";
import { getAppActivity } from "@/platform/appState";
import { askSession, type Call, deleteSession, parseSession } from "./call";
import { legacyRoundContext } from "./legacyRoundContext";

const WALLET_AGE_MS = 60_000;
const PROTOCOL = "live-v1";

export interface Connection {
  task: Task;
  dialogue: Transcript;
  previousExchange: string;
  /** Shared by all calls: once the service has refused the full round, it gets the short one. */
  service: { isLegacy: boolean };
  onEvent: OnVoiceEvent;
  onFailure(): void;
  end(): void;
}

/**
 * Takes a call from the wallet's check to the service's "ready". Once the call is over, the next step
 * throws, and what arrives too late for the call's end is let go here.
 */
export async function connectCall(core: ChatCore, call: Call, connection: Connection): Promise<void> {
  const { task, service, onEvent, onFailure } = connection;

  function goOn(): void {
    if (call.isOver.get()) throw new Error("Closed");
  }
  // Does not cancel the work: it runs to its end, and only what would follow is stopped.
  async function step<T>(work: Promise<T>): Promise<T> {
    const result = await work;
    goOn();
    return result;
  }

  const wallet = await step(core.readWallet(WALLET_AGE_MS));
  // The stage is set before its work begins, so after a failure it still names the step that
  // failed.
  task.stage = "identity";
  const token = await step(ensureIdentity());
  task.stage = "start";
  // An unknown balance, null, is let through; only a known one of zero or less is refused.
  if (wallet.balance !== null && wallet.balance <= 0) throw new WylaError("balance");
  // A muted call may start without voice in the wallet, but the protocol must match in either
  // case.
  if ((!call.muted && !wallet.voice) || wallet.reply.protocol !== PROTOCOL)
    throw new WylaError("unavailable");
  // The sound is taken before a session is opened, so a busy device fails without leaving a
  // session behind.
  await step(call.audio.take(connection.end));
  // False without controls; spreading it into the request then adds nothing.
  const commandFields = wallet.reply.controls === 1 && (await step(describeCommands()));
  const context = { ...core.surface.round.get(), previousExchange: connection.previousExchange };

  const start =
    prefersElevenLabs(wallet.reply) && parseVoiceStart(await openSession({ voice: "elevenlabs", context }));
  if (start && start.provider === "elevenlabs") await connectElevenLabs(start);
  else await connectWebRtc();

  task.stage = "ready";
  // Needs the session that openSession has stored on the call.
  const ready = await step(
    askSession(call, "ready", { timing: { micReadyMs: core.now() - call.startedAt } }),
  );
  // Noted before the throw, so the call keeps the reason. An end for another reason counts as a
  // lost connection.
  call.isSpent = ready.ended && ready.reason === "balance";
  if (ready.ended) throw new WylaError(call.isSpent ? "balance" : "connection");

  async function describeCommands() {
    const appContext = await wylaRequestContext(undefined, connection.dialogue);
    // The guards come from the very context the service receives, so later plans are held to what
    // it was shown.
    call.guards = contextGuards(JSON.parse(appContext));
    const manifest = wallet.reply.manifest === 1 && { manifest: serializedWylaManifest() };
    return { controls: 1, workflow: 2, appContext, ...manifest };
  }

  /** A session is the call's from its id on, whatever else is wrong with the answer: it must be deleted. */
  async function openSession(body: object): Promise<Fields> {
    const answer = await wylaRequest("/sessions", token, "POST", {
      ...body,
      protocol: PROTOCOL,
      ...commandFields,
    });
    const session = typeof answer.id === "string" && answer.id ? { id: answer.id, token } : null;
    // The call does not hold this session yet, so the local copy is used. A failed deletion is
    // recorded and does not replace the "Closed" error.
    if (session && call.isOver.get()) deleteSession(session).catch((error) => core.record(error, "end"));
    goOn();
    call.session = session;
    if (session) core.set({ call: parseSession(answer, session.id) });
    return answer;
  }

  async function keep<Transport extends VoiceTransport>(created: Promise<Transport>): Promise<Transport> {
    const transport = await created;
    if (call.isOver.get()) transport.close().catch(() => undefined);
    goOn();
    // Stored before it connects, so the transport can be reached through the call while that is
    // still under way.
    return (call.transport = transport);
  }

  /** Leaving the app ends no call during such a step, so it is looked at afterwards. */
  async function nativeStep<T>(work: () => Promise<T>): Promise<T> {
    call.isInNativeStep = true;
    // The flag is cleared after a failure too, or the call would seem to stay in the native step.
    const result = await work().finally(() => (call.isInNativeStep = false));
    if (getAppActivity() === "background") connection.end();
    goOn();
    return result;
  }

  function connectElevenLabs({ token: conversationToken, voiceId, tts }: ElevenLabsStart) {
    // Connecting belongs to the native step here; with WebRTC only the creation of the transport
    // does.
    return nativeStep(async () => {
      const transport = await keep(createElevenLabsTransport(onEvent, onFailure));
      await transport.connect(conversationToken, voiceId, tts);
    });
  }

  async function connectWebRtc() {
    const transport = await nativeStep(() => keep(createVoiceTransport(onEvent, onFailure)));
    const sdp = await step(transport.offer());
    // A function, so that the second try reads the changed isLegacy and sends the same offer with
    // the short context.
    const open = () =>
      openSession({ sdp, context: service.isLegacy ? legacyRoundContext(context) : context });
    const answer = await open().catch((error: unknown) => {
      // Only "invalid" leads to a second try, and only while the full context was in use. The
      // second try has no catch, so its error ends the connecting.
      if (service.isLegacy || !(error instanceof WylaError && error.code === "invalid")) throw error;
      service.isLegacy = true;
      goOn();
      return open();
    });
    await step(transport.answer(parseLiveStart(answer).sdp));
  }
}
