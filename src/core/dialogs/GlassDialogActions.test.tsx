/*
 * Checks how actions are ordered once there are two choices, and that a loading choice ignores
 * presses.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { renderScreen } from "@tests/renderScreen";
import { GlassDialogActions } from "./GlassDialogActions";

// A spinner turns for as long as the real clock runs.
beforeEach(() => jest.useFakeTimers());

test("several choices stand first, and one that works takes no press", () => {
  const onPress = jest.fn();
  renderScreen(
    <GlassDialogActions
      actions={[
        { label: "إلغاء" },
        { label: "أ", tone: "choice", onPress },
        { label: "ب", tone: "choice", loading: true, onPress },
      ]}
    />,
  );
  // The pattern matches any text that isn't empty, so the result is the order on screen: "إلغاء"
  // was passed first but comes last.
  expect(screen.getAllByText(/./u).map((text) => text.props.children)).toEqual(["أ", "ب", "إلغاء"]);
  fireEvent.press(screen.getByText("ب"));
  expect(onPress).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText("أ"));
  expect(onPress).toHaveBeenCalledTimes(1);
});
