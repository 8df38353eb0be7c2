/*
 * Prepares a content report and posts it. Preview and payload share one cutting step, so the user
 * is shown what will be sent.
 */
import { asFields } from "@/core/parse";
import { postAuthorizedBackendJsonAsync } from "@/core/requests/postAuthorizedBackendJson";

export const REPORT_REASONS = ["harmful", "sexual", "hate", "inaccurate", "other"] as const;
export type ReportReason = (typeof REPORT_REASONS)[number];

/**
 * Counted in UTF-16 units, after trimming.
 */
export const REPORT_LIMITS = { answer: 12_000, question: 2000, note: 1000 };

export interface ReportInput {
  source: "conversation" | "cards" | "recitation";
  answer: string;
  /** What the user had asked. */
  question?: string;
}

interface ReportForm {
  reportId: string;
  clientTime: number;
  reason: ReportReason;
  note: string;
  includeQuestion: boolean;
}

export type ReportPayload = ReportInput & Omit<ReportForm, "includeQuestion">;

/** Never in the middle of a character. */
const cut = (text: string, limit: number) =>
  text
    .trim()
    .slice(0, limit)
    .replace(/[\uD800-\uDBFF]$/, "");

export function reportPreview({ source, answer, question = "" }: ReportInput): ReportInput {
  const asked = cut(question, REPORT_LIMITS.question);
  // A blank question is left out altogether. If the 2000th unit is the first half of an emoji, it
  // is dropped too and 1999 remain.
  return { source, answer: cut(answer, REPORT_LIMITS.answer), ...(asked && { question: asked }) };
}

export function isReportCut({ answer, question = "" }: ReportInput): boolean {
  return answer.trim().length > REPORT_LIMITS.answer || question.trim().length > REPORT_LIMITS.question;
}

export function reportPayload(
  input: ReportInput,
  { includeQuestion, note, ...form }: ReportForm,
): ReportPayload {
  // Without consent the question is undefined before the preview is made, so the payload has no
  // such field.
  const preview = reportPreview({ ...input, question: includeQuestion ? input.question : undefined });
  return { ...form, ...preview, note: cut(note, REPORT_LIMITS.note) };
}

export async function submitContentReport(payload: ReportPayload): Promise<void> {
  const reply = await postAuthorizedBackendJsonAsync("/api/smart-wyla/content-reports", payload);
  // A reply that arrives without ok being exactly true counts as a failure, just like a rejected
  // request.
  if (asFields(reply)?.ok !== true) throw new Error("content_report_unavailable");
}
