/*
 * Checks when screens take and give up their hold on the display, by counting the tags held in the
 * fake platform.
 */
import { renderHook } from "@testing-library/react-native";
import { moveApp } from "@/platform/appState.fake";
import { awakeTags } from "@/platform/keepAwake.fake";
import { useScreenAwake } from "./useScreenAwake";

test("keeps the screen on while it is wanted and the app is in front, each screen for itself", () => {
  const first = renderHook(({ enabled }: { enabled: boolean }) => useScreenAwake(enabled, "focus"), {
    initialProps: { enabled: true },
  });
  // Both hooks pass the same tag, yet two are held, because each adds its own id.
  const second = renderHook(() => useScreenAwake(true, "focus"));
  expect(awakeTags.size).toBe(2);
  second.unmount();
  expect(awakeTags.size).toBe(1);

  moveApp("background");
  expect(awakeTags.size).toBe(0);
  moveApp("active");
  expect(awakeTags.size).toBe(1);
  // Once disabled, a return to the front must not take the hold again.
  first.rerender({ enabled: false });
  moveApp("background");
  moveApp("active");
  expect(awakeTags.size).toBe(0);
});
