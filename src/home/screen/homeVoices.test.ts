/*
 * Runs chooseHomeVoice through a table of scenes. A row starts from a home in front, at rest and
 * with nothing open, changes at most one of those flags, and names the voice that should speak, or
 * null for silence.
 */
import { chooseHomeVoice, type HomeVoice } from "./homeVoices";

const atRest = { isInFront: true, isAtRest: true, isCovered: false, isMenuOpen: false };

test.each<[string, HomeVoice[], HomeVoice | null, Partial<typeof atRest>, HomeVoice | null]>([
  ["the earlier row goes first", ["updateCard", "reminderOffer"], null, {}, "reminderOffer"],
  ["a card gives way to any sheet", ["reminderOffer"], null, { isCovered: true }, null],
  ["a dialog waits for an open sheet", ["whatsNew"], null, { isCovered: true }, null],
  ["a dialog waits for an open menu", ["campaign"], null, { isMenuOpen: true }, null],
  ["a card stays beside an open menu", ["updateCard"], null, { isMenuOpen: true }, "updateCard"],
  ["a dialog that has begun stays", ["welcome", "campaign"], "campaign", { isCovered: true }, "campaign"],
  ["one that is done lets the next speak", ["updateCard"], "campaign", {}, "updateCard"],
  ["who waits for the rest holds nobody up", ["whatsNew", "pageHelp"], null, { isAtRest: false }, "pageHelp"],
  ["nothing follows the user to another page", ["whatsNew"], "whatsNew", { isInFront: false }, null],
])("%s", (_name, waiting, staying, scene, chosen) => {
  // The row's scene is spread last, so it overrides just the flags it names and the rest keep
  // their resting values.
  expect(chooseHomeVoice(waiting, staying, { ...atRest, ...scene })).toBe(chosen);
});
