import { act, screen } from "@testing-library/react-native";
import type { ComponentProps } from "react";
import { renderScreen } from "@tests/renderScreen";
import { AppSnackbar } from "./AppSnackbar";

beforeEach(() => jest.useFakeTimers());

const action = { label: "تراجع", onPress: () => {} };

function show(props: Partial<ComponentProps<typeof AppSnackbar>>, message = "حُفظت الخطة.") {
  const onDismiss = jest.fn();
  renderScreen(
    <AppSnackbar visible onDismiss={onDismiss} {...props}>
      {message}
    </AppSnackbar>,
  );
  return onDismiss;
}

test.each([
  [{ tone: "success" }, 4000],
  [{ tone: "success", action }, 6000],
  [{ tone: "error", action }, 7000],
  [{ tone: "error", duration: 1000 }, 1000],
] as const)("a message with %o stays for %d ms", (props, duration) => {
  const onDismiss = show(props);
  act(() => jest.advanceTimersByTime(duration));
  expect(onDismiss).not.toHaveBeenCalled();
  // Its way in comes first.
  act(() => jest.advanceTimersByTime(400));
  expect(onDismiss).toHaveBeenCalledTimes(1);
});

test("an empty message shows only with an action", () => {
  show({}, "   ");
  expect(screen.queryByText(/^\s+$/u)).toBeNull();
  show({ action }, "   ");
  expect(screen.getByText("تراجع")).toBeTruthy();
});
