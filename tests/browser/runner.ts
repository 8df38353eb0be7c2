import { test } from "node:test";
import { closeBrowser, journeysEnd } from "./journey";

/** Runs the journeys of one file after the other, as `tools/journeys.mjs` hands them out. */
process.on("message", async (file: string | null) => {
  if (file === null) {
    await closeBrowser();
    return process.disconnect?.();
  }
  await import(file).catch((error) => test(file, () => Promise.reject(error)));
  await journeysEnd();
  process.send?.("next");
});
process.send?.("first");
