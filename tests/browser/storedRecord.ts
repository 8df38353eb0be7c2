import type { Page } from "playwright-core";

/** The text that the app keeps under a key; with `text`, it is put there first. */
export function storedRecord(page: Page, key: string, text?: string): Promise<string | undefined> {
  return page.evaluate(
    (entry) =>
      new Promise<string | undefined>((resolve) => {
        const opening = indexedDB.open("ostrel");
        opening.onupgradeneeded = () => opening.result.createObjectStore("records");
        opening.onsuccess = () => {
          const records = opening.result.transaction("records", "readwrite").objectStore("records");
          if (entry.text !== undefined) records.put(entry.text, entry.key);
          const reading = records.get(entry.key);
          records.transaction.oncomplete = () => resolve(reading.result);
        };
      }),
    { key, text },
  );
}

/** Stores records that the app finds at its next start. An open app is left for a plain file of the same origin. */
export async function storeBeforeStart(page: Page, ...records: [key: string, text: string][]): Promise<void> {
  await page.goto("/metadata.json");
  for (const [key, text] of records) await storedRecord(page, key, text);
}
