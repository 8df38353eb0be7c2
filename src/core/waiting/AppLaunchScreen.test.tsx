/*
 * Measures under fake timers how long the launch cover takes to fade, before and after its words
 * have appeared.
 */
import { act, render } from "@testing-library/react-native";
import { AppLaunchScreen } from "./AppLaunchScreen";

beforeEach(() => jest.useFakeTimers());

/** How long the cover fades when the app is ready this long after the splash has gone. */
async function measureFade(readyAfter: number): Promise<number> {
  const onHidden = jest.fn();
  const cover = (isReady: boolean) => (
    <AppLaunchScreen
      canShowLoadingCopy
      isActive
      isReady={isReady}
      onHidden={onHidden}
      onPresented={() => {}}
    />
  );
  const { rerender } = render(cover(false));
  // The words come after 1500 ms, so 1000 falls short of them and 3000 is past them.
  await act(() => jest.advanceTimersByTimeAsync(readyAfter));
  rerender(cover(true));
  let faded = 0;
  // The limit ends the loop if `onHidden` never comes.
  while (onHidden.mock.calls.length === 0 && faded < 1000) {
    act(() => jest.advanceTimersByTime(20));
    faded += 20;
  }
  // Time runs on so that a second `onHidden` would be counted.
  act(() => jest.advanceTimersByTime(2000));
  expect(onHidden).toHaveBeenCalledTimes(1);
  return faded;
}

test("the cover fades faster while its words haven't shown", async () => {
  expect(await measureFade(1000)).toBeLessThan(240);
  expect(await measureFade(3000)).toBeGreaterThanOrEqual(320);
});
