/*
 * Renders a small component that draws on the date, an interval and animation frames at once, and
 * checks that one stopped clock drives all three and that a dialog opens through the providers'
 * portal.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { useEffect, useState } from "react";
import { Text } from "react-native";
import { Button, Dialog, Portal } from "react-native-paper";
import { stopClock } from "./clock";
import { renderScreen } from "./renderScreen";

function Stopwatch() {
  const [frames, setFrames] = useState(0);
  const [time, setTime] = useState(0);
  const [open, setOpen] = useState(false);
  useEffect(() => {
    // Each frame asks for the next, so `frame` is replaced every time; the cleanup can then cancel
    // the one that is still waiting.
    let frame = requestAnimationFrame(function draw() {
      setFrames((count) => count + 1);
      frame = requestAnimationFrame(draw);
    });
    const timer = setInterval(() => setTime(Date.now()), 1000);
    return () => {
      cancelAnimationFrame(frame);
      clearInterval(timer);
    };
  }, []);
  return (
    <>
      <Text>{`${new Date(time).toTimeString().slice(0, 8)} ${frames}`}</Text>
      <Button onPress={() => setOpen(true)}>فتح</Button>
      <Portal>
        <Dialog visible={open}>
          <Dialog.Title>نافذة</Dialog.Title>
        </Dialog>
      </Portal>
    </>
  );
}

test("dates, timers and frames move together, under the app's providers", async () => {
  const clock = stopClock("2026-03-02T09:00");
  renderScreen(<Stopwatch />);
  await clock.advance(2000);
  // Two ticks of the interval lead from 09:00:00 to 09:00:02, and 2000 ms at 16 ms a frame make
  // 125 frames.
  expect(screen.getByText("09:00:02 125")).toBeVisible();
  fireEvent.press(screen.getByText("فتح"));
  await clock.advance(500);
  expect(screen.getByText("نافذة")).toBeVisible();
});
