import { type StorageDraft, writeJointly } from "./jointWrite";
import { createRecord, type RecordOptions } from "./record";

/** A record whose changes are stored together with the others of the same moment; see `writeJointly`. */
export function createJointRecord<T>(options: Omit<RecordOptions<T>, "storage">) {
  const inDraft = (storage: StorageDraft) => createRecord({ ...options, storage });
  return {
    read: () => writeJointly((draft) => inDraft(draft).read()),
    write: (value: T) => writeJointly((draft) => inDraft(draft).write(value)),
    update: (change: (current: T) => T) => writeJointly((draft) => inDraft(draft).update(change)),
  };
}
