import type { Page } from "playwright-core";

type Name = string | RegExp;

/** Longer than the guards against a double tap and against opening a page twice. */
const CONSIDERED_MS = 1600;

/** What a user does on the card screens. The journey needs a `now`, so that the clock can be moved. */
export function studySteps(page: Page) {
  const shown = (role: Parameters<Page["getByRole"]>[0], name: Name) =>
    page.getByRole(role, { name }).filter({ visible: true }).last();
  const text = (words: Name) => page.getByText(words).filter({ visible: true }).last();

  async function tap(target: ReturnType<typeof text>) {
    await target.waitFor();
    await page.clock.fastForward(CONSIDERED_MS);
    await target.click();
  }
  const press = (name: Name) => tap(shown("button", name));

  async function pressAll(...names: Name[]) {
    for (const name of names) await press(name);
  }

  return {
    shown,
    text,
    tap,
    press: pressAll,
    see: (words: Name) => text(words).waitFor(),
    seeButton: (name: Name) => shown("button", name).waitFor(),
    fill: (name: Name, value: string) => shown("textbox", name).fill(value),
    /** Turns and grades that many cards. */
    async study(count: number, grade: Name = /^عرفته/) {
      for (let card = 0; card < count; card += 1) await pressAll("اعرض الجواب", grade);
    },
    async pickFile(button: Name, file: string | { name: string; mimeType: string; buffer: Buffer }) {
      const [chooser] = await Promise.all([page.waitForEvent("filechooser"), press(button)]);
      await chooser.setFiles(file);
    },
  };
}
