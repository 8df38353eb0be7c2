/*
 * Drives the focus display through its provider and reads the outcome from a probe that prints the
 * flags that are on. The cases cover dismissing the card, hiding it from several places, steering
 * the session from the card and telling a downward swipe from other moves. Part of the display's
 * state is reachable without the provider, which the hiding case and the last step of the steering
 * case depend on.
 */
import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { router } from "expo-router";
import { Text } from "react-native";
import { isSwipeDown } from "@/core/dialogs/swipeDown";
import {
  type VererazuFocusDisplay,
  VererazuFocusDisplayProvider,
  type VererazuFocusSessionSummary,
  useVererazuFocusDisplay,
  useVererazuSessionCardHidden,
} from "./focusDisplay";
import { VererazuSessionMiniCard } from "./VererazuSessionMiniCard";

// Lets the card be pressed without a real router, and lets the test see the route.
jest.mock("expo-router", () => ({ router: { navigate: jest.fn() } }));

const session: VererazuFocusSessionSummary = {
  phase: "focus",
  status: "running",
  currentRound: 2,
  totalRounds: 4,
  remainingSeconds: 3725,
  progress: 0.4,
  intention: "اقرأ فصلًا",
  isOpenTimer: false,
};

function Flags({ onDraw }: { onDraw?: (display: VererazuFocusDisplay) => void }) {
  const display = useVererazuFocusDisplay();
  onDraw?.(display);
  // Flags appear in the order of the display's own fields, so the expected strings depend on that
  // order too.
  const on = Object.entries(display).flatMap(([name, value]) => (value === true ? [name] : []));
  return <Text testID="flags">{on.join(" ")}</Text>;
}

function renderDisplay(children?: React.ReactNode) {
  const onDraw = jest.fn<void, [VererazuFocusDisplay]>();
  const view = render(
    <VererazuFocusDisplayProvider>
      <Flags onDraw={onDraw} />
      {children}
    </VererazuFocusDisplayProvider>,
  );
  // The object from the first drawing. The tests go on calling it after later drawings, so its
  // functions have to work on the present state and not on that of the first one.
  return { ...view, onDraw, display: onDraw.mock.calls[0]![0] };
}
const flags = () => screen.getByTestId("flags").props.children as string;

test("a dismissed card stays away while the time runs and comes back with the next pause", () => {
  const { display, onDraw } = renderDisplay();
  // Without a session there is nothing to dismiss, and the flag must not wait for the next one.
  act(() => display.dismissFocusSessionCard());
  expect(flags()).toBe("");
  act(() => display.setFocusSessionSummary(session));
  act(() => display.dismissFocusSessionCard());
  onDraw.mockClear();
  // One second less and otherwise equal: the dismissal holds and the users of the display are not
  // drawn again.
  act(() => display.setFocusSessionSummary({ ...session, remainingSeconds: 3724 }));
  expect(onDraw).not.toHaveBeenCalled();
  expect(flags()).toBe("hasSessionSummary hasFocusSessionSummary isFocusSessionCardDismissed");
  act(() => display.setFocusSessionSummary({ ...session, status: "paused" }));
  expect(flags()).toBe("hasSessionSummary hasFocusSessionSummary");
});

// Two hold the card hidden, one through the hook and one through the returned release function.
// Letting go of the second must not show it while the first remains, which rules out a plain
// on/off flag.
test("the card is hidden until the last one who hid it lets go", () => {
  function Immersive({ hidden }: { hidden: boolean }) {
    useVererazuSessionCardHidden(hidden);
    return null;
  }
  const room = render(<Immersive hidden />);
  const { display } = renderDisplay();
  let release = () => {};
  // `void` keeps the release function from becoming the return value of the `act` callback.
  act(() => void (release = display.hideFocusSessionCard()));
  act(() => release());
  expect(flags()).toBe("isFocusSessionCardHidden");
  room.rerender(<Immersive hidden={false} />);
  expect(flags()).toBe("");
});

test("the card shows the session and steers it until the timer's screen is gone", () => {
  const { display, unmount } = renderDisplay(<VererazuSessionMiniCard />);
  const toggle = jest.fn();
  const end = jest.fn();
  act(() => {
    display.setFocusSessionToggleHandler(toggle);
    display.setFocusSessionEndHandler(end);
    display.setFocusSessionSummary(session);
    display.minimizeFocusSession();
  });
  // 3725 seconds are 62 × 60 + 5: the minutes run past 60 and no hours are shown.
  screen.getByText("62:05");
  screen.getByText("اقرأ فصلًا");
  fireEvent.press(screen.getByLabelText("إيقاف مؤقت"));
  fireEvent.press(screen.getByLabelText("إنهاء الجلسة"));
  expect([toggle, end].map((handler) => handler.mock.calls.length)).toEqual([1, 1]);
  fireEvent.press(screen.getByText("62:05"));
  expect(router.navigate).toHaveBeenCalledWith("/");
  // Opening the timer takes back the minimizing from above, so just the two summary flags stay on.
  expect(flags()).toBe("hasSessionSummary hasFocusSessionSummary");

  unmount();
  // The old object still exists after the provider is gone, but its toggle must no longer reach
  // the handler: the count stays at 1. The probe drawn afterwards finds no session left over.
  display.toggleFocusSession();
  expect(toggle).toHaveBeenCalledTimes(1);
  render(<Flags />);
  expect(flags()).toBe("");
});

// A swipe of 20 with 10 sideways counts, while 17 straight down is too short, 30 by 30 is too
// slanted and a second finger rules out even 40.
test.each([
  [1, 10, 20, true],
  [1, 0, 17, false],
  [1, 30, 30, false],
  [2, 0, 40, false],
])("%i fingers moving %i across and %i down dismiss the card: %s", (touches, dx, dy, dismisses) => {
  expect(isSwipeDown(touches, dx, dy)).toBe(dismisses);
});
