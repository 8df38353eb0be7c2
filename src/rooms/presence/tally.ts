import type { LakeGlow, LakeView } from "@/rooms/contract/lake";

/** What one session has gathered from the lake. */
export interface PresenceTally {
  sessionId: string | null;
  /** In the order of first sight. */
  companions: readonly string[];
  received: readonly LakeGlow[];
}

export const EMPTY_TALLY: PresenceTally = { sessionId: null, companions: [], received: [] };

const glowKey = ({ at, title }: LakeGlow) => `${at}|${title ?? ""}`;
const extended = <T>(list: readonly T[], more: T[]) => (more.length > 0 ? [...list, ...more] : list);

/** Gives the same tally back when the reading holds nothing new. */
export function tallyReading(
  tally: PresenceTally,
  sessionId: string,
  { self, near, glows }: LakeView,
): PresenceTally {
  const base = tally.sessionId === sessionId ? tally : { ...EMPTY_TALLY, sessionId };
  if (self.sessionId !== sessionId) return base;
  const seen = new Set(near.map(({ pid }) => pid));
  const met = [...seen].filter((pid) => pid !== self.pid && !base.companions.includes(pid));
  const known = new Set(base.received.map(glowKey));
  const arrived = glows.filter((glow) => !known.has(glowKey(glow)));
  if (met.length + arrived.length === 0) return base;
  return {
    sessionId,
    companions: extended(base.companions, met),
    received: extended(base.received, arrived),
  };
}
