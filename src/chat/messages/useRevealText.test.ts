/*
 * Drives the hook with fake timers and compares the visible words at exact moments. One test
 * follows a fixed text to its end; the other lets a text grow, then swaps it for an unrelated one.
 */
import { act, renderHook } from "@testing-library/react-native";
import { useRevealText } from "./useRevealText";

const words = (count: number) => Array.from({ length: count }, (_, at) => `w${at}`).join(" ");
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

function reveal(text: string) {
  return renderHook((now: string) => useRevealText(now), { initialProps: text });
}

beforeEach(() => jest.useFakeTimers());

test("a hundred words come three at a time, the first of them at once", async () => {
  const { result } = reveal(`${words(100)}\n`);
  expect(result.current).toEqual({ visible: words(3), done: false });
  // A hundred words in 40 steps make chunks of three, 30 ms apart: 3 at once and 32 × 3 more are
  // 99. The next step would reach 102 and is held at 100.
  await pass(32 * 30);
  expect(result.current).toEqual({ visible: words(99), done: false });
  await pass(30);
  expect(result.current).toEqual({ visible: `${words(100)}\n`, done: true });
});

test("a text that grows faster than the steps keeps coming, and another text begins anew", async () => {
  const { result, rerender } = reveal(words(10));
  let visible = "";
  for (let count = 11; count <= 40; count++) {
    // Ten milliseconds are less than any pause between steps here, so a timer begun again with
    // each new text would never fire.
    await pass(10);
    rerender(words(count));
    expect(result.current.visible.startsWith(visible)).toBe(true);
    visible = result.current.visible;
  }
  expect(visible.startsWith(words(5))).toBe(true);
  rerender("نص آخر تماما");
  expect(result.current).toEqual({ visible: "نص", done: false });
});
