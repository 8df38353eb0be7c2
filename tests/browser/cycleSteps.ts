import type { Page } from "playwright-core";
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { storedRecord } from "./storedRecord";
import { studySteps } from "./studySteps";

/** Opens home with a cycle of so many rounds, of 25 minutes with breaks of 5. */
export async function openHome(page: Page, rounds: number, records: Record<string, object> = {}) {
  const settings = { ...createVererazuSettings("balanced"), modeId: "custom", roundsBeforeLongBreak: rounds };
  // A page of the app's origin that does not start the app.
  await page.goto("/metadata.json");
  for (const [key, value] of Object.entries({ ...records, "@vererazu/settings-v1": settings })) {
    await storedRecord(page, key, JSON.stringify(value));
  }
  await page.goto("/");
}

/** Starts the cycle and leaves its quiet screen, so that the tabs show. */
export async function startCycle(page: Page) {
  await page.getByRole("button", { name: "ابدأ التركيز", disabled: false }).click();
  await studySteps(page).press("ابدأ بلا تنبيه");
  await page.getByRole("tab").first().waitFor({ state: "detached" });
  await page.keyboard.press("Escape");
  await page.getByRole("tab").first().waitFor();
}
