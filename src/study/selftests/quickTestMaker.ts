import { QuickTestError, type QuickTestIssue } from "@/cards/selftests/quickTestClient";
import {
  QUICK_TEST_MIN_CARDS,
  quickTestRequest,
  type QuickTestRequest,
  sampleQuickTestCards,
} from "@/cards/selftests/quickTestRequest";
import { QUICK_TEST_LENGTHS } from "@/cards/selftests/selfTestFormat";
import { quickTestId } from "@/cards/selftests/selfTestsRecord";
import { heldSelfTests } from "@/cards/selftests/selfTestsStore";
import { studiedCards } from "@/cards/selftests/selfTestStatus";
import type { Cards } from "@/cards/store/cards";
import { subjectName } from "@/cards/subjects/studyPlaces";
import type { Subject } from "@/cards/subjects/subjects";
import { extraUse, type WylaAccess } from "@/companion/usage/usageGate";
import type { WylaGate } from "@/companion/usage/useWylaGate";
import { allowanceRefusal } from "@/companion/wallet/allowance";
import { walletIdentityRevision } from "@/companion/wallet/walletOwner";
import { randomId } from "@/core/hash";
import { changeFields, createSignal } from "@/core/state/signal";
import { DAY_MS } from "@/core/time/days";
import { fetchQuickTest, keepQuickTest, lostQuickTests, type PendingQuickTest } from "./pendingQuickTests";

const STILL_WANTED_MS = 900_000;

interface QuickTestState {
  length: number;
  working: boolean;
  issue: QuickTestIssue | null;
}

/** Has the companion write a test on the cards that were studied, and keeps it among the subject's quick tests. */
export function createQuickTestMaker(
  getCards: () => Cards,
  getGate: () => WylaGate,
  onReady: (testId: string) => void,
) {
  const state = createSignal<QuickTestState>({ length: QUICK_TEST_LENGTHS[0], working: false, issue: null });

  function newRequest(subject: Subject, access: WylaAccess): QuickTestRequest {
    const { length } = state.get();
    const { schedules } = getCards();
    const tested = heldSelfTests.get()?.tested ?? {};
    const cards = sampleQuickTestCards({
      cards: studiedCards(getCards(), subject),
      schedules,
      tested,
      length,
      now: Date.now(),
    });
    if (cards.length < QUICK_TEST_MIN_CARDS) throw new QuickTestError("failed");
    return { ...quickTestRequest(randomId(), length, cards, subjectName(subject)), ...extraUse(access) };
  }

  /** Answers what went wrong, if anything did. */
  async function receive(ask: () => Promise<PendingQuickTest>, isRepeat: boolean) {
    changeFields(state, { working: true, issue: null });
    try {
      const pending = await ask();
      const wallet = walletIdentityRevision();
      const reply = await fetchQuickTest(pending, isRepeat);
      // After a sign-in or sign-out, its balance is another wallet's.
      if (wallet === walletIdentityRevision()) getGate().applyUsage(reply);
      changeFields(state, { working: false });
      onReady(quickTestId(pending.request.id));
      return null;
    } catch (error) {
      const failure = error instanceof QuickTestError ? error : new QuickTestError("connection");
      const { issue } = failure;
      changeFields(state, { working: false, issue: issue === "cancelled" ? null : issue });
      return failure;
    }
  }

  async function make(subject: Subject, access: WylaAccess): Promise<void> {
    if (state.get().working) return;
    const failure = await receive(() => keepQuickTest(subject.id, newRequest(subject, access)), false);
    if (!failure) return;
    const gate = getGate();
    const again = (next: WylaAccess) => void make(subject, next);
    if (failure.issue === "usageOut" && gate.usageBudget) gate.refused(gate.points.cardsText, again, access);
    else gate.offerExtra(allowanceRefusal(failure.refusal).dailyLimit, again, access);
  }

  return {
    state,
    /** A test of another length is another test, which has its price. */
    chooseLength: (length: number) => changeFields(state, { length, issue: null }),

    /** One of that length whose answer was lost is paid for, and comes first. */
    async start(subject: Subject): Promise<void> {
      const { working, issue } = state.get();
      if (working) return;
      changeFields(state, { working: true, issue: null });
      const lost = (await lostQuickTests(subject.id)).find(({ request }) => request.n === state.get().length);
      if (lost) {
        const failure = await receive(() => keepQuickTest(subject.id, lost.request), true);
        // Of one from long ago the page told nothing. If it is gone, the press was for a new one.
        if (failure?.issue !== "expired" || issue !== null) return;
      }
      changeFields(state, { working: false, issue: null });
      getGate().gate(getGate().points.cardsText, (access) => void make(subject, access), "quickTest");
    },

    /**
     * Fetches what was asked for here just before the page was left or the app ended. An earlier request, or one that
     * failed, may never have reached the service, and would only now be charged: the page tells of it, and it takes a
     * press.
     */
    async recover(subjectId: string): Promise<void> {
      const lost = (await lostQuickTests(subjectId)).find(({ askedAt }) => Date.now() - askedAt < DAY_MS);
      if (!lost || state.get().working) return;
      changeFields(state, { length: lost.request.n, issue: "connection" });
      if (!lost.hasFailed && Date.now() - lost.askedAt < STILL_WANTED_MS)
        await receive(async () => lost, true);
    },
  };
}
