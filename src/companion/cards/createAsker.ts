import { WylaError } from "@/companion/client/wylaError";
import { extraUse, type WylaAccess } from "@/companion/usage/usageGate";
import { fnv1a32, randomId } from "@/core/hash";
import { asFields, type Fields } from "@/core/parse";
import { createRecord } from "@/core/storage/record";
import {
  type CardsAssistReply,
  type CardsAssistRequest,
  isAwaited,
  requestCardsAssist,
  waitForCardsAssist,
} from "./cardRequests";
import { cardsAssistIssue, isUncertainCardsIssue } from "./cardsAssistIssue";

export type Question = Fields & Pick<CardsAssistRequest, "mode">;

const MOST_KEPT = 30;
/** Refusals that say nothing of the question itself: an answer that was paid for outlasts them. */
const PASSING = ["unavailable", "busy", "rate", "update", "identity", "request_uncertain"];

/** The request ids of questions whose answers nobody has seen yet, oldest first. */
const openIds = createRecord<Readonly<Record<string, string>>>({
  key: "@ostrel/cards/open-questions-v1",
  empty: () => ({}),
  parse: (stored) =>
    Object.fromEntries(
      Object.entries(asFields(stored) ?? {}).filter(
        (entry): entry is [string, string] => typeof entry[1] === "string",
      ),
    ),
});

function keyOf(question: Question): string {
  const text = JSON.stringify(question);
  return `${text.length}:${fnv1a32(text)}`;
}

/** The same at hand, for the check of the points. */
let knownIds: Readonly<Record<string, string>> = {};
const know = (open: typeof knownIds) => void (knownIds = open);
openIds.subscribe(know);

/** The points that a question takes now: none where its answer may be paid for already. The service has the last word. */
export const pointsDue = (question: Question, cost: number) => (knownIds[keyOf(question)] ? 0 : cost);

/** Whether the answer may be paid for already, and still be there at the next try. */
function mayStillCome(error: unknown, isRepeat: boolean): boolean {
  const isUncertain = isUncertainCardsIssue(cardsAssistIssue(error));
  if (!isRepeat || !(error instanceof WylaError)) return isUncertain;
  // What lacks its result a second time will never have one, and must not stand in the way of another.
  return PASSING.includes(error.code) || (isUncertain && error.retryable && error.code !== "no_result");
}

/**
 * For a screen's small requests. One whose answer was lost, or came when nobody waited for it any more, is asked
 * again by its id, and so is paid once.
 */
export function createAsker() {
  openIds.read().then(know, () => undefined);
  return async (
    question: Question,
    access: WylaAccess,
    isStillWanted: () => boolean = () => true,
  ): Promise<CardsAssistReply & { requestId: string }> => {
    const key = keyOf(question);
    const newId = randomId();
    const findId = (expired?: string) =>
      openIds
        .update((open) =>
          open[key] && open[key] !== expired
            ? open
            : Object.fromEntries([...Object.entries(open), [key, newId]].slice(-MOST_KEPT)),
        )
        .then(
          (open) => open[key] ?? newId,
          () => newId,
        );
    let requestId = await findId();
    const send = () =>
      isAwaited(requestId)
        ? waitForCardsAssist(requestId)
        : requestCardsAssist({ ...question, requestId, ...extraUse(access) });
    const close = () => openIds.update(({ [key]: _closed, ...open }) => open).catch(() => undefined);
    try {
      const reply = await send().catch(async (error: unknown) => {
        if (requestId === newId || cardsAssistIssue(error) !== "expired") throw error;
        // The service has let go of the earlier answer. Whoever asks now wants one all the same.
        requestId = await findId(requestId);
        return send();
      });
      if (isStillWanted()) await close();
      return { ...reply, requestId };
    } catch (error) {
      if (!mayStillCome(error, requestId !== newId)) await close();
      throw error;
    }
  };
}
