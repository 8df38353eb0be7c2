import type { RoundContext } from "@/companion/store/chatShare";

/** For a service that refuses fields it does not know. */
export function legacyRoundContext(context: RoundContext): RoundContext {
  const { intention, phase, status, elapsed, remaining, round, tone } = context;
  return { intention, phase, status, elapsed, remaining, round, tone };
}
