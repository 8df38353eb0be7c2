/*
 * Checks which links `followLink` follows itself and which it hands back. `returnToTab` is a mock,
 * but the rest of `pageNavigation` is real, so `isTabPath` judges the paths by its actual rules.
 */
import { returnToTab } from "@/core/kit/pageNavigation";
import { followLink } from "./followLink";

jest.mock("@/core/settings", () => ({ webHost: "app.example" }));
jest.mock("@/core/kit/pageNavigation", () => ({
  ...jest.requireActual("@/core/kit/pageNavigation"),
  returnToTab: jest.fn(),
}));

// Calls recorded in one row would otherwise carry over, and `not.toHaveBeenCalled` in the second
// table would fail because of the first.
beforeEach(() => jest.mocked(returnToTab).mockClear());

test.each([
  ["vererazu://", "/"],
  ["vererazu://planning?day=2026-04-24", "/planning?day=2026-04-24"],
  ["https://app.example/cards/", "/cards/"],
])("while the app runs, %s leads to the tab that is there", (path, tab) => {
  expect(followLink({ path, initial: false })).toBeNull();
  expect(returnToTab).toHaveBeenCalledWith(tab);
  // At the start there is none yet.
  expect(followLink({ path, initial: true })).toBe(path);
});

test.each([
  ["https://app.example/cards/42", "/cards-pack?id=cp-42"],
  ["vererazu://account/apple?code=1", "/account"],
  ["com.googleusercontent.apps.1-a:/oauth2redirect?code=1", null],
  ["https://other.example/cards", "https://other.example/cards"],
])("%s is left to the router as %s", (path, route) => {
  expect(followLink({ path, initial: false })).toBe(route);
  expect(returnToTab).not.toHaveBeenCalled();
});
