/*
 * Offers what can be done with a single answer: hold, copy, share and report. The text is first
 * made readable and, except when copied as written, turned into its spoken form; what the views
 * need to know of the outcome goes into the sheet.
 */
import type { TranscriptItem } from "@/chat/engine/transcript";
import { spokenText } from "@/chat/text/spokenText";
import { readableText } from "@/chat/thread/readableText";
import { questionBefore } from "@/chat/thread/threadLines";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { changeFields } from "@/core/state/signal";
import { copyText } from "@/platform/clipboard";
import { shareText } from "@/platform/share";
import type { ChatParts } from "./chatParts";

const plainReading = ({ text }: TranscriptItem) => spokenText(readableText(text));

/** What can be done with one of his answers. */
export function createReplyActions({ engine, sheet }: ChatParts) {
  return {
    hold(line: TranscriptItem) {
      selectionFeedback();
      changeFields(sheet, { heldReply: line });
    },

    async copy(line: TranscriptItem) {
      if (await copyText(plainReading(line))) changeFields(sheet, { copiedId: line.id, isCopyTold: true });
    },

    /** With its markup, for a chip that says by itself that it has copied. */
    async copyAsWritten(line: TranscriptItem) {
      if (await copyText(readableText(line.text))) changeFields(sheet, { copiedId: line.id });
    },

    share: (line: TranscriptItem) => void shareText(plainReading(line)),

    report(line: TranscriptItem) {
      const question = questionBefore(engine.state.get().transcript, line.id)?.text;
      // Counts up from the report still on the sheet: after key 1 comes 2, so reporting the same
      // answer again is still a new report. Once the sheet's report is null, the count starts
      // again at 1.
      const key = (sheet.get().report?.key ?? 0) + 1;
      changeFields(sheet, { report: { key, answer: plainReading(line), question } });
    },
  };
}
