/*
 * Turns a draft request that ended without cards into the fields to merge into its task. The
 * branches run from the most specific outcome to the general one.
 */
import type { DraftResult } from "@/companion/cards/cardsDrafter";
import { extraCovers } from "@/companion/wallet/allowanceViews";
import { appStrings } from "@/core/texts/appStrings";
import { generate } from "@/core/texts/cards/generate";
import type { CardsTask } from "./cardsTask";

/**
 * The keys are present with undefined on purpose: spread over a task, they erase what an earlier
 * refusal left.
 */
export const NO_REFUSAL = {
  error: undefined,
  extraOffer: undefined,
  videoShort: undefined,
  noText: undefined,
} satisfies Partial<CardsTask>;

/** What a request that brought no cards leaves on its task. */
export function refusedTask(result: Exclude<DraftResult, { status: "done" }>): Partial<CardsTask> {
  const settled = { ...NO_REFUSAL, recoveryId: undefined };
  if (result.status === "empty")
    return { ...settled, error: result.charged ? generate.empty : generate.emptyFree };
  if (result.issue === "pdf") return { ...settled, error: generate.pdfErrors[result.pdfError] };
  const { issue, requestId, refusal } = result;
  // Checked before cancellation, so a request that has an id keeps the task locked whatever the
  // issue was.
  if (requestId) return { ...settled, error: appStrings.smartWyla.tools.uncertain, recoveryId: requestId };
  // The user has just declined it, and needs no telling.
  if (issue === "cancelled") return settled;
  const { dailyLimit, video } = refusal ?? {};
  // With 3 minutes left and 4 extra, covered is 7, and the error names that number instead of the
  // issue's general text.
  const videoShort = video && {
    minutesNeeded: video.minutesNeeded,
    covered: video.minutesLeft + video.extra,
  };
  return {
    ...settled,
    error: videoShort ? appStrings.wylaAllowance.videoShort(videoShort.covered) : generate.issues[issue],
    extraOffer: dailyLimit && extraCovers(dailyLimit),
    videoShort,
    noText: issue === "videoNoSpeech",
  };
}
