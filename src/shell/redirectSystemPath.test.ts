/*
 * Checks the rewriting of web links into routes and the mark for a start from outside.
 */
import { isExternalLaunch } from "@/core/launch/launchMarkers";
import { redirectSystemPath } from "./redirectSystemPath";

jest.mock("@/core/settings", () => ({ webHost: "app.example" }));

const open = (path: string, initial = false) => redirectSystemPath({ path, initial });

test("a start through the bare scheme is not counted as opened from outside, a link to a screen is", () => {
  // The order counts: the mark stays set once made, so the cases that must not set it come first.
  // This one is initial but a bare root, the next a screen but not initial.
  open("vererazu:///", true);
  open("/cards/42", false);
  expect(isExternalLaunch()).toBe(false);
  open("https://app.example/cards/42", true);
  expect(isExternalLaunch()).toBe(true);
});

test.each([
  ["https://app.example/cards/42", "/cards-pack?id=cp-42"],
  ["http://app.example/cards/42/", "/cards-pack?id=cp-42"],
  ["https://app.example/cards/42?chapter=ch-0123abcd", "/cards-pack?id=cp-42&chapter=ch-0123abcd"],
  ["https://app.example/cards/42?chapter=ch-0123ABCD", "/cards-pack?id=cp-42"],
  ["https://app.example/ABC234", "/focus-room?code=ABC234"],
])("%s opens %s", (link, route) => expect(open(link)).toBe(route));

test.each([
  "https://app.example/cards/042",
  "https://app.example/cards/1234567890123456",
  "https://app.example/cards/42/more",
  "https://other.app.example/cards/42",
  "http://app.example/ABC234",
  "https://app.example/ABCI23",
  "https://app.example/abc234",
  "https://[",
])("%s is left to the router", (link) => expect(open(link)).toBe(link));
