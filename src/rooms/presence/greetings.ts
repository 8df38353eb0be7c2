/*
 * Gathers who was near the user during a session and lets the user greet them. `react` folds each
 * lake view into `tally`, `greet` sends to the companions held there, and `shown` combines the
 * tally, the last attempt and the told counts for display. The tally stays as it is until `react`
 * gets another session id, so companions can still be greeted once their session is over.
 */
import type { PresenceApi } from "@/rooms/client/presenceApi";
import type { LakeGreeting, LakeView } from "@/rooms/contract/lake";
import type { GreetStatus } from "./lakePresence";
import { EMPTY_TALLY, tallyReading } from "./tally";

/** How long after a session its companions may be greeted. */
export const GREET_OFFER_MS = 540_000;
export const GREET_TARGETS = 24;
const MOST_TOLD_SESSIONS = 10;

/** Who kept the user company, and the greetings that pass between them afterwards. */
export function createGreetings(api: PresenceApi, onChange: () => void) {
  const told = new Map<string, number>();
  let tally = EMPTY_TALLY;
  let attempt: { sessionId: string; status: GreetStatus } | null = null;

  // An attempt made for an earlier session reads as "idle", so it does not block greeting the
  // companions of the present one.
  const status = () => (attempt && attempt.sessionId === tally.sessionId ? attempt.status : "idle");
  const isNews = ({ count, sessionId }: LakeGreeting) => count > (told.get(sessionId) ?? 0);

  return {
    react(sessionId: string | null, view: LakeView | null) {
      if (sessionId && view) tally = tallyReading(tally, sessionId, view);
    },

    shown(view: LakeView | null) {
      const greetingCount = view?.greeting ?? null;
      return {
        received: tally.received,
        companions: tally.companions.length,
        greetStatus: status(),
        greeting: greetingCount && isNews(greetingCount) ? greetingCount : null,
        greetingCount,
      };
    },

    async greet(): Promise<boolean> {
      const { sessionId, companions } = tally;
      // A "failed" attempt passes this check and may be made again.
      if (!sessionId || companions.length === 0 || status() === "sending" || status() === "sent")
        return false;
      const own: typeof attempt = { sessionId, status: "sending" };
      attempt = own;
      onChange();
      const isSent = await api.greet(sessionId, companions.slice(0, GREET_TARGETS)).catch(() => false);
      own.status = isSent ? "sent" : "failed";
      onChange();
      return isSent;
    },

    markGreetingTold(greeting: LakeGreeting) {
      if (!isNews(greeting)) return;
      // A Map keeps a key's old position when it is set again. Deleting it first moves the session
      // to the end, so the first key is the one told longest ago.
      told.delete(greeting.sessionId);
      told.set(greeting.sessionId, greeting.count);
      if (told.size > MOST_TOLD_SESSIONS) told.delete([...told.keys()][0]!);
      onChange();
    },
  };
}
