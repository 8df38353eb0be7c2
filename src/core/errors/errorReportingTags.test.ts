/*
 * Checks the fallbacks and the rounding of the report tags.
 */
import {
  errorReportingFontScale,
  errorReportingScreen,
  resolveErrorReportingEnvironment,
} from "./errorReportingTags";

// Routes must match exactly, so a trailing slash gives "other". "toString" is a name every plain
// object inherits, and must not count as a route.
test.each([
  ["/", "home"],
  ["/readiness/breathing", "breathing"],
  ["/focus-protection-schedule", "focus-protection-schedule"],
  ["/planning/", "other"],
  ["toString", "other"],
])("screen of %s", (path, screen) => expect(errorReportingScreen(path)).toBe(screen));

// 1.1 × 4 = 4.4 rounds down to 4 quarters, and 5 is capped at 4 first.
test.each([
  [1.1, "1.00"],
  [1.13, "1.25"],
  [5, "4.00"],
  [0, "unknown"],
  [NaN, "unknown"],
])("font scale %d", (scale, tag) => expect(errorReportingFontScale(scale)).toBe(tag));

test("an unknown environment is the one the code was built for", () => {
  expect(resolveErrorReportingEnvironment(" preview ", false)).toBe("preview");
  expect(resolveErrorReportingEnvironment("staging", true)).toBe("development");
  expect(resolveErrorReportingEnvironment(undefined, false)).toBe("production");
});
