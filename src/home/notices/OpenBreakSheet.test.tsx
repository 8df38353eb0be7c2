/*
 * Checks that the sheet hands over the picked length and setting, and that closing it discards
 * both.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { renderScreen } from "@tests/renderScreen";
import { OpenBreakSheet } from "./OpenBreakSheet";

test("starts what was chosen, and every opening begins with the suggestion and the stored setting", () => {
  const onStart = jest.fn();
  // Suggestion and setting are the same in both openings, so the fresh start must come from
  // closing the sheet and not from changed props.
  const sheet = (visible: boolean) => (
    <OpenBreakSheet
      visible={visible}
      focusedSeconds={1500}
      choices={[5, 10, 15, 20]}
      suggestedMinutes={10}
      returnsAutomatically={false}
      onStart={onStart}
      onDismiss={() => {}}
    />
  );
  renderScreen(sheet(true));
  const start = () => fireEvent.press(screen.getByRole("button", { name: "ابدأ الراحة" }));
  expect(screen.getByRole("radio", { checked: true, name: /المدة المقترحة/ })).toBeTruthy();
  fireEvent.press(screen.getByText("20 د"));
  fireEvent.press(screen.getByRole("switch", { name: "العودة إلى التركيز تلقائيًا بعد الراحة" }));
  start();
  screen.rerender(sheet(false));
  screen.rerender(sheet(true));
  start();
  // The first start carries the picked 20 and the flipped switch; the second falls back to the
  // suggested 10 and the stored false.
  expect(onStart.mock.calls).toEqual([
    [20, true],
    [10, false],
  ]);
});
