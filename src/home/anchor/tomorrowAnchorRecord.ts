import { createRecord } from "@/core/storage/record";
import {
  EMPTY_TOMORROW_ANCHOR_RECORD,
  parseTomorrowAnchorRecord,
  type TomorrowAnchorRecord,
} from "./tomorrowAnchor";

const record = createRecord<TomorrowAnchorRecord>({
  key: "@vererazu/tomorrow-anchor/v1",
  empty: () => EMPTY_TOMORROW_ANCHOR_RECORD,
  parse: parseTomorrowAnchorRecord,
});

/** For showing it: what can't be read counts as nothing. */
export function loadTomorrowAnchorRecord(): Promise<TomorrowAnchorRecord> {
  return record.read().catch(() => EMPTY_TOMORROW_ANCHOR_RECORD);
}

/** Reads it anew, and writes nothing when that fails. */
export const updateTomorrowAnchorRecord = record.update;
