/*
 * Drives the planning editor for the browser tests. Small locators find controls by accessible
 * name, and the async steps chain them: add runs openEditor, fills the title, does any optional
 * work and ends with finish. The title box marks both ends, since openEditor waits for it to
 * appear and finish for it to leave the page.
 */
import type { Page } from "playwright-core";
import { settle } from "./doubleTap";

export const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name, exact: true });
export const card = (page: Page, title: string) => button(page, `تفاصيل «${title}»`);
/**
 * The comma after the number keeps day 1 from matching 10 or 12. An empty state accepts whatever
 * follows.
 */
export const day = (page: Page, number: number, state = "") =>
  button(page, new RegExp(`^${number}، ${state}`));
export const tab = (page: Page, name: string) => page.getByRole("tab", { name: new RegExp(`^${name}`) });
export const choose = (page: Page, name: string) => page.getByRole("radio", { name, exact: true }).click();
export const title = (page: Page) => page.getByRole("textbox", { name: "نيتك", exact: true });

export async function openEditor(page: Page, existing?: string) {
  // The card's middle may be one of its own buttons.
  if (existing) await card(page, existing).click({ position: { x: 4, y: 30 } });
  else await button(page, "نية جديدة").click();
  await title(page).waitFor();
  await settle(page);
}

export async function onPage(page: Page, row: string, work: () => Promise<unknown>) {
  await button(page, new RegExp(`^${row}: `)).click();
  await work();
  await button(page, "العودة إلى النية").last().click();
}

/**
 * Names are pressed in the order given, so the one that closes the editor belongs last.
 */
export async function finish(page: Page, ...names: string[]) {
  for (const name of names) await button(page, name).click();
  await title(page).waitFor({ state: "detached" });
  await settle(page);
}

export async function add(page: Page, text: string, options?: () => Promise<unknown>) {
  await openEditor(page);
  await title(page).fill(text);
  await options?.();
  await finish(page, "أضف النية");
}
