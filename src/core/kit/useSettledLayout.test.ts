/*
 * Follows one hook through late inputs, a change of key and a stale measurement. The steps build
 * on each other: the sizes taken under "narrow" must be gone under "wide".
 */
import { act, renderHook } from "@testing-library/react-native";
import type { LayoutChangeEvent } from "react-native";
import { useSettledLayout } from "./useSettledLayout";

function layout(width: number, height: number) {
  return { nativeEvent: { layout: { x: 0, y: 0, width, height } } } as LayoutChangeEvent;
}

test("a layout has settled when every view was measured under its key", () => {
  const { result, rerender } = renderHook(
    ({ layoutKey, inputsReady }: { layoutKey: string; inputsReady: boolean }) =>
      useSettledLayout({ layoutKey, inputsReady, requiredSlots: ["header", "list"] }),
    { initialProps: { layoutKey: "narrow", inputsReady: false } },
  );
  // Made under "narrow" and kept, to be called once the key is "wide".
  const lateHandler = result.current.onLayout("header");
  act(() => result.current.onLayout("header")(layout(300, 46)));
  act(() => result.current.onLayout("list")(layout(300, 240)));
  expect(result.current.ready).toBe(false);

  // Sizes that came before the inputs were ready still count; the views need not be measured
  // again.
  rerender({ layoutKey: "narrow", inputsReady: true });
  expect(result.current.snapshot?.header).toEqual({ width: 300, height: 46 });

  rerender({ layoutKey: "wide", inputsReady: true });
  expect(result.current.snapshot).toBeNull();
  act(() => result.current.onLayout("list")(layout(600, 240)));
  expect(result.current.ready).toBe(false);
  // If this were accepted, it would replace the list's size under "wide", and the header alone
  // could not complete the layout below.
  act(() => lateHandler(layout(300, 46)));
  expect(result.current.ready).toBe(false);
  act(() => result.current.onLayout("header")(layout(600, 46)));
  expect(result.current.ready).toBe(true);
});
