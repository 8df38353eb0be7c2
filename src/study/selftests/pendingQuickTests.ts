import { QuickTestError, requestQuickTest, reusesRequestId } from "@/cards/selftests/quickTestClient";
import type { QuickTestRequest } from "@/cards/selftests/quickTestRequest";
import { quickTestId } from "@/cards/selftests/selfTestsRecord";
import { changeSelfTests } from "@/cards/selftests/selfTestsStore";
import { quickTestService } from "@/companion/cards/quickTestService";
import { walletIdOf } from "@/companion/client/identityToken";
import { createShared } from "@/core/async/shared";
import { asArray, asFields, asFinite, type Fields } from "@/core/parse";
import { createRecord } from "@/core/storage/record";

const MOST_KEPT = 5;

/** Written down before it is sent, and kept until its questions are stored: it is paid once. */
export interface PendingQuickTest {
  subjectId: string;
  askedAt: number;
  /** The id of the wallet that pays for it; null when there was none yet. */
  wallet: string | null;
  request: QuickTestRequest;
}

const record = createRecord<readonly PendingQuickTest[]>({
  key: "@ostrel/cards/pending-quick-tests-v1",
  empty: () => [],
  parse: (stored) => (asArray(stored) ?? []).filter(isPendingQuickTest),
  isEmpty: (tests) => tests.length === 0,
});

const walletInUse = () => quickTestService.ensureIdentity().then(walletIdOf, () => null);

export async function keepQuickTest(subjectId: string, request: QuickTestRequest): Promise<PendingQuickTest> {
  const pending = { subjectId, askedAt: Date.now(), wallet: await walletInUse(), request };
  // Whoever goes on to another test may no longer want the earlier ones: they take a press.
  const earlier = (test: PendingQuickTest) => (test.subjectId === subjectId ? { ...test, askedAt: 0 } : test);
  await record.update((tests) => [pending, ...tests.map(earlier)].slice(0, MOST_KEPT));
  return pending;
}

/** The subject's tests that never came, newest first. Another wallet would pay for them again, so its own must be in use. */
export async function lostQuickTests(subjectId: string): Promise<PendingQuickTest[]> {
  const lost = (await record.read().catch(() => [])).filter((test) => test.subjectId === subjectId);
  const wallet = lost.length > 0 ? await walletInUse() : null;
  return lost.filter((test) => test.wallet === null || test.wallet === wallet);
}

/**
 * Stores its questions, and answers what the service says of the wallet. `isRepeat`: it may have been paid for
 * already, and a service that only can't answer now has not given it up.
 */
export const fetchQuickTest = createShared(
  async ({ subjectId, request }: PendingQuickTest, isRepeat: boolean): Promise<Fields> => {
    const forget = () => record.update((tests) => tests.filter((test) => test.request.id !== request.id));
    try {
      const { questions, reply } = await requestQuickTest(request, quickTestService);
      const at = Date.now();
      await changeSelfTests((tests) => ({
        ...tests,
        quick: { ...tests.quick, [quickTestId(request.id)]: { subjectId, at, questions } },
        tested: { ...tests.tested, ...Object.fromEntries(questions.map(({ k }) => [k, at])) },
      }));
      await forget();
      return reply;
    } catch (error) {
      const issue = error instanceof QuickTestError ? error.issue : "connection";
      const isKept = reusesRequestId(issue) || (isRepeat && ["unavailable", "update"].includes(issue));
      if (!isKept) await forget().catch(() => undefined);
      throw error;
    }
  },
  ({ request }) => request.id,
);

function isPendingQuickTest(value: unknown): value is PendingQuickTest {
  const { subjectId, askedAt, wallet, request } = asFields(value) ?? {};
  const { id, n, c } = asFields(request) ?? {};
  const isPlaced = typeof subjectId === "string" && asFinite(askedAt) !== null;
  const hasPayer = wallet === null || typeof wallet === "string";
  return isPlaced && hasPayer && typeof id === "string" && asFinite(n) !== null && asArray(c) !== null;
}
