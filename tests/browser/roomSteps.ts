import type { Page } from "playwright-core";
import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { settle } from "./doubleTap";

export const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name, exact: true });

/** The unseen button over somebody's light. */
export const lightOf = (page: Page, name: string) => button(page, new RegExp(`^${name}، .*في تركيز منذ`));

export async function chooseMode(page: Page, mode: "solo" | "together" | "room" | "appearance") {
  await page.getByTestId("lake-mode-selector").click();
  const entry = page.getByTestId(`lake-mode-${mode}`);
  const hasClosed = () =>
    entry.waitFor({ state: "detached", timeout: 5000 }).then(
      () => true,
      () => false,
    );
  await entry.waitFor();
  // On a busy machine the menu may still be finding its place, and a press slips off it; or it closes late.
  do await entry.click({ timeout: 5000 }).catch(() => undefined);
  while (!(await hasClosed()));
}

/** Answers the sheet that asks a newcomer how they want to appear. */
export async function appearAs(page: Page, name: string, enter = texts.appearance.enterRoom) {
  await page.getByRole("textbox", { name: texts.identity.nameLabel }).fill(name);
  await button(page, enter).click();
  await page.getByText(texts.identity.nameReview).waitFor({ state: "detached" });
}

export async function joinEverybody(page: Page, name: string) {
  await chooseMode(page, "together");
  await appearAs(page, name, texts.appearance.join);
}

/** The first start of a new device, until the controls have gone. */
export async function startFocus(page: Page) {
  await page.getByRole("button", { name: "ابدأ التركيز" }).click();
  await page.getByRole("button", { name: "ابدأ بلا تنبيه" }).click();
  await page.getByRole("tab").first().waitFor({ state: "detached" });
}

/** From home. */
export async function createRoom(page: Page, name: string, host: string) {
  await chooseMode(page, "room");
  await page.getByRole("button", { name: texts.roomsSheet.newRoom }).last().click();
  await page.getByRole("textbox", { name: texts.roomsSheet.nameLabel }).fill(name);
  await button(page, texts.roomsSheet.createAndShare).dblclick();
  await appearAs(page, host);
  await page.getByText(texts.invites.storyTitle).waitFor();
}

/** Beside an open dialog, once that no longer takes a tap for the second half of the one that opened it. */
export async function tapOutside(page: Page) {
  await settle(page);
  await page.mouse.click(10, 10);
}

/** An owner's page has two parts. */
export async function openPart(page: Page, part: keyof typeof texts.manage.partOf) {
  await page.getByRole("tab", { name: texts.manage.partOf[part] }).click();
}
