import { commandDeadline } from "@/core/async/commandDeadline";
import { asArray, asFields, asFinite } from "@/core/parse";
import { blankAsMissing } from "@/core/storage/blankAsMissing";
import { createStrictRecord } from "@/core/storage/record";
import { keyValueStore } from "@/platform/keyValue";

export const PARKED_THOUGHTS_STORAGE_KEY = "@ostrel/smart-wyla/parked-thoughts/v1";
const MAX_PARKED_THOUGHTS = 40;

/** What the companion has set aside for the user during a round. */
export interface ParkedThought {
  id: string;
  text: string;
  /** Of the session it came up in; may be empty. */
  intention: string;
  createdAt: number;
}

type ParkedThoughts = readonly ParkedThought[];

function isParkedThought(value: unknown): value is ParkedThought {
  const { id, text, intention, createdAt } = asFields(value) ?? {};
  return [id, text, intention].every((field) => typeof field === "string") && asFinite(createdAt) !== null;
}

const record = createStrictRecord<ParkedThoughts>({
  key: PARKED_THOUGHTS_STORAGE_KEY,
  invalidCode: "Invalid parked thoughts",
  empty: () => [],
  parse: (stored) => asArray(stored)?.filter(isParkedThought) ?? null,
  storage: blankAsMissing(keyValueStore),
});

export function readParkedThoughts(): Promise<ParkedThoughts> {
  return commandDeadline(record.read());
}

/** A change that runs out of time is still carried out in its turn. */
export function updateParkedThoughts(change: (current: ParkedThoughts) => ParkedThoughts) {
  return commandDeadline(
    record.update((current) => {
      const next = change(current);
      if (next.length > MAX_PARKED_THOUGHTS) throw new Error("parked_full");
      return next;
    }),
  );
}

export const subscribeParkedThoughts = record.subscribe;
