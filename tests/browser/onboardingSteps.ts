/*
 * Gives journeys short steps for the onboarding, most of which take the last visible match, so
 * that a screen lying over another wins.
 */
import type { Page } from "playwright-core";

type Name = string | RegExp;

export function onboardingSteps(page: Page) {
  const find = (name: Name, role: "button" | "checkbox" | "radio" = "button") =>
    page.getByRole(role, { name }).filter({ visible: true }).last();
  return {
    find,
    press: (name: Name, role?: "checkbox" | "radio") => find(name, role).click(),
    see: (text: Name) => page.getByText(text).filter({ visible: true }).last().waitFor(),
    /** Without the pointer. */
    enter: (name: Name) => page.getByRole("button", { name, disabled: false }).last().press("Enter"),
    tick: (name: Name) => page.getByRole("checkbox", { name, disabled: false }).press("Space"),
    /** The clock does not move a film, so the story goes on by taps. */
    async passStory() {
      await find(/كل يوم/).waitFor();
      const { width, height } = page.viewportSize()!;
      // The button is looked up anew before each click, so the loop needs no count of beats and
      // stops before a click could follow the story's end.
      while (!(await find("لنبدأ").isVisible())) await page.mouse.click(width / 2, height / 2);
    },
  };
}
