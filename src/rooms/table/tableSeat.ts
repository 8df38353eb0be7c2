import { changeFields, createSignal } from "@/core/state/signal";
import { type Clock, repeatEvery } from "@/rooms/client/clock";
import type { FocusRoomsApi } from "@/rooms/client/focusRoomsApi";
import { sessionDurationMs } from "@/rooms/client/roomClock";
import type { MemberTask } from "@/rooms/contract/members";
import type { RoomBreak, RoomTable } from "@/rooms/contract/table";
import type { RoomOutcome, RoomReaction } from "@/rooms/contract/vocabulary";
import { roomFailureMessage } from "@/rooms/labels/roomErrorMessage";
import { poll } from "@/rooms/presence/poll";
import type { TableSession } from "./ownTable";

export const BEAT_MS = 60_000;
export const TABLE_POLL_MS = 15_000;

interface TableState {
  table: RoomTable | null;
  /** The last break that was read. */
  pause: RoomBreak | null;
  error: string | null;
  /** Something that the user did is under way. */
  isBusy: boolean;
}

interface Parts {
  api: FocusRoomsApi;
  clock: Clock;
  /** The service's time. */
  now(): number;
}

const ignore = () => undefined;

export type TableSeat = ReturnType<typeof createTableSeat>;

/** The user's place at a room's session. */
export function createTableSeat({ api, clock, now }: Parts, { code, startsAt, plan }: TableSession) {
  const state = createSignal<TableState>({ table: null, pause: null, error: null, isBusy: false });
  const endsAt = startsAt + sessionDurationMs(plan);
  /** A reading that was asked for before the user's latest act would undo it on the screen. */
  let acts = 0;

  async function act(work: () => Promise<Partial<TableState>>) {
    if (state.get().isBusy) return;
    changeFields(state, { isBusy: true, error: null });
    const change = await work().catch((failure) => ({ error: roomFailureMessage(failure) }));
    acts += 1;
    changeFields(state, { ...change, isBusy: false });
  }
  const atTable = (answer: Promise<RoomTable>) => answer.then((table) => ({ table }));
  const inBreak = (answer: Promise<RoomBreak>) => answer.then((pause) => ({ pause }));

  /** Settles once the user has their place, or was refused one. */
  let seated: Promise<unknown> = Promise.resolve();

  async function read(breakOfRound: number | null): Promise<Partial<TableState> | null> {
    await seated;
    const actsBefore = acts;
    const [table, pause] = await Promise.all([
      api.table(code, startsAt),
      breakOfRound === null ? state.get().pause : api.getBreak(code, startsAt, breakOfRound),
    ]);
    return acts === actsBefore && !state.get().isBusy ? { table, pause, error: null } : null;
  }

  return {
    state,

    /** The place is kept until the session is over or the user gets up, also while nobody looks at the table. */
    sit(): () => void {
      let isSeated = false;
      function report() {
        seated = (isSeated ? api.beat : api.join)(code, startsAt).then(
          () => (isSeated = true),
          // The service may have given the place away while the app slept.
          () => (isSeated = false),
        );
      }
      function getUp(completed: boolean) {
        stopReporting();
        cancelEnd();
        if (isSeated) api.leave(code, startsAt, completed).catch(ignore);
        isSeated = false;
      }
      const stopReporting = repeatEvery(clock, BEAT_MS, report);
      const cancelEnd = clock.after(Math.max(0, endsAt - now()), () => getUp(true));
      report();
      return () => getUp(false);
    },

    /** Keeps the picture of the table current; in a break, that of the break too. */
    watch: (breakOfRound: number | null) =>
      poll(clock, {
        everyMs: TABLE_POLL_MS,
        ask: () => read(breakOfRound),
        onAnswer: (reading) => reading && changeFields(state, reading),
        onFailure: (failure) => changeFields(state, { error: roomFailureMessage(failure) }),
      }),

    setTask: (task: MemberTask | null) => act(() => atTable(api.setTask(code, startsAt, task))),
    setAway: (away: boolean) => act(() => atTable(api.setAway(code, startsAt, away))),
    setOutcome: (outcome: RoomOutcome) =>
      act(async () => {
        await api.setOutcome(code, startsAt, outcome);
        return atTable(api.table(code, startsAt));
      }),
    react: (round: number, type: RoomReaction) => act(() => inBreak(api.react(code, startsAt, round, type))),
    cheer: (round: number, phrase: number) => act(() => inBreak(api.cheer(code, startsAt, round, phrase))),
  };
}
