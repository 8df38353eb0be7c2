import type { Page } from "playwright-core";
import { createFakeProtection, type FakeProtection } from "./fakeProtection";

/** Gives the page the module before the app starts. Answers a way to work the phone: `phone((it) => it.grant())`. */
export async function installFakeProtection(page: Page) {
  await page.addInitScript(`
    globalThis.__name ??= (value) => value;
    if (location.protocol.startsWith("http")) {
      globalThis.phone = (${createFakeProtection})(localStorage);
      globalThis.nativeModules = { ...globalThis.nativeModules, FocusProtection: phone.module };
    }
  `);
  return <T>(work: (phone: FakeProtection) => T) => page.evaluate<T>(`(${work})(phone)`);
}
