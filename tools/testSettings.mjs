import { createRequire } from "node:module";

/** Addresses that lead nowhere; `serveApp` puts the stand-in's in their place. */
export const testSettings = createRequire(import.meta.url)("./testSettings.json");
