/*
 * Drives a mounted time picker by taps, accessibility actions and raw scroll events, then compares
 * the whole list of minutes it handed out. Each test renders its own controlled host, so that a
 * choice comes back as the next value, and a stopped clock lets the scroll tests decide when
 * enough quiet has passed.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { useState } from "react";
import { ScrollView } from "react-native";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { HabitTimePicker } from "./HabitTimePicker";

const chosen = jest.fn();
const scrollTo = jest.mocked(ScrollView.prototype.scrollTo);

function Picker() {
  // 20:05 lies past midday, so hour row 8 and minute row 5 are selected at first.
  const [minutes, setMinutes] = useState(20 * 60 + 5);
  return <HabitTimePicker minutes={minutes} onChange={(next) => (chosen(next), setMinutes(next))} />;
}

function turn(wheel: 0 | 1, event: string, y: number, height = 132) {
  const nativeEvent = { contentOffset: { y }, layoutMeasurement: { height } };
  fireEvent(screen.UNSAFE_getAllByType(ScrollView)[wheel]!, event, { nativeEvent });
}

beforeEach(() => void chosen.mockClear());

test("an hour keeps its half of the day, a half its hour, and the wheel follows a tap", () => {
  renderScreen(<Picker />);
  fireEvent.press(screen.getByLabelText("الساعة: 12"));
  expect(scrollTo).toHaveBeenLastCalledWith({ y: 0, animated: false });
  fireEvent.press(screen.getByLabelText("ص"));
  fireEvent(screen.getByLabelText("الساعة"), "accessibilityAction", {
    nativeEvent: { actionName: "decrement" },
  });
  // The tap gives 720 + 0 + 5 = 725 and the half gives 725 % 720 = 5; the decrement is held at row
  // 0, which is already selected, and so gives nothing.
  expect(chosen.mock.calls).toEqual([[725], [5]]);
});

test("a fling runs on past the row at which the finger left, and counts where it comes to rest", async () => {
  const clock = stopClock("2026-03-02T09:00");
  renderScreen(<Picker />);
  // Mounting has already scrolled to the selected row; only calls after this point matter here.
  scrollTo.mockClear();
  turn(1, "scrollEndDrag", 10 * 44);
  // The steps come 50 ms apart, less than the wheel's 120 ms of quiet, so each restarts the wait.
  // The last offset, 29.8 rows, rounds to row 30.
  for (const row of [14, 22, 29.8]) {
    turn(1, "scroll", row * 44);
    await clock.advance(50);
  }
  await clock.advance(200);
  expect(chosen.mock.calls).toEqual([[1210], [1230]]);
  expect(scrollTo).not.toHaveBeenCalled();
});

test("a wheel that was left while it turned keeps its hour", async () => {
  const clock = stopClock("2026-03-02T09:00");
  renderScreen(<Picker />);
  // With a height of zero the offset is ignored; otherwise row 0 would be chosen and 725 handed
  // out.
  turn(0, "scroll", 0, 0);
  await clock.advance(200);
  expect(chosen).not.toHaveBeenCalled();
});
