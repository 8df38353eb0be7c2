import { extraUse, type WylaAccess } from "@/companion/usage/usageGate";
import { randomId } from "@/core/hash";
import type { Fields } from "@/core/parse";
import { type CardsAssistReply, type CardsAssistRequest, requestCardsAssist } from "./cardRequests";
import { cardsAssistIssue, isUncertainCardsIssue } from "./cardsAssistIssue";

type Question = Fields & Pick<CardsAssistRequest, "mode">;

/** For a screen's small requests. One whose answer was lost is asked again by its id, and so is paid once. */
export function createAsker() {
  const lostIds = new Map<string, string>();
  return async (
    question: Question,
    access: WylaAccess,
  ): Promise<CardsAssistReply & { requestId: string }> => {
    const key = JSON.stringify(question);
    const requestId = lostIds.get(key) ?? randomId();
    lostIds.delete(key);
    try {
      return { ...(await requestCardsAssist({ ...question, requestId, ...extraUse(access) })), requestId };
    } catch (error) {
      if (isUncertainCardsIssue(cardsAssistIssue(error))) lostIds.set(key, requestId);
      throw error;
    }
  };
}
