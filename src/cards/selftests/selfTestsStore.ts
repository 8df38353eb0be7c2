import { createHeldRecord } from "@/cards/subjects/heldRecord";
import { fitSelfTests } from "./fitSelfTests";
import {
  EMPTY_SELF_TESTS,
  parseSelfTestsValue,
  pruneSelfTests,
  type SelfTestsRecord,
} from "./selfTestsRecord";

export const SELF_TESTS_KEY = "@ostrel/cards/self-tests/v1";

const stored = createHeldRecord({
  key: SELF_TESTS_KEY,
  empty: EMPTY_SELF_TESTS,
  parse: parseSelfTestsValue,
  isInBackup: true,
});

/** Null until it has been read. */
export const heldSelfTests = stored.held;

export function preloadSelfTests(): void {
  void stored.read();
}

/** Shows at once and is stored afterwards; `change` runs twice and must depend on its input alone. */
export function changeSelfTests(
  change: (record: SelfTestsRecord) => SelfTestsRecord,
): Promise<SelfTestsRecord> {
  const now = Date.now();
  return stored.change((record) => fitSelfTests(pruneSelfTests(change(record), now)));
}

/** The stored record, behind every change that is on its way. */
export function currentSelfTests(): Promise<SelfTestsRecord> {
  return stored.update((record) => record);
}
