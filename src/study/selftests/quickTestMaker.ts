import {
  QuickTestError,
  type QuickTestIssue,
  requestQuickTest,
  reusesRequestId,
} from "@/cards/selftests/quickTestClient";
import {
  QUICK_TEST_MIN_CARDS,
  quickTestRequest,
  type QuickTestRequest,
  sampleQuickTestCards,
} from "@/cards/selftests/quickTestRequest";
import { QUICK_TEST_LENGTHS } from "@/cards/selftests/selfTestFormat";
import { quickTestId } from "@/cards/selftests/selfTestsRecord";
import { changeSelfTests, heldSelfTests } from "@/cards/selftests/selfTestsStore";
import { studiedCards } from "@/cards/selftests/selfTestStatus";
import type { Cards } from "@/cards/store/cards";
import { subjectName } from "@/cards/subjects/studyPlaces";
import type { Subject } from "@/cards/subjects/subjects";
import { quickTestService } from "@/companion/cards/quickTestService";
import { extraUse, type WylaAccess } from "@/companion/usage/usageGate";
import type { WylaGate } from "@/companion/usage/useWylaGate";
import { allowanceRefusal } from "@/companion/wallet/allowance";
import { walletIdentityRevision } from "@/companion/wallet/walletOwner";
import { randomId } from "@/core/hash";
import { changeFields, createSignal } from "@/core/state/signal";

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
  /** One whose answer was lost; it is sent again exactly as it was. */
  let pending: QuickTestRequest | null = null;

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

  async function make(subject: Subject, access: WylaAccess): Promise<void> {
    if (state.get().working) return;
    changeFields(state, { working: true, issue: null });
    try {
      if (pending?.n !== state.get().length) pending = newRequest(subject, access);
      const testId = quickTestId(pending.id);
      const wallet = walletIdentityRevision();
      const { questions, reply } = await requestQuickTest(pending, quickTestService);
      // After a sign-in or sign-out, its balance is another wallet's.
      if (wallet === walletIdentityRevision()) getGate().applyUsage(reply);
      const at = Date.now();
      await changeSelfTests((record) => ({
        ...record,
        quick: { ...record.quick, [testId]: { subjectId: subject.id, at, questions } },
        tested: { ...record.tested, ...Object.fromEntries(questions.map(({ k }) => [k, at])) },
      }));
      pending = null;
      changeFields(state, { working: false });
      onReady(testId);
    } catch (error) {
      const { issue, refusal } = error instanceof QuickTestError ? error : new QuickTestError("connection");
      if (!reusesRequestId(issue)) pending = null;
      changeFields(state, { working: false, issue: issue === "cancelled" ? null : issue });
      const gate = getGate();
      const again = (next: WylaAccess) => void make(subject, next);
      if (issue === "usageOut" && gate.usageBudget) gate.refused(gate.points.cardsText, again, access);
      else gate.offerExtra(allowanceRefusal(refusal).dailyLimit, again, access);
    }
  }

  return {
    state,
    chooseLength: (length: number) => changeFields(state, { length }),
    start(subject: Subject): void {
      if (state.get().working) return;
      changeFields(state, { issue: null });
      getGate().gate(getGate().points.cardsText, (access) => void make(subject, access), "quickTest");
    },
  };
}
