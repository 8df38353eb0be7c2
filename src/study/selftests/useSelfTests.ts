/*
 * Gives components the stored record of self tests and the list of tests that a subject can take,
 * and derives one suggestion from the two. Both come from signals, so a change in either renders
 * the caller again. The effects start the loading, and until it is done the hooks answer with
 * empty values and flags that say so.
 */
import { useEffect } from "react";
import type { PackCatalog } from "@/cards/packs/packCatalog";
import type { StudyView } from "@/cards/scheduling/studyState";
import type { SelfTestSummary } from "@/cards/selftests/selfTestFormat";
import { selfTestHint } from "@/cards/selftests/selfTestHint";
import { followSelfTestList, selfTestList } from "@/cards/selftests/selfTestList";
import { EMPTY_SELF_TESTS, type SelfTestsRecord } from "@/cards/selftests/selfTestsRecord";
import { heldSelfTests, preloadSelfTests } from "@/cards/selftests/selfTestsStore";
import { placeQuickTests, subjectTests } from "@/cards/selftests/selfTestStatus";
import type { Subject, SubjectsView } from "@/cards/subjects/subjects";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { useSignal } from "@/core/state/signal";

/**
 * One constant array, so that the fallback keeps its identity from render to render.
 */
const NO_TESTS: readonly SelfTestSummary[] = [];

/** The record reads as empty until it is there. */
export function useSelfTests(subjects: SubjectsView): { ready: boolean; record: SelfTestsRecord } {
  useEffect(preloadSelfTests, []);
  const record = useSignal(heldSelfTests);
  return { ready: record !== null, record: placeQuickTests(record ?? EMPTY_SELF_TESTS, subjects) };
}

/** The catalog's tests, or without one those that the device remembers. */
export function useSelfTestList(subject: Subject | null, catalog: PackCatalog | null) {
  useEffect(() => followSelfTestList(catalog), [catalog]);
  const shared = useSignal(selfTestList);
  const all = (catalog ? catalog.tests : shared) ?? NO_TESTS;
  return { all, tests: subjectTests(all, subject), known: catalog !== null || shared !== null };
}

/**
 * Combines both hooks above. `view` and `now` are passed on to the choice of the hint, so the
 * caller decides on which moment it rests.
 */
export function useSubjectHint(
  subject: Subject | null,
  subjects: SubjectsView,
  catalog: PackCatalog | null,
  view: StudyView,
  now: number,
) {
  const { ready, record } = useSelfTests(subjects);
  const { tests } = useSelfTestList(subject, catalog);
  const found = subject && ready ? selfTestHint({ subject, tests, record, view, now }) : null;
  // Without ready tests the suggestion could only be the companion's quick test.
  return { ready, record, tests, hint: tests.length > 0 || isCompanionAvailable() ? found : null };
}
