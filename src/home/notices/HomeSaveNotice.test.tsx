/*
 * Checks which retry the notice calls, and that presses during a running retry are ignored. Both
 * tests render with a planning error and vary the state of the preferences.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { renderScreen } from "@tests/renderScreen";
import { HomeSaveNotice } from "./HomeSaveNotice";

const onRetryPreferences = jest.fn();
const onRetryPlanning = jest.fn();

// Clears the recorded calls but keeps implementations, so a test that needs its own promise has to
// set it.
beforeEach(() => jest.clearAllMocks());

/**
 * The errors are spread last, so a given preferencesSaving replaces the default of false.
 */
function notice(errors: { hasPreferencesError: boolean; preferencesSaving?: boolean }) {
  renderScreen(
    <HomeSaveNotice
      hasPlanningError
      preferencesSaving={false}
      onRetryPreferences={onRetryPreferences}
      onRetryPlanning={onRetryPlanning}
      {...errors}
    />,
  );
  return screen.getByRole("button", { name: "إعادة المحاولة" });
}

test("planning is retried once however often the button is pressed, and again after a failure", async () => {
  // Holds the reject function of the latest retry, which keeps that retry pending until the test
  // ends it.
  let fail!: (error: Error) => void;
  onRetryPlanning.mockImplementation(() => new Promise((_resolve, reject) => (fail = reject)));
  const retry = notice({ hasPreferencesError: false });
  fireEvent.press(retry);
  fireEvent.press(retry);
  expect(onRetryPlanning).toHaveBeenCalledTimes(1);
  // The await lets the notice handle the rejection and release its lock before the next press.
  await act(async () => fail(new Error("locked")));
  fireEvent.press(retry);
  expect(onRetryPlanning).toHaveBeenCalledTimes(2);
});

test("the preferences come first, and are left alone while they are saved", () => {
  fireEvent.press(notice({ hasPreferencesError: true }));
  expect(onRetryPreferences).toHaveBeenCalledTimes(1);
  screen.unmount();
  fireEvent.press(notice({ hasPreferencesError: true, preferencesSaving: true }));
  expect(onRetryPreferences).toHaveBeenCalledTimes(1);
  expect(onRetryPlanning).not.toHaveBeenCalled();
});
