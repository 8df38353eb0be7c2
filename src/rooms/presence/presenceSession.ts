/*
 * Carries one presence session from start to end as the timer moves. On each `react`,
 * `followTimer` starts a session, reports a change or marks it as stopped; then `awaitOutcome`
 * ends a stopped one, and `beating` repeats the last report while the app is in front. They share
 * `session`, which `keep` also writes to storage, `lastReport`, which tells what the service was
 * last sent, and `stoppedAt`. `load` has to finish before the timer is followed, or a stored
 * session would be passed over for a new one.
 */
import { createShared } from "@/core/async/shared";
import { type Clock, repeatEvery } from "@/rooms/client/clock";
import type { PresenceApi } from "@/rooms/client/presenceApi";
import { isFinalRefusal, RoomApiError } from "@/rooms/client/RoomApiError";
import type { PresenceIntention } from "@/rooms/contract/presence";
import type { PresenceState } from "@/rooms/contract/vocabulary";
import type { RoomStorage } from "@/rooms/service/roomStorage";
import type { StoredPresence } from "@/rooms/service/storedPresence";
import { backoffDelay, retryAfterOf } from "./backoff";
import { lakePlaceKey } from "./lakePlaceKey";
import { lakeKeyOf, type LakePresenceInputs, type PresenceCompletion, roomOf } from "./lakePresence";
import {
  advanceFocusClock,
  type FocusClock,
  focusedSecondsAt,
  presenceEndsAt,
  presenceStateFor,
  type PresenceTimer,
  shouldStartPresence,
} from "./presenceClock";
import { createReaction } from "./reaction";

export const BEAT_MS = 60_000;
export const COMPLETION_WAIT_MS = 3000;
export const OUTCOME_WAIT_MS = 60_000;
const MINUTE_MS = 60_000;
const START_RETRY_BASE_MS = 30_000;
const LEAST_BEAT_GAP_MS = 5000;

interface Parts {
  api: PresenceApi;
  stored: RoomStorage["presence"];
  clock: Clock;
  reportFirstSession: (room: string) => Promise<void>;
  inputs: () => LakePresenceInputs;
  onChange: () => void;
}

const ignore = () => undefined;

/**
 * These errors mean that the service no longer has the session. After any other failed beat the
 * session is kept, and a later beat tries again.
 */
function isGone(error: unknown): boolean {
  if (!(error instanceof RoomApiError)) return false;
  return [404, 410].includes(error.status) || ["session_not_found", "not_present"].includes(error.code);
}

function stateOf(inputs: LakePresenceInputs): PresenceState | null {
  return lakeKeyOf(inputs) ? presenceStateFor(inputs.timer) : null;
}

function intentionOf({ intention }: LakePresenceInputs) {
  const text = intention?.text?.trim();
  // A key wins over text, and text of nothing but spaces counts as no intention.
  if (intention?.key) return { key: intention.key };
  return text ? { text } : undefined;
}

function isCountingUp({ phase, status, phaseEndsAt }: PresenceTimer) {
  return phase === "focus" && status === "running" && phaseEndsAt === null;
}

/** A session whose cycle is over still fits: it waits for its outcome. */
function fits(
  { mode, room, cycleKey }: Pick<StoredPresence, "mode" | "room" | "cycleKey">,
  inputs: LakePresenceInputs,
) {
  if (lakePlaceKey(mode, room) !== lakeKeyOf(inputs)) return false;
  // With no state to report, the cycle key is not compared; once a new cycle runs, a session from
  // the old one no longer fits.
  return stateOf(inputs) === null || cycleKey === inputs.timer.cycleKey;
}

/**
 * The user's own light. It follows the timer and is never waited for. Each step compares the timer
 * with what was last reported, so that running it again sends nothing.
 */
