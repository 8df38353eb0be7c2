/*
 * Pins the step at 22 characters: 21 emoji of two UTF-16 units each count as 21, not 42.
 */
import { screenTitleVariant } from "./screenTitleVariant";

test("a title steps down from 22 characters on, blanks at its ends left out", () => {
  expect(screenTitleVariant(`  ${"🌿".repeat(21)}  `, "standard")).toBe("headlineSmall");
  expect(screenTitleVariant("ا".repeat(22), "standard")).toBe("titleLarge");
  expect(screenTitleVariant("ا".repeat(22), "inline")).toBe("titleSmall");
});
