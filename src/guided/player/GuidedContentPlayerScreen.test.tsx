/*
 * Checks where the player page leads once its item has left the catalog. Each case renders the
 * page with the item, swaps the mocked view for one without it, renders again and presses the
 * button offered. The route, the catalog and both child screens are mocks, so what runs is the
 * page's own choice and the notice it shows.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { returnToTab } from "@/core/kit/pageNavigation";
import { appStrings } from "@/core/texts/appStrings";
import type { CatalogView } from "@/guided/guidedViews";
import { renderScreen } from "@tests/renderScreen";
import { GuidedContentPlayerScreen } from "./GuidedContentPlayerScreen";

/**
 * The name has to begin with "mock": Jest lifts the jest.mock calls above the declarations and
 * refuses other outside variables in their factories.
 */
let mockView: CatalogView;
jest.mock("expo-router", () => ({ useLocalSearchParams: () => ({ contentId: "p-1" }) }));
jest.mock("@/core/kit/pageNavigation", () => ({ returnToTab: jest.fn() }));
jest.mock("@/core/launch/AppLaunchProvider", () => ({ useAppLaunchScreenReady() {} }));
jest.mock("@/guided/GuidedContentProvider", () => ({
  useGuidedContentCatalog: (pick = (view: CatalogView): unknown => view) => pick(mockView),
}));
jest.mock("@/guided/lesson/LessonScreen", () => ({ LessonScreen: () => null }));
jest.mock("./MeditationPlayer", () => ({ MeditationPlayer: () => null }));

const { backToAvailable, backToTimer } = appStrings.learning;

test.each([
  ["meditation", { hasLibrary: true, hasMeditations: true }, backToAvailable, "/meditations"],
  ["lesson", { hasLibrary: true, hasMeditations: true }, backToAvailable, "/library"],
  ["lesson", { hasLibrary: false, hasMeditations: true }, backToAvailable, "/meditations"],
  ["meditation", { hasLibrary: false, hasMeditations: false }, backToTimer, "/"],
])("a %s that is withdrawn while it is open leads to what is left: %j", async (kind, left, label, tab) => {
  const catalog = (items: object[]) =>
    ({
      ...left,
      isCatalogLoading: false,
      catalog: { items, collections: [], surfaces: { library: "published", meditations: "published" } },
    }) as unknown as CatalogView;
  // The item must be there for the first render, as the page learns its kind from it. Without this
  // step the first two cases could not lead to different tabs.
  mockView = catalog([{ id: "p-1", kind }]);
  const { rerender } = renderScreen(<GuidedContentPlayerScreen />);
  mockView = catalog([]);
  rerender(<GuidedContentPlayerScreen />);
  fireEvent.press(await screen.findByText(label));
  expect(returnToTab).toHaveBeenLastCalledWith(tab);
});