export function createPresenceSession({ api, stored, clock, reportFirstSession, inputs, onChange }: Parts) {
  const ending = createReaction();
  const beating = createReaction();
  let isLoaded = false;
  let session: StoredPresence | null = null;
  let focusClock: FocusClock | null = null;
  /** Where the running stretch of focus was planned to end; a timer that counts up has no such end. */
  let focusEndsAt: number | null = null;
  let lastReport: { at: number; state: PresenceState; endsAt: number | null } | null = null;
  /** When the cycle stopped, while the end waits for an outcome. */
  let stoppedAt: number | null = null;
  let shared: PresenceIntention | null = null;
  let glowedPids: readonly string[] = [];
  let isStarting = false;
  let startFailures = 0;
  let cancelRetry: (() => void) | null = null;
  // Before the first end there is nothing to tell, so `whenEnded` resolves at once.
  let tellEnd = async () => true;

  function show(next: StoredPresence | null) {
    session = next;
    focusClock = next && { focusSince: next.focusSince, focusedMs: next.focusedMs };
  }

  function keep(next: StoredPresence | null) {
    show(next);
    stored.write(next).catch(ignore);
  }

  function drop() {
    stoppedAt = focusEndsAt = lastReport = shared = null;
    glowedPids = [];
    keep(null);
  }

  function end(ended: StoredPresence, { outcome, focusSeconds }: Partial<PresenceCompletion> = {}) {
    // The light goes out here before the service has answered. `ended` still holds the id and the
    // focused time that the request needs.
    drop();
    const seconds = focusSeconds ?? focusedSecondsAt(ended, clock.now());
    let isTold = false;
    // Once `isTold` is true, further calls send nothing. An error for which `isFinalRefusal` gives
    // true counts as told, since sending it again would be pointless.
    tellEnd = createShared(
      async () => (isTold ||= await api.end(ended.sessionId, seconds, outcome).catch(isFinalRefusal)),
    );
    void tellEnd();
  }

  function beat({ sessionId }: StoredPresence, state: PresenceState, endsAt: number | null) {
    // Noted before the answer, so that the next `react` does not send the same report again. A
    // beat that fails is made good by the next repeat.
    lastReport = { at: clock.now(), state, endsAt };
    api.beat(sessionId, state, endsAt).catch((error: unknown) => {
      // The answer may come after another session has begun, and that one must not be dropped for
      // it.
      if (!isGone(error) || session?.sessionId !== sessionId) return;
      drop();
      onChange();
    });
  }

  async function start(given: LakePresenceInputs, cycleKey: number, endsAt: number | null) {
    const { privacy, timer } = given;
    const room = roomOf(given);
    const place = { mode: room ? "room" : "together", room, cycleKey } as const;
    isStarting = true;
    if (room) reportFirstSession(room).catch(ignore);
    try {
      const { sessionId, intention } = await api.start({
        endsAt: endsAt ?? clock.now() + timer.focusMinutes * MINUTE_MS,
        focusMinutes: timer.focusMinutes,
        hideIntention: privacy.hideIntention,
        hideName: privacy.hideName,
        intention: intentionOf(given),
        mode: place.mode,
        room: room ?? undefined,
      });
      startFailures = 0;
      // The inputs are read afresh, because the timer or the place may have changed during the
      // request.
      if (stateOf(inputs()) && fits(place, inputs())) {
        const now = clock.now();
        // `endsAt` is kept as the timer gave it, even when null and a computed end was sent. The
        // next comparison then finds no difference and sends no needless beat.
        lastReport = { at: now, state: "focus", endsAt };
        shared = intention;
        keep({ ...place, focusSince: now, focusedMs: 0, sessionId, state: "focus", version: 1 });
      } else {
        // The user has moved on while the answer was under way.
        api.end(sessionId, 0).catch(ignore);
      }
    } catch (error) {
      // While `cancelRetry` is set, `followTimer` starts nothing. The callback clears it and calls
      // `onChange`, so that a start can be tried again.
      cancelRetry = clock.after(backoffDelay(START_RETRY_BASE_MS, startFailures, retryAfterOf(error)), () => {
        cancelRetry = null;
        onChange();
      });
      startFailures += 1;
    }
    isStarting = false;
    onChange();
  }

  /** An app that slept through the end of a round must not count the hours since as focus. */
  function stopClockAtRoundEnd({ timer }: LakePresenceInputs, now: number) {
    if (session?.focusSince == null || !timer.ready || isCountingUp(timer)) return;
    // A session loaded from storage has no `focusEndsAt`, so the planned length stands in. If a
    // 25-minute round began at 9:00 and the app wakes at 12:00, the clock is stopped as of 9:25
    // and adds at most 25 minutes, not 180.
    const roundEnd = focusEndsAt ?? session.focusSince + timer.focusMinutes * MINUTE_MS;
    if (now > roundEnd) keep({ ...session, ...advanceFocusClock(session, "break", roundEnd) });
  }

  function followTimer(given: LakePresenceInputs) {
    const { timer } = given;
    const now = clock.now();
    const state = stateOf(given);
    const endsAt = state && presenceEndsAt(timer, state, now);
    // This comes first: it needs the old round's `focusEndsAt`, which is replaced below, and an
    // `end` on the next line must count the corrected time.
    stopClockAtRoundEnd(given, now);
    if (session && !fits(session, given)) end(session);
    // When the planned end has passed, `endsAt` is null and the earlier end is kept. Infinity
    // keeps a timer that counts up from ever reaching its round's end.
    if (state === "focus") focusEndsAt = isCountingUp(timer) ? Infinity : (endsAt ?? focusEndsAt);

    if (!session) {
      const mayStart = shouldStartPresence(state) && !isStarting && !cancelRetry;
      if (mayStart && timer.cycleKey !== null) void start(given, timer.cycleKey, endsAt);
    } else if (state) {
      // Home shows a cycle's last round for a moment longer, and that has no new end to tell.
      const isOver = timer.phaseEndsAt !== null && timer.phaseEndsAt <= now;
      const isNews = lastReport?.state !== state || (lastReport.endsAt !== endsAt && !isOver);
      // A cycle that goes on after a stop may have the same state and end as before. That is no
      // news to the service, but the clock was halted at the stop and has to run again.
      if (isNews || stoppedAt !== null)
        keep({ ...session, ...advanceFocusClock(session, state, now), state });
      if (isNews) beat(session, state, endsAt);
      stoppedAt = null;
    } else if (timer.ready && stoppedAt === null) {
      // The focus clock halts now, so the wait for an outcome is not counted as focus. The session
      // itself stays lit until `awaitOutcome` ends it.
      stoppedAt = now;
      keep({ ...session, ...advanceFocusClock(session, "break", now) });
    }
  }

  function awaitOutcome(completion: PresenceCompletion | null | undefined) {
    if (session && stoppedAt !== null && completion?.answered) end(session, completion);
    // Watching whether a completion is there restarts the wait when the question appears. The wait
    // is measured from `stoppedAt`: a question that comes after 2 seconds leaves 58 of the 60, not
    // a full minute more.
    ending.watch([stoppedAt, !completion], () => {
      if (stoppedAt === null) return;
      const wait = completion ? OUTCOME_WAIT_MS : COMPLETION_WAIT_MS;
      return clock.after(Math.max(0, stoppedAt + wait - clock.now()), () => {
        // Time ran out without an answer, so no outcome is sent. The completion's seconds are used
        // if it has them, otherwise those of the focus clock.
        if (session) end(session, { focusSeconds: inputs().completion?.focusSeconds });
        onChange();
      });
    });
  }

  function repeatBeat() {
    // Coming to the front restarts the beating, and the gap keeps quick switches from sending a
    // beat each time. A stopped session is not repeated, as its last state is no longer true.
    if (session && lastReport && stoppedAt === null && clock.now() - lastReport.at >= LEAST_BEAT_GAP_MS) {
      beat(session, lastReport.state, lastReport.endsAt);
    }
  }

  return {
    async load() {
      const found = await stored.read().catch(() => null);
      // Should `load` run twice, the slower read must not replace a session that has moved on
      // since.
      if (isLoaded) return;
      isLoaded = true;
      show(found);
      // The stored state counts as already reported, but the end is not known. A running timer
      // with a planned end therefore differs from it and is reported on the first `react`.
      lastReport = found && { at: 0, state: found.state, endsAt: null };
      onChange();
    },

    react(isInFront: boolean) {
      const given = inputs();
      if (isLoaded && given.ready) followTimer(given);
      awaitOutcome(given.completion);
      // Until the timer has been heard, a stored session's state is only what was once true.
      const mayBeat = isInFront && given.ready && given.timer.ready;
      // The session id is read after `followTimer` and `awaitOutcome` have run, so a session that
      // has just ended or been replaced stops the old repetition.
      beating.watch([mayBeat, session?.sessionId], () => {
        if (!mayBeat || !session) return;
        repeatBeat();
        return repeatEvery(clock, BEAT_MS, () => {
          repeatBeat();
          onChange();
        });
      });
    },

    id: () => session?.sessionId ?? null,
    /** Resolves once the service has answered the last end; one that got lost is sent again. */
    whenEnded: async () => (await tellEnd()) || tellEnd(),
    shown: () => ({
      lit: session !== null,
      state: session && (stateOf(inputs()) ?? session.state),
      focusClock,
      shared,
      glowedPids,
    }),

    async glow(pid: string): Promise<boolean> {
      if (!session || glowedPids.includes(pid)) return false;
      const sending = api.glow(session.sessionId, pid).catch(() => false);
      // The glow shows before the service answers, which also turns away a second tap on the same
      // person. A failure takes it back, so that it can be tried again.
      glowedPids = [...glowedPids, pid];
      onChange();
      if (await sending) return true;
      glowedPids = glowedPids.filter((other) => other !== pid);
      onChange();
      return false;
    },

    /** The session itself stays, for the next start of the app to go on with. */
    stop() {
      ending.stop();
      beating.stop();
      cancelRetry?.();
      cancelRetry = null;
    },
  };
}
