/*
 * Checks that all three answers report their mode, and that during configuration only the last
 * pressed one is busy while none reacts.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { renderScreen } from "@tests/renderScreen";
import { TimerAlertSetupDialog } from "./TimerAlertSetupDialog";

test("while the answer is applied, it alone looks busy and none can be pressed", () => {
  const onChoose = jest.fn();
  const dialog = (isConfiguring: boolean) => (
    <TimerAlertSetupDialog
      visible
      startsTimer={false}
      isConfiguring={isConfiguring}
      onChoose={onChoose}
      onDismiss={() => {}}
    />
  );
  renderScreen(dialog(false));
  // The first two names end in a full stop and a space because AlertChoice joins label and
  // description that way; the last button has only its label.
  const choices = [/^نعم، نبّهني\. /, /^إشعار عادي\. /, "أبقِ التنبيهات متوقفة"];
  const press = () =>
    choices.forEach((name) => fireEvent.press(screen.getByRole("button", { name, hidden: true })));
  press();
  expect(onChoose.mock.calls).toEqual([["assured"], ["standard"], ["off"]]);

  // The round of presses above ended with "off", so the middle answer is pressed again to become
  // the one that should look busy.
  fireEvent.press(screen.getByRole("button", { name: choices[1] }));
  onChoose.mockClear();
  screen.rerender(dialog(true));
  press();
  expect(onChoose).not.toHaveBeenCalled();
  expect(screen.getAllByRole("button", { busy: true })).toEqual([
    screen.getByRole("button", { name: choices[1] }),
  ]);
});
