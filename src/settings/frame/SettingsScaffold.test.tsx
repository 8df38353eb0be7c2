/*
 * Renders the scaffold around a real settings page, with a fake store and a stopped clock, and
 * checks two things the frame adds: the save line with its retry, and the jump to a first offset.
 * Both tests start through the same helper, which resets the store and lets the opening pass
 * before anything is checked.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { ScrollView } from "react-native";
import { appStrings } from "@/core/texts/appStrings";
import { keyValueStore } from "@/platform/keyValue.fake";
import { AppearanceSettings } from "@/settings/pages/AppearanceSettings";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { TestPreferences } from "@tests/TestPreferences";
import { SettingsScaffold } from "./SettingsScaffold";

const { persistence, theme } = appStrings.preferences;
const page = (offset?: number) => (
  <SettingsScaffold initialScrollOffset={offset} title="المظهر">
    <AppearanceSettings />
  </SettingsScaffold>
);

async function open() {
  const clock = stopClock("2026-03-02T09:00");
  keyValueStore.reset();
  renderScreen(page(), { within: (inner) => <TestPreferences>{inner}</TestPreferences> });
  await clock.advance(3000);
  return clock;
}

test("a change that cannot be stored holds, with a notice whose retry stores it", async () => {
  const clock = await open();
  keyValueStore.failWrites = new Error("full");
  fireEvent.press(screen.getByLabelText(theme.dark));
  await clock.advance(10);
  expect(screen.getByLabelText(theme.dark)).toBeChecked();
  expect(screen.getByText(persistence.notice)).toBeOnTheScreen();

  keyValueStore.failWrites = null;
  fireEvent.press(screen.getByText(persistence.retry));
  expect(screen.getByText(persistence.retrying)).toBeOnTheScreen();
  await clock.advance(10);
  expect(screen.getByText(persistence.saved)).toBeOnTheScreen();
  // The saved wording began within the 10 ms before this, so another 1800 ms reach the end of its
  // timer.
  await clock.advance(1800);
  expect(screen.getByText(persistence.automatic)).toBeOnTheScreen();
});

test("the page jumps to its first offset, again while it is still growing, and never later", async () => {
  const clock = await open();
  const view = () => screen.UNSAFE_getByType(ScrollView);
  const scrollTo = jest.mocked(view().instance.scrollTo).mockClear();
  // The offset 300 sets the target and jumps at once, and the size change in the same moment jumps
  // again. The 500 finds a target already set and is ignored. After 1000 ms the 600 ms for
  // following the content are over, so the last size change does nothing.
  screen.rerender(page(300));
  fireEvent(view(), "contentSizeChange", 390, 1200);
  screen.rerender(page(500));
  await clock.advance(1000);
  fireEvent(view(), "contentSizeChange", 390, 1400);
  expect(scrollTo.mock.calls.map(([to]: [{ y: number }]) => to.y)).toEqual([300, 300]);
});
