import { readCommandData, subscribeCommandData } from "@/chat/commands/journal";
import { createLatest } from "@/core/async/latest";
import { readParkedThoughts, subscribeParkedThoughts } from "@/readiness/vault/parkedThoughts";
import { readWylaSettings, subscribeWylaSettings } from "./wylaOwnSettings";

export type HeldValues = ReturnType<typeof holdValues>;

/** Revisions and contexts can't wait, so what lives only in storage is held here. Each is null until it was read. */
export function holdValues() {
  const journal = hold(readCommandData);
  const parked = hold(readParkedThoughts);
  const settings = hold(readWylaSettings);
  const stops = [
    subscribeCommandData(journal.take),
    subscribeParkedThoughts(parked.take),
    subscribeWylaSettings(() => void settings.refresh()),
  ];
  return {
    journal: journal.get,
    parked: parked.get,
    settings: settings.get,
    /** One that can't be read costs only the commands that need it. */
    load: () => Promise.all([journal.load(), parked.load(), settings.refresh()]),
    stop: () => stops.forEach((stop) => stop()),
  };
}

function hold<T>(read: () => Promise<T>) {
  let value: T | null = null;
  let reading: Promise<void> = Promise.resolve();
  const begin = createLatest();

  async function refresh() {
    const isLatest = begin();
    reading = read().then(
      (stored) => void (isLatest() && (value = stored)),
      () => undefined,
    );
    // A reading that was overtaken has left the value to the next one.
    for (let awaited; awaited !== reading;) await (awaited = reading);
  }

  return {
    get: () => value,
    refresh,
    load: () => (value === null ? refresh() : undefined),
    take(next: T) {
      begin();
      value = next;
    },
  };
}
