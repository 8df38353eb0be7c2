import { QuickTestError, requestQuickTest, reusesRequestId } from "@/cards/selftests/quickTestClient";
import type { QuickTestRequest } from "@/cards/selftests/quickTestRequest";
import { quickTestId } from "@/cards/selftests/selfTestsRecord";
import { changeSelfTests } from "@/cards/selftests/selfTestsStore";
import { quickTestService } from "@/companion/cards/quickTestService";
import { walletIdOf } from "@/companion/client/identityToken";
import { createShared } from "@/core/async/shared";
import { asArray, asFields, asFinite, asString, type Fields } from "@/core/parse";
import { createRecord } from "@/core/storage/record";

const MOST_KEPT = 5;

/** Written down before it is sent, and kept until its questions are stored: it is paid once. */
export interface PendingQuickTest {
  subjectId: string;
  askedAt: number;
  /** The id of the wallet that pays for it; null when there was none yet. */
  wallet: string | null;
  request: QuickTestRequest;
  /** The user is told so, and may give it up. */
  hasFailed?: true;
}

const record = createRecord<readonly PendingQuickTest[]>({
  key: "@ostrel/cards/pending-quick-tests-v1",
  empty: () => [],
  parse: (stored) => (asArray(stored) ?? []).filter(isPendingQuickTest),
  isEmpty: (tests) => tests.length === 0,
});

const without = (tests: readonly PendingQuickTest[], { id }: QuickTestRequest) =>
  tests.filter(({ request }) => request.id !== id);
const walletInUse = () => quickTestService.ensureIdentity().then(walletIdOf, () => null);

/** One that is asked for again counts as asked for now. */
export async function keepQuickTest(subjectId: string, request: QuickTestRequest): Promise<PendingQuickTest> {
  const pending = { subjectId, askedAt: Date.now(), wallet: await walletInUse(), request };
  // Whoever goes on to another test may no longer want the earlier ones: they take a press.
  const earlier = (test: PendingQuickTest) => (test.subjectId === subjectId ? { ...test, askedAt: 0 } : test);
  await record.update((tests) => [pending, ...without(tests, request).map(earlier)].slice(0, MOST_KEPT));
  return pending;
}

/** The subject's tests that never came, newest first. Another wallet would pay for them again, so its own must be in use. */
export async function lostQuickTests(subjectId: string): Promise<PendingQuickTest[]> {
  const lost = (await record.read().catch(() => [])).filter((test) => test.subjectId === subjectId);
  const wallet = lost.length > 0 ? await walletInUse() : null;
  return lost.filter((test) => test.wallet === null || test.wallet === wallet);
}

/** Whether the test may be paid for already, and still be there at the next try. */
function mayStillCome({ issue, refusal }: QuickTestError, isRepeat: boolean): boolean {
  if (!isRepeat) return reusesRequestId(issue);
  const code = asString(refusal.code);
  // A refusal that the app does not know may be for good, and must not stand in the way of another test.
  if (issue === "unavailable") return code === null || code === "unavailable" || code === "identity";
  // Nor must one that lacks its questions a second time.
  return issue === "update" || code === "rate" || (reusesRequestId(issue) && code !== "no_result");
}

/** Stores its questions, and answers what the service says of the wallet. */
export const fetchQuickTest = createShared(
  async ({ subjectId, request }: PendingQuickTest, isRepeat: boolean): Promise<Fields> => {
    const forget = () => record.update((tests) => without(tests, request));
    const markFailed = () =>
      record.update((tests) =>
        tests.map((test) => (test.request.id === request.id ? { ...test, hasFailed: true } : test)),
      );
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
      const failure = error instanceof QuickTestError ? error : new QuickTestError("connection");
      await (mayStillCome(failure, isRepeat) ? markFailed() : forget()).catch(() => undefined);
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
