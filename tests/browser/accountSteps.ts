import { readFileSync } from "node:fs";
import type { Page } from "playwright-core";

/** Past the time in which a second tap counts as a slip, and in which a page settles. */
const MOMENT_MS = 700;

export const button = (page: Page, name: string) => page.getByRole("button", { name }).last();
export const see = (page: Page, text: string | RegExp) =>
  page.getByText(text).filter({ visible: true }).last().waitFor();

/** For journeys with a `now`. */
export async function press(page: Page, ...names: string[]) {
  for (const name of names) {
    await button(page, name).click();
    await page.clock.runFor(MOMENT_MS);
  }
}

/** On the account's page, through the stand-in's sign-in window. */
export async function signIn(page: Page, person = "سلمى الحسن") {
  const popup = page.waitForEvent("popup");
  await button(page, "المتابعة بحساب Apple").click();
  const window = await popup;
  const closed = window.waitForEvent("close");
  // The app closes the window as soon as it has the answer, at times before the click has ended.
  await Promise.race([
    window
      .getByRole("link", { name: person })
      .click()
      .catch(() => closed),
    closed,
  ]);
  await closed;
}

/** In the settings of privacy and data. */
export async function pickBackup(page: Page, content: string | Buffer, name = "نسختي.ostrel") {
  const chooser = page.waitForEvent("filechooser");
  await button(page, "استيراد نسخة").click();
  await (
    await chooser
  ).setFiles({ name, mimeType: "application/octet-stream", buffer: Buffer.from(content) });
}

/** In the export dialog; gives the file's text. */
export async function saveBackup(page: Page): Promise<string> {
  const download = page.waitForEvent("download");
  await button(page, "حفظ على الجهاز").click();
  return readFileSync(await (await download).path(), "utf8");
}
