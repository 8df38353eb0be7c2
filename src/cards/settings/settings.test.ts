/*
 * Covers the repair of stored settings, the race between reading and noting the last place of
 * work, and the choice of the opening tab.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import { DEFAULT_CARDS_SETTINGS, parseCardsSettings } from "./cardsSettings";
import { noteWorkTab, openingTab, readWorkTab, WORK_TAB_KEY } from "./workTab";

test("settings are repaired field by field", () => {
  // "no" is not `false`, so the tab stays on, and "x" falls back to "locked".
  const stored = { tabEnabled: "no", demo: "removed", recitation: "x", sessionTime: false };
  expect(parseCardsSettings(stored)).toEqual({
    ...DEFAULT_CARDS_SETTINGS,
    demo: "removed",
    sessionTime: false,
  });
});

test("where the user worked last: a note during the first read is newer than what is stored", async () => {
  keyValueStore.entries.set(WORK_TAB_KEY, '{"version":1,"tab":"focus","at":1}');
  const reading = readWorkTab();
  // Noted while the read is still waiting, so the stored "focus" must not replace it.
  noteWorkTab("cards", 5);
  // The same tab again writes nothing, which is why the stored moment stays 5.
  noteWorkTab("cards", 9);
  expect([await reading, await readWorkTab()]).toEqual(["cards", "cards"]);
  expect(keyValueStore.entries.get(WORK_TAB_KEY)).toBe('{"version":1,"tab":"cards","at":5}');
});

test("the cards open only for someone who left off there and comes for nothing else", () => {
  const launch = { worked: "cards", focusActive: false, externalLaunch: false, cardsTab: true } as const;
  expect(openingTab(launch)).toBe("cards");
  // Each entry breaks one condition of a launch that would otherwise open the cards.
  const others = [{ worked: null }, { focusActive: true }, { externalLaunch: true }, { cardsTab: false }];
  expect(others.map((change) => openingTab({ ...launch, ...change }))).toEqual(others.map(() => "focus"));
});
