/*
 * Lets the first step of a completion hang until the test frees it, to show that the hold on the
 * user and the guard against a second completion end at different times.
 */
import { act, renderHook } from "@testing-library/react-native";
import { SAVE_PATIENCE_MS } from "@/core/storage/waitForSave";
import { useIntentionCompletion } from "./useIntentionCompletion";

const review = { intention: "رياضيات", pathId: "path", sessionId: "session", closedAt: 0 };

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test("a completion that stalls is done once, and lets the user go on before it is saved", async () => {
  let goOn = () => {};
  const save = jest.fn(async () => true);
  const { result } = renderHook(() =>
    useIntentionCompletion({
      flushPlanning: () => new Promise<void>((resolve) => (goOn = resolve)),
      completeLinkedIntention: async () => undefined,
      completePendingIntentionReview: save,
    }),
  );
  const isHeld = () => [result.current.isSaving, result.current.isBusy()];
  let first: Promise<boolean> | undefined;
  act(() => void (first = result.current.complete(review)));
  expect(isHeld()).toEqual([true, true]);
  // Exactly at the limit `isBusy` is already false, as it asks for less than the patience.
  act(() => jest.advanceTimersByTime(SAVE_PATIENCE_MS));
  expect(isHeld()).toEqual([false, false]);
  // The first call still waits in its flush, so this one is turned away without saving.
  expect(await result.current.complete(review)).toBe(false);

  await act(async () => goOn());
  expect(await first).toBe(true);
  expect(save).toHaveBeenCalledTimes(1);
});
