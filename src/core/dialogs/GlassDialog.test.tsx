/*
 * Checks when a dialog reports that it has gone: not at once on hiding, but after the fade, and
 * again when it is unmounted while open.
 */
import { act, screen } from "@testing-library/react-native";
import { renderScreen } from "@tests/renderScreen";
import { GlassDialog } from "./GlassDialog";

test("it tells that it has closed once it has faded out, and when its owner goes", async () => {
  jest.useFakeTimers();
  const onClosed = jest.fn();
  const dialog = (visible: boolean) => <GlassDialog onClosed={onClosed} title="سؤال" visible={visible} />;
  const settle = () => act(() => jest.advanceTimersByTimeAsync(500));
  renderScreen(dialog(true));
  await settle();
  screen.rerender(dialog(false));
  expect(onClosed).toHaveBeenCalledTimes(0);
  await settle();
  expect(onClosed).toHaveBeenCalledTimes(1);
  screen.rerender(dialog(true));
  await settle();
  // Unmounted while still visible, so no fade comes first; this is the second report.
  screen.unmount();
  expect(onClosed).toHaveBeenCalledTimes(2);
});
