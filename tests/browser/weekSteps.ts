import type { Page } from "playwright-core";
import { statisticsStrings } from "@/core/texts/app/statistics";
import { appStrings } from "@/core/texts/appStrings";
import { growthStrings } from "@/core/texts/growthStrings";
import { finish, openEditor } from "./planningSteps";
import { studySteps } from "./studySteps";

/** What was focused on, in minutes. Only whole rounds, so that a slow machine adds none. */
export interface Minutes {
  today: number;
  inAll: number;
  /** Today's intention in the plan, which has all of today's minutes. */
  intention: string;
  /** The length of each flower's round, by its intention. */
  flowers: Record<string, number[]>;
}

/** What a student does between the features. The journey needs a `now`. */
export function weekSteps(page: Page) {
  const steps = studySteps(page);
  const { press, see, shown, tap } = steps;
  const openTab = (name: string) => tap(shown("tab", new RegExp(`^${name}`)));
  const hear = (name: string) => page.getByRole("group", { name, exact: true }).first().waitFor();

  async function readGarden({ flowers, inAll }: Minutes) {
    await press(/^حديقتي، /);
    await hear(`منذ البداية: ${Object.values(flowers).flat().length}`);
    for (const [intention, rounds] of Object.entries(flowers)) {
      for (const [index, minutes] of rounds.entries()) {
        await tap(page.getByRole("button", { name: new RegExp(`^وايلا .* · ${intention}$`) }).nth(index));
        await page
          .locator('[aria-modal="true"]')
          .filter({ has: page.getByRole("button", { name: "مشاركة", exact: true }) })
          .getByText(growthStrings.focusTime(minutes * 60))
          .first()
          .waitFor();
        await page.keyboard.press("Escape");
        await shown("button", /^مشاركة$/).waitFor({ state: "detached" });
      }
    }
    await tap(shown("tab", "الدفتر"));
    await see(`${Math.floor(inAll / 60)} من 10 ساعات`);
    await page.keyboard.press("Escape");
    await shown("tab", "الدفتر").waitFor({ state: "detached" });
  }

  return {
    ...steps,
    openTab,
    hear,
    /** The app stays open meanwhile. */
    async waitUntil(time: string) {
      await page.clock.fastForward(Date.parse(time) - (await page.evaluate(() => Date.now())));
    },
    async pressStart() {
      await page.getByRole("button", { name: "ابدأ التركيز", disabled: false }).click();
    },
    /** In a break, with the intention done. */
    async endSession() {
      await page.keyboard.press("Escape");
      await press("إنهاء الجلسة", "أنهِ الجلسة", /^أنجزتها/, /^متابعة$/);
    },
    /** From home and back: home, the garden, the statistics and the plan all tell these minutes. */
    async readMinutes(minutes: Minutes) {
      const { today, inAll, intention } = minutes;
      const { duration, focus, journey } = statisticsStrings;
      await shown("button", `اختيار نية «${intention}»`).waitFor();
      await press("فتح لوحة الجلسة");
      await see(appStrings.focusGoal.rowValue(today * 60));
      await readGarden(minutes);
      await press("إغلاق لوحة الجلسة", /^إحصائياتك/);
      await hear(`${journey.lifetime}: ${duration(inAll * 60)}`);
      await hear(`${focus}: ${duration(inAll * 60)}`);
      await page
        .getByTestId("focus-chart-columns")
        .getByRole("button")
        .last()
        .and(page.getByRole("button", { name: `: ${duration(today * 60)}` }))
        .waitFor();
      await press(/^رجوع$/);
      await openTab("التخطيط");
      await openEditor(page, intention);
      await shown("button", `تركيزك عليها: ${duration(today * 60)}`).waitFor();
      await finish(page, "احفظ");
      await openTab("المؤقت");
    },
  };
}
