/*
 * Sends the two requests about a single test: fetching its content and reporting one of its
 * questions. Both go through one helper that sets the path, headers and time limit, and each
 * brings its own parser for the payload.
 */
import { sendPackRequest } from "@/cards/packs/sendPackRequest";
import { asString } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";
import { parseSelfTestContent, type SelfTestContent } from "./selfTestFormat";

export const QUESTION_REPORT_REASONS = ["answer", "unclear", "typo", "other"] as const;
export const QUESTION_REPORT_NOTE_LIMIT = 500;

export interface QuestionReport {
  question: string;
  /** The one that the user saw. */
  revision: string;
  reason: (typeof QUESTION_REPORT_REASONS)[number];
  note: string;
}

function send<T>(
  testId: string,
  action: string,
  body: object,
  parse: (payload: unknown) => T | null,
): Promise<T> {
  return sendPackRequest({
    path: `/card-tests/${encodeURIComponent(testId)}/${action}`,
    body,
    parse,
    timeoutMs: 20_000,
    headers: { "x-vererazu-pack-images": "1", "x-vererazu-card-tests": "1" },
    // Status 403 counts whatever its code. The comparison with true turns the undefined of a code
    // that is no string into false.
    isRegionRefusal: (status, code) =>
      status === 403 || asString(code)?.endsWith("region_unavailable") === true,
  });
}

/** Fails with a `PackRequestError`, also when the test comes without its questions. */
export function fetchSelfTestContent(testId: string): Promise<SelfTestContent> {
  return send(testId, "content", {}, (payload) => {
    const content = parseSelfTestContent(payload, testId);
    return content?.questions ? content : null;
  });
}

export async function reportSelfTestQuestion(
  testId: string,
  { note: typed, ...report }: QuestionReport,
): Promise<void> {
  const note = cutText(typed.trim(), QUESTION_REPORT_NOTE_LIMIT);
  // A note that is blank after trimming is left out of the body. The parser accepts any payload,
  // as the reply holds nothing that is used.
  await send(testId, "report", { ...report, ...(note && { note }) }, () => true);
}
