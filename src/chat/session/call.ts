import type { VoiceTransport } from "@/chat/call/voiceTransport";
import type { Guards } from "@/chat/commands/contextGuards";
import type { CallStatus, WylaSession } from "@/chat/engine/chatEngine";
import type { Transcript } from "@/chat/engine/transcript";
import { wylaRequest } from "@/companion/client/wylaRequest";
import { randomId } from "@/core/hash";
import { asArray, asFields, asFinite, asInteger, asString, type Fields } from "@/core/parse";
import { createSignal } from "@/core/state/signal";
import { createCallAudio } from "./createCallAudio";
import { LiveTranscript } from "./liveTranscript";
import { QuickHelpWindow } from "./quickHelpWindow";

/** After a delegation has called a function, its plan is on the way for about so long. */
export const PLAN_EXPECTED_MS = 12_000;

export type Call = ReturnType<typeof createCall>;

/** All that one call owns. A late step of an old call finds its own `isOver`, and can touch no newer one. */
export function createCall(intention: string, muted: boolean, now: number) {
  const clientId = randomId();
  return {
    clientId,
    intention,
    startedAt: now,
    isOver: createSignal(false),
    audio: createCallAudio(),
    transport: null as VoiceTransport | null,
    session: null as { id: string; token: string } | null,
    /** A dialog of the system may be in front of the app. */
    isInNativeStep: false,
    isReady: false,
    muted,
    /** The balance has run out: he only finishes his sentence. */
    isSpent: false,
    isReconnecting: false,
    status: "listening" as Extract<CallStatus, "listening" | "speaking" | "thinking">,

    window: new QuickHelpWindow(),
    lastActivityAt: now,
    lastLoudAt: 0,
    isUserSpeaking: false,
    isCompanionSpeaking: false,
    hasTurn: false,
    hasRunCommand: false,
    /** A page was opened behind the chat, which gives way to it when the talk has faded. */
    hasOpenedPage: false,

    live: new LiveTranscript(clientId),
    /** What the user has said: the only words that can ask for a plan. */
    userRows: createSignal<Transcript>([]),
    guards: {} as Guards,

    delegations: new Set<string>(),
    plansAtWork: 0,
    workingUntil: 0,
    isServiceWorking: false,
  };
}

export function isWorking(call: Call, now: number): boolean {
  return (
    call.delegations.size > 0 || call.plansAtWork > 0 || call.isServiceWorking || now < call.workingUntil
  );
}

/** A request under the call's session, which it has by then. */
export async function askSession(call: Call, step: string, body?: object, timeoutMs?: number) {
  const { id, token } = call.session!;
  const path = `/sessions/${encodeURIComponent(id)}/${step}`;
  return parseSession(await wylaRequest(path, token, "POST", body, timeoutMs), id);
}

export function deleteSession({ id, token }: NonNullable<Call["session"]>, reason?: "silence") {
  return wylaRequest(
    `/sessions/${encodeURIComponent(id)}${reason ? `?reason=${reason}` : ""}`,
    token,
    "DELETE",
  );
}

export function parseSession(answer: Fields, id: string): WylaSession {
  const written = asFields(answer.written);
  const writtenText = asString(written?.text);
  return {
    id,
    remaining: asInteger(answer.remaining),
    used: asInteger(answer.used) ?? 0,
    ended: answer.ended === true,
    reason: asString(answer.reason),
    secondsLeft: asFinite(answer.secondsLeft) ?? undefined,
    working: answer.working === true,
    plans: asArray(answer.plans) ?? undefined,
    written: writtenText === null ? undefined : { id: String(written?.id), text: writtenText },
    text: asString(answer.text) ?? undefined,
  };
}
