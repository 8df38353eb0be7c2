/*
 * Mounts a small owner of the timer and a child that shows its time, then counts which of the two
 * is drawn while a minute passes on fake timers. Home takes the view from the hook; Digits gets
 * the signal as a prop and subscribes to it by itself.
 */
import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { Text } from "react-native";
import { useSignal } from "@/core/state/signal";
import { formatTime } from "@/core/time/formatTime";
import { moveApp } from "@/platform/appState.fake";
import { type Phone, createPhone } from "./testTimer";
import { useVererazuTimer } from "./useVererazuTimer";
import type { VererazuTimer } from "./vererazuTimer";

interface Drawn {
  onDraw: (name: string) => void;
}

function Home({ phone, onDraw }: Drawn & { phone: Phone }) {
  onDraw("home");
  const timer = useVererazuTimer(phone.options, phone.services);
  return (
    <>
      <Text onPress={timer.toggleTimer}>{timer.status}</Text>
      <Digits time={timer.time} onDraw={onDraw} />
    </>
  );
}

function Digits({ time, onDraw }: Drawn & Pick<VererazuTimer, "time">) {
  onDraw("digits");
  return <Text>{formatTime(useSignal(time, (state) => state.remainingSeconds))}</Text>;
}

test("a second that passes redraws the digits and nothing else", async () => {
  jest.useFakeTimers({ now: Date.parse("2026-03-05T08:00:00Z") });
  moveApp("active");
  const onDraw = jest.fn();
  render(<Home phone={createPhone()} onDraw={onDraw} />);
  await act(() => jest.advanceTimersByTimeAsync(0));
  fireEvent.press(screen.getByText("idle"));
  screen.getByText("running");
  // The drawings from mounting and from the press are dropped here, so one "home" in the minute
  // that follows fails the test.
  onDraw.mockClear();
  // Each second has its own `act`; one jump of 60 seconds could merge several updates into a
  // single drawing.
  for (let second = 0; second < 60; second += 1) await act(() => jest.advanceTimersByTimeAsync(1000));
  screen.getByText("24:00");
  expect(onDraw.mock.calls).toEqual(Array(60).fill(["digits"]));
  jest.useRealTimers();
});
