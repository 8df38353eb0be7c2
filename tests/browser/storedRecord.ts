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
