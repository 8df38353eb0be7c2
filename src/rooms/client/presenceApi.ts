/*
 * Turns a focus session's presence into calls on the service. A start and a lake view go through
 * `identity.authorized`, which may create the identity, whereas whatever follows a start goes
 * through `identity.existing`, which never does. The bare count is sent without a token. Each
 * answer passes a contract parser before the caller gets it.
 */
import { parseLakeCount, parseLakeView } from "@/rooms/contract/lake";
import { parseOk, parsePresenceStart } from "@/rooms/contract/presence";
import type { PresenceMode, PresenceState, ReportReason } from "@/rooms/contract/vocabulary";
import type { Identity } from "./identity";
import type { Send } from "./sender";

export interface LakePlace {
  mode: PresenceMode;
  room?: string;
}

export interface PresenceStartBody extends LakePlace {
  endsAt: number;
  focusMinutes: number;
  hideIntention: boolean;
  hideName: boolean;
  intention?: { key: string } | { text: string };
}

/**
 * A room given with another mode is ignored; with mode "room" and none given, the query ends in an
 * empty `room=`.
 */
function lakePath({ mode, room = "" }: LakePlace): string {
  return mode === "room" ? `/lake?mode=room&room=${encodeURIComponent(room)}` : "/lake?mode=together";
}

export type PresenceApi = ReturnType<typeof createPresenceApi>;

export function createPresenceApi(send: Send, identity: Identity) {
  /** What follows a start has no meaning for a new identity. */
  async function followUp(name: string, body: object): Promise<true> {
    // Without a held or stored token this rejects with the 401 `identity` error, and nothing is
    // sent.
    return parseOk(await identity.existing(`/presence/${name}`, { method: "POST", body }), name);
  }

  return {
    start: (body: PresenceStartBody) =>
      identity.authorized("/presence/start", { method: "POST", body }).then(parsePresenceStart),
    // JSON leaves out undefined fields, so a null `endsAt` is not sent, though 0 would be.
    beat: (sessionId: string, state: PresenceState, endsAt?: number | null) =>
      followUp("beat", { sessionId, state, endsAt: endsAt ?? undefined }),
    // Here `||` leaves out an empty outcome as well as null.
    end: (sessionId: string, focusedSeconds: number, outcome?: string | null) =>
      followUp("end", { focusedSeconds, sessionId, outcome: outcome || undefined }),
    glow: (sessionId: string, to: string) => followUp("glow", { sessionId, to }),
    greet: (sessionId: string, to: readonly string[]) => followUp("greet", { sessionId, to }),
    hide: (pid: string) => followUp("hide", { pid }),
    report: (pid: string, reason: ReportReason) => followUp("report", { pid, reason }),
    lake: (place: LakePlace) => identity.authorized(lakePath(place)).then(parseLakeView),
    count: () => send("/lake/count").then(parseLakeCount),
  };
}
