/*
 * Asks the service what the lake shows and holds the answers for display. `react` reads the inputs
 * and drives three reactions: one polls the current lake or, off it, the bare count; one picks a
 * cached view when the place changes; one keeps the together lake's reading fresh from elsewhere.
 * Answers land in `cache`, `view`, `totalNow` and `countsSelf`, which `shown` hands out. Raising
 * `deletions` makes all three run again, while `refreshes` restarts the polling alone.
 */
import type { Clock } from "@/rooms/client/clock";
import type { PresenceApi } from "@/rooms/client/presenceApi";
import { RoomApiError } from "@/rooms/client/RoomApiError";
import type { LakeView } from "@/rooms/contract/lake";
import { isEntrance, lakePlaceKey } from "./lakePlaceKey";
import { type LakeEntrance, lakeKeyOf, type LakePresenceInputs, roomOf } from "./lakePresence";
import { poll } from "./poll";
import { createReaction } from "./reaction";

export const LAKE_POLL_MS = 15_000;
export const LAKE_CYCLE_POLL_MS = 30_000;
export const COUNT_POLL_MS = 60_000;
export const READING_FRESH_MS = 75_000;

const GONE_CODES = ["archived", "banned", "not_found"];

interface Parts {
  api: PresenceApi;
  clock: Clock;
  inputs: () => LakePresenceInputs;
  onChange: () => void;
  whenEnded: () => Promise<unknown>;
}

/** Keeps the picture of the lake current while home is in sight. */
export function createLakeReadings({ api, clock, inputs, onChange, whenEnded }: Parts) {
  const polling = createReaction();
  const showing = createReaction();
  const prefetching = createReaction();
  const cache = new Map<string, { view: LakeView; at: number }>();
  let view: LakeView | null = null;
  let totalNow: number | null = null;
  let countsSelf = false;
  let entrance: LakeEntrance | null = null;
  let entrances = 0;
  let lastPlaceKey: string | null | undefined;
  let refreshes = 0;
  let hadIdentity = false;
  let deletions = 0;

  // A key without a reading is infinitely old: it fails the freshness test, and the prefetch asks
  // for it at once. A together reading that is 20 seconds old makes the prefetch wait the
  // remaining 40.
  const ageOf = (key: string) => clock.now() - (cache.get(key)?.at ?? -Infinity);

  function pollLake(key: string, room: string | null, isInCycle: boolean) {
    return poll(clock, {
      everyMs: isInCycle ? LAKE_CYCLE_POLL_MS : LAKE_POLL_MS,
      ask: () => api.lake(room ? { mode: "room", room } : { mode: "together" }),
      onAnswer(reading) {
        cache.set(key, { view: reading, at: clock.now() });
        view = reading;
        totalNow = reading.totalNow;
        countsSelf = reading.self.sessionId !== null;
        onChange();
      },
      onFailure(error) {
        // Just these codes say that the room is closed to the user. After any other failure the
        // poll simply goes on, with the last view still in place.
        if (room && error instanceof RoomApiError && GONE_CODES.includes(error.code)) {
          inputs().onRoomGone?.(room, error.code);
        }
      },
    });
  }

  function pollCount() {
    return poll(clock, {
      everyMs: COUNT_POLL_MS,
      // It cannot tell the user from others, and must not overtake the end of their light.
      ask: () => whenEnded().then(api.count),
      onAnswer(count) {
        totalNow = count.totalNow;
        countsSelf = false;
        onChange();
      },
    });
  }

  function prefetchTogether() {
    return poll(clock, {
      everyMs: COUNT_POLL_MS,
      firstInMs: COUNT_POLL_MS - ageOf("together"),
      ask: () => api.lake({ mode: "together" }),
      onAnswer: (reading) => void cache.set("together", { view: reading, at: clock.now() }),
    });
  }

  function noteEntrance(given: LakePresenceInputs) {
    const { mode, room, ready, homeFocused } = given;
    const placeKey = lakePlaceKey(mode, room);
    if (!homeFocused) entrance = null;
    // Until the inputs are ready, `lastPlaceKey` stays undefined, so the first place known is
    // taken as the starting place. Going from there to another lake while home is focused makes an
    // entrance with a new id.
    if (!ready || placeKey === lastPlaceKey) return;
    const enters = mode !== "solo" && isEntrance(lastPlaceKey, placeKey, homeFocused);
    entrance = enters ? { id: (entrances += 1), mode, room: roomOf(given) } : null;
    lastPlaceKey = placeKey;
  }

  function react(isInFront: boolean) {
    const given = inputs();
    const { available, homeFocused, hasIdentity = false, mode, ready, timer } = given;
    const key = lakeKeyOf(given);
    const isWatched = available && isInFront && homeFocused;

    // A reading left in the cache would keep the prefetch going, and that would make a new identity.
    if (hadIdentity && !hasIdentity) {
      cache.clear();
      // The poll under way is stopped by this change too, so an answer to a request sent before
      // the deletion cannot refill the cache.
      deletions += 1;
    }
    hadIdentity = hasIdentity;

    polling.watch([isWatched, timer.cycleInProgress, key, refreshes, deletions], () => {
      if (!isWatched) return;
      if (key) return pollLake(key, roomOf(given), timer.cycleInProgress);
      if (!timer.cycleInProgress) return pollCount();
    });
    // Age is tested when the key changes, not as time passes: a view on display stays through
    // failed polls, while coming back to a lake after 80 seconds without a new reading starts with
    // null.
    showing.watch([key, deletions], () => {
      view = key && ageOf(key) < READING_FRESH_MS ? cache.get(key)!.view : null;
    });
    const hasTakenPart = hasIdentity || mode !== "solo" || cache.size > 0;
    const prefetches = isWatched && ready && !!given.prefetchTogether && hasTakenPart && key !== "together";
    prefetching.watch([prefetches, deletions], () => (prefetches ? prefetchTogether() : undefined));
    noteEntrance(given);
  }

  return {
    react,
    shown: () => ({ view, totalNow, countsSelf, entrance }),
    refresh() {
      // Nothing is asked here. The raised number makes the next `react` replace the running poll
      // with one that asks immediately.
      refreshes += 1;
      onChange();
    },
    presentEntrance(id: number) {
      // The id must match, so that a late call for an earlier entrance does not remove a newer
      // one.
      if (entrance?.id === id) entrance = null;
      onChange();
    },
    stop() {
      polling.stop();
      prefetching.stop();
    },
  };
}
