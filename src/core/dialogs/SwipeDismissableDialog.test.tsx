/*
 * Drives the swipe dialog through taps outside, the back action and changes by its owner, on a
 * fake clock that each test moves by hand. Most tests use `Owner`, which hides the dialog when
 * asked to, as a real owner must. They check that a dismissal is reported only after the way out,
 * and that the back action goes to the uppermost layer first.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { type ComponentProps, type ReactNode, useState } from "react";
import { Text } from "react-native";
import { DOUBLE_TAP_MS } from "@/core/kit/doubleTap";
import { LayerGuard } from "@/core/kit/LayerGuard";
import { appStrings } from "@/core/texts/appStrings";
import { pressBack } from "@/platform/backAction.fake";
import { renderScreen } from "@tests/renderScreen";
import { SwipeDismissableDialog } from "./SwipeDismissableDialog";
import { useBackAction } from "./useBackAction";

type Props = Partial<ComponentProps<typeof SwipeDismissableDialog>>;

beforeEach(() => jest.useFakeTimers());

/**
 * `onDismiss` is taken out of the props so that the rest, spread last, can't replace the handler
 * that also hides the dialog.
 */
function Owner({ onDismiss, ...rest }: Props): ReactNode {
  const [isVisible, setVisible] = useState(true);
  return (
    <SwipeDismissableDialog
      visible={isVisible}
      onDismiss={() => {
        onDismiss?.();
        setVisible(false);
      }}
      {...rest}
    >
      <Text>عادة جديدة</Text>
    </SwipeDismissableDialog>
  );
}

/**
 * Long enough for a way in or out to finish; the async form also lets pending promises run between
 * timers.
 */
const settle = () => act(() => jest.advanceTimersByTimeAsync(1000));

test("a tap outside closes it after its way out", async () => {
  const onDismiss = jest.fn();
  renderScreen(<Owner onDismiss={onDismiss} />);
  await settle();
  fireEvent.press(screen.getByLabelText(appStrings.common.close));
  // The press only starts the way out; the owner hears of it at the end.
  expect(onDismiss).not.toHaveBeenCalled();
  await settle();
  expect(onDismiss).toHaveBeenCalledTimes(1);
  expect(screen.queryByText("عادة جديدة")).toBeNull();
});

// The shared key makes the second case an update of the same dialog to `visible={false}`, while
// null unmounts it.
test.each([
  ["takes away", null],
  ["hides", <SwipeDismissableDialog key="dialog" visible={false} />],
])("below a dialog that its owner %s, a double tap ends and the next touch counts", async (_, left) => {
  const isGuarded = () =>
    screen.queryAllByTestId("double-tap-guard", { includeHiddenElements: true }).length > 0;
  const page = (dialog: ReactNode) => (
    <>
      <LayerGuard />
      {dialog}
    </>
  );
  const onDismiss = () => screen.rerender(page(left));
  const dialog = <SwipeDismissableDialog key="dialog" visible onDismiss={onDismiss} />;
  renderScreen(page(dialog));
  await settle();
  fireEvent.press(screen.getByLabelText(appStrings.common.close));
  // Shortly before the double tap's time is up, the dialog has already gone but the guard still
  // stands. The next step ends 20 ms past that time, and the guard must be gone.
  await act(() => jest.advanceTimersByTimeAsync(DOUBLE_TAP_MS - 10));
  expect(screen.queryByLabelText(appStrings.common.close)).toBeNull();
  expect(isGuarded()).toBe(true);
  await act(() => jest.advanceTimersByTimeAsync(30));
  expect(isGuarded()).toBe(false);

  screen.rerender(page(dialog));
  await settle();
  // Taken away by the owner without a press, the dialog must still bring up the guard.
  onDismiss();
  expect(isGuarded()).toBe(true);
});

test("its owner may have a word first, and a step back uses the back action up", async () => {
  let proceed = () => {};
  // The first back action lowers it to 1, which counts as a step inside the dialog; the second
  // lowers it to 0, so a dismissal is requested.
  let step = 2;
  // Keeps `proceed` instead of calling it, so the dialog has to stay open until the test does.
  const onDismissRequest = jest.fn((next: () => void) => {
    proceed = next;
  });
  renderScreen(<Owner onBackPress={() => --step > 0} onDismissRequest={onDismissRequest} />);
  await settle();
  act(() => void pressBack());
  expect(onDismissRequest).not.toHaveBeenCalled();
  act(() => void pressBack());
  await settle();
  expect(onDismissRequest).toHaveBeenCalledTimes(1);
  expect(screen.getByText("عادة جديدة")).toBeTruthy();
  act(() => proceed());
  await settle();
  expect(screen.queryByText("عادة جديدة")).toBeNull();
});

test("an inert dialog answers nothing, and lets the back action close nothing below it", async () => {
  const onDismiss = jest.fn();
  // The key keeps this dialog mounted when the second one is added. Both share `onDismiss`, so a
  // call from either would fail the test.
  const below = <Owner key="below" onDismiss={onDismiss} />;
  renderScreen(<>{below}</>);
  await settle();
  screen.rerender(
    <>
      {below}
      <Owner interactionEnabled={false} onDismiss={onDismiss} />
    </>,
  );
  await settle();
  act(() => void pressBack());
  await settle();
  expect(onDismiss).not.toHaveBeenCalled();
});

test("a page that begins to listen under an open dialog gets the back action only after it", async () => {
  const onPageBack = jest.fn();
  const onDismiss = jest.fn();
  function Page({ listens }: { listens: boolean }) {
    useBackAction(listens, onPageBack);
    return <Owner onDismiss={onDismiss} />;
  }
  renderScreen(<Page listens={false} />);
  await settle();
  screen.rerender(<Page listens />);
  // The first back action closes the dialog and doesn't reach the page; the second reaches the
  // page, and the dialog's count stays at 1.
  for (const pageBacks of [0, 1]) {
    act(() => void pressBack());
    await settle();
    expect(onDismiss).toHaveBeenCalledTimes(1);
    expect(onPageBack).toHaveBeenCalledTimes(pageBacks);
  }
});
