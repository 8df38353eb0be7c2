import { appStrings } from "@/core/texts/appStrings";
import { hasArabic } from "./characters";

const { timeRange } = appStrings.smartWyla;

/** The wording's own "from", which must not be said twice. */
const OPENING = timeRange("\0", "\0").split("\0")[0]?.trim();
const TIME = "(\\d{1,2}:\\d\\d)";
const RANGE = new RegExp(
  `(^|[^\\d:])${OPENING ? `(?:${OPENING}\\s+)?` : ""}${TIME}\\s*[-\\u2010-\\u2015\\u2212]\\s*${TIME}(?![\\d:])`,
  "g",
);

/** In an Arabic line nobody can tell at which end "5:00-6:30" begins, so it is put into words. */
export function readableTimeRanges(text: string): string {
  if (!text.includes(":") || !hasArabic(text)) return text;
  return text.replace(
    RANGE,
    (_, before: string, start: string, end: string) => before + timeRange(start, end),
  );
}
