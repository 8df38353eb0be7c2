import { bytesOf, MAX_STORED_BYTES } from "@/core/storage/storedBytes";
import type { SelfTestAttempt, SelfTestResult, SelfTestsRecord } from "./selfTestsRecord";

const withoutAnswers = ({ at, score, total, wrong }: SelfTestAttempt) => ({ at, score, total, wrong });
const scoreOnly = ({ at, score, total }: SelfTestAttempt) => ({ at, score, total, wrong: [] });

/**
 * No more than can be read back. The tests taken longest ago give way: first their answers, then
 * their lists of mistakes. Every score stays, and so does every unfinished run.
 */
export function fitSelfTests(record: SelfTestsRecord): SelfTestsRecord {
  let excess = bytesOf(record) - MAX_STORED_BYTES;
  if (excess <= 0) return record;
  const results = { ...record.results };
  const oldestFirst = Object.keys(results).sort((a, b) => results[a]!.last.at - results[b]!.last.at);
  for (const thin of [withoutAnswers, scoreOnly]) {
    for (const id of oldestFirst) {
      if (excess <= 0) break;
      const result = results[id]!;
      const thinner: SelfTestResult = { first: thin(result.first), last: thin(result.last) };
      excess -= bytesOf(result) - bytesOf(thinner);
      results[id] = thinner;
    }
  }
  return { ...record, results };
}
