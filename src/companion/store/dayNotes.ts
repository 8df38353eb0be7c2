import type { AllowanceRefusal, DailyLimit } from "@/companion/wallet/allowance";
import {
  type AllowanceNotes,
  EMPTY_ALLOWANCE_NOTES,
  type NotedDay,
  notesFor,
  readAllowanceNotes,
  readAutoExtra,
  saveAllowanceNotes,
  saveAutoExtra,
} from "@/companion/wallet/allowanceNotes";
import type { WylaWallet } from "@/companion/wallet/wylaWallet";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { type LocalDayKey, toLocalDayKey } from "@/core/time/days";

interface DayNotesState {
  notes: AllowanceNotes;
  autoExtra: boolean;
  dailyLimit: (DailyLimit & { day: LocalDayKey }) | null;
  sampleEnded: boolean;
}

const ignore = () => undefined;

/** What the user has agreed to today, and what the service has refused today. A failed write holds for this run. */
export function createDayNotes(wallet: ReadonlySignal<WylaWallet | null>, now: () => number) {
  const state = createSignal<DayNotesState>({
    notes: EMPTY_ALLOWANCE_NOTES,
    autoExtra: false,
    dailyLimit: null,
    sampleEnded: false,
  });
  const ownNotes = () => notesFor(state.get().notes, wallet.get()?.id ?? null);

  let seen: WylaWallet | null = null;
  wallet.subscribe(() => {
    const [before, held] = [seen, wallet.get()];
    seen = held;
    if (held?.id !== before?.id) return changeFields(state, { dailyLimit: null, sampleEnded: false });
    const allowance = held?.allowance;
    if (!allowance || allowance === before?.allowance) return;
    const hasMessages = (allowance.sample?.messagesLeft ?? 0) > 0;
    if (hasMessages || allowance.extra >= allowance.prices.message)
      changeFields(state, { sampleEnded: false });
  });

  return {
    subscribe: state.subscribe,

    async load(): Promise<void> {
      const [notes, autoExtra] = await Promise.all([readAllowanceNotes(), readAutoExtra()]);
      changeFields(state, { notes, autoExtra });
    },

    today() {
      const { autoExtra, dailyLimit, sampleEnded } = state.get();
      const { nearDay, extraDay, cardsExtraDay, extraNoticeDay } = ownNotes();
      const day = toLocalDayKey(now());
      const holds =
        dailyLimit?.day === day && !(dailyLimit.resetsAt && now() >= Date.parse(dailyLimit.resetsAt));
      const days = { day, nearDay, extraDay, cardsExtraDay, extraNoticeDay };
      return { ...days, autoExtra, sampleEnded, dailyLimit: holds ? dailyLimit : null };
    },

    noteToday(field: NotedDay): void {
      const notes = { ...ownNotes(), walletId: wallet.get()?.id ?? null, [field]: toLocalDayKey(now()) };
      const isAgreement = field === "extraDay" || field === "cardsExtraDay";
      changeFields(state, { notes, ...(isAgreement && { dailyLimit: null }) });
      saveAllowanceNotes(notes).catch(ignore);
    },

    noteRefusal({ dailyLimit, sampleEnded }: AllowanceRefusal): void {
      if (dailyLimit) changeFields(state, { dailyLimit: { ...dailyLimit, day: toLocalDayKey(now()) } });
      if (sampleEnded) changeFields(state, { sampleEnded });
    },

    clearDailyLimit: () => changeFields(state, { dailyLimit: null }),

    setAutoExtra(autoExtra: boolean): void {
      changeFields(state, { autoExtra });
      saveAutoExtra(autoExtra).catch(ignore);
    },
  };
}
