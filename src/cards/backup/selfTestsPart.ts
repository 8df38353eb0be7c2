import { MAX_DISMISSED_HINTS, pruneSelfTests, type SelfTestsRecord } from "@/cards/selftests/selfTestsRecord";
import { FREE_SCOPE } from "@/cards/subjects/subjectIds";

/** Without the paused runs, and without the times at which cards were tested. */
export type SelfTestsPart = Pick<SelfTestsRecord, "version" | "results" | "quick" | "hints">;

export function createSelfTestsPart({ results, quick, hints }: SelfTestsRecord): SelfTestsPart | null {
  const isEmpty = [results, quick, hints].every((members) => Object.keys(members).length === 0);
  return isEmpty ? null : { version: 1, results, quick, hints };
}

/** The earliest first attempt and the latest last one; on a tie the device's own. */
export function mergeSelfTestsRecord(
  local: SelfTestsRecord,
  backup: SelfTestsPart,
  now: number,
): SelfTestsRecord {
  const results = { ...local.results };
  for (const [id, theirs] of Object.entries(backup.results)) {
    const { first, last } = results[id] ?? theirs;
    results[id] = {
      first: theirs.first.at < first.at ? theirs.first : first,
      last: theirs.last.at > last.at ? theirs.last : last,
    };
  }
  const hints = { ...local.hints };
  for (const [place, theirs] of Object.entries(backup.hints)) {
    const own = hints[place]?.dismissed ?? [];
    const added = theirs.dismissed.filter((id) => !own.includes(id));
    hints[place] = { dismissed: [...added, ...own].slice(-MAX_DISMISSED_HINTS) };
  }
  const quick = { ...backup.quick, ...local.quick };
  for (const [id, theirs] of Object.entries(backup.quick)) {
    // Its subject was deleted here, and comes back with the backup.
    if (quick[id]!.subjectId === FREE_SCOPE) quick[id] = theirs;
  }
  return pruneSelfTests({ ...local, results, hints, quick }, now);
}
