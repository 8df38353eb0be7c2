/*
 * Keeps one installation name and token for each server address, creating them on first use. Reads
 * and writes pass through one queue, because a read may also store. An address without an entry
 * takes over the one under its persisted form, then, for the default server, the older single
 * record, and only then gets a new name.
 */
import { createQueue } from "@/core/async/queue";
import { asFields } from "@/core/parse";
import { BACKEND_ORIGIN, LEGACY_BACKEND_ORIGIN } from "@/core/settings";
import { createRecord, createStrictRecord } from "@/core/storage/record";
import { persistedApiSource } from "./apiSource";

export interface BackendInstallation {
  /** A name, not a secret. It never changes. */
  installationId: string;
  token: string | null;
}

const bySource = createStrictRecord<Record<string, BackendInstallation>>({
  key: "@vererazu/backend-installations-v2",
  invalidCode: "Invalid backend identity storage",
  // A new name does as well.
  isExpendable: true,
  empty: () => ({}),
  parse(stored) {
    const fields = asFields(stored);
    // One malformed entry makes the whole map unreadable; an empty map passes.
    return fields && Object.values(fields).every(isInstallation)
      ? (fields as Record<string, BackendInstallation>)
      : null;
  },
});

/** From before there was one for each server. */
const single = createRecord<BackendInstallation | null>({
  key: "@vererazu/backend-installation-v1",
  empty: () => null,
  parse: (stored) =>
    isInstallation(stored) ? { installationId: stored.installationId, token: stored.token } : null,
});

/**
 * Without the queue, two first reads could each make a name and one would overwrite the other.
 */
const inTurn = createQueue();

/** Makes and stores one where the source has none. */
export function readBackendInstallationAsync(source = ""): Promise<BackendInstallation> {
  return inTurn(async () => {
    const all = await bySource.read();
    if (all[source]) return all[source];
    const isDefault = ["", BACKEND_ORIGIN, LEGACY_BACKEND_ORIGIN].includes(source);
    const installation =
      all[persistedApiSource(source)] ?? (isDefault ? await readSingle() : newInstallation());
    // Stored under the address asked for before it is returned, so the next read gives the same
    // name.
    await bySource.write({ ...all, [source]: installation });
    return installation;
  });
}

export async function writeBackendInstallationAsync(
  installation: BackendInstallation,
  source = "",
): Promise<void> {
  // The entry under the persisted address gets the new token too, but only if it holds the same
  // installation; a different one is left alone.
  const twin = persistedApiSource(source);
  await inTurn(() =>
    bySource.update((all) => ({
      ...all,
      ...(all[twin]?.installationId === installation.installationId && { [twin]: installation }),
      [source]: installation,
    })),
  );
}

async function readSingle(): Promise<BackendInstallation> {
  // The update stores the new name when there was none, so the result is not null.
  return (await single.update((stored) => stored ?? newInstallation()))!;
}

function newInstallation(): BackendInstallation {
  // Cuts off the leading "0." of the fraction.
  const digits = () => Math.random().toString(36).slice(2);
  return { installationId: `install-${Date.now()}-${digits()}-${digits()}`, token: null };
}

function isInstallation(value: unknown): value is BackendInstallation {
  const { installationId, token } = asFields(value) ?? {};
  // Generated names pass: "install-" and a time of 13 digits already make 21 characters.
  const hasId = typeof installationId === "string" && installationId.length >= 20;
  return hasId && (token === null || typeof token === "string");
}
