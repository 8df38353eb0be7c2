/*
 * Renders the card hooks inside and outside their provider, over a fake key-value store and an
 * emptied device. Inside, the defaults show until the cards are loaded; outside, the settings stay
 * at their defaults and the strict hook throws.
 */
import { act, renderHook } from "@testing-library/react-native";
import { keyValueStore } from "@/platform/keyValue.fake";
import { CardsProvider, useCards, useCardsSettings, useOptionalCards } from "./CardsProvider";
import { CARDS_SETTINGS_KEY } from "./settings/cardsSettings";
import { addDeck, emptyDevice } from "./store/testStore";
import { useSubjects } from "./useSubjects";

beforeEach(emptyDevice);

test("screens see the cards once someone asks for them", async () => {
  await addDeck("d", 2);
  // The stored false differs from the default true, so the expectations can tell a value that was
  // read from one that was not.
  keyValueStore.entries.set(CARDS_SETTINGS_KEY, JSON.stringify({ tabEnabled: false, demo: "removed" }));
  const { result } = renderHook(
    () => ({ cards: useCards(), settings: useCardsSettings(), subjects: useSubjects() }),
    {
      wrapper: CardsProvider,
    },
  );
  expect(result.current.settings).toMatchObject({ settings: { tabEnabled: true }, settingsReady: false });
  await act(async () => result.current.cards.load());
  expect(result.current).toMatchObject({
    cards: { status: "ready", decks: [{ id: "d" }], cards: [{}, {}], settings: { tabEnabled: false } },
    settings: { settings: { tabEnabled: false }, settingsReady: true },
    subjects: { ready: true, view: { free: { deckIds: ["d"] } } },
  });
});

test("outside the provider the settings stand still and the cards are absent", async () => {
  const { result } = renderHook(() => ({ settings: useCardsSettings(), cards: useOptionalCards() }));
  expect(result.current).toMatchObject({ settings: { settings: { tabEnabled: true } }, cards: null });
  expect(await result.current.settings.setTabEnabled(false)).toBe(false);
  // React reports an error thrown while rendering on the console; the mock keeps the expected one
  // out of the output.
  jest.spyOn(console, "error").mockImplementation();
  expect(() => renderHook(() => useCards())).toThrow("useCards must be used inside CardsProvider");
});
