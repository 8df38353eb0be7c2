/*
 * Checks the mapping from a notification's data to a destination, then the hook that follows taps.
 * The tables call `notificationDestination` directly and need no mocks of the platform. The last
 * test feeds one response through both channels, the listener and `lastResponse`, and counts what
 * comes out.
 */
import { renderHook, waitFor } from "@testing-library/react-native";
import { router } from "expo-router";
import { isExternalLaunch, launchChecked } from "@/core/launch/launchMarkers";
import { notifications, type NotificationResponse } from "@/platform/notifications";
import { notificationDestination, useNotificationRouting } from "./notificationRouting";

jest.mock("expo-router", () => ({ router: { push: jest.fn() } }));

/**
 * The fixed `id` and `at` make two taps built here look like the same one to the hook, whose key
 * for the default action is "n:default:5".
 */
const shown = (data: Record<string, unknown>) => ({ id: "n", at: 5, content: { title: "", data } });
const planning = { scope: "planning-intention-reminder", day: "2026-04-24" };

test.each([
  [
    { scope: "vardel-campaign-v1", campaignId: "12", preview: 1 },
    "tab",
    { campaignId: "12", campaignPreview: "0" },
  ],
  [{ scope: "focus-room-reminder-v1", code: "ABCIL2" }, "page", "/focus-room?code=ABCIL2"],
  [{ scope: "prayer-reminder-v1" }, "page", "/settings-section?section=wyla-companion&target=prayer"],
  [{ scope: "wyla-job-v1", kind: "cards-ready" }, "page", "/cards-drafts"],
  [{ scope: "habit-review-v1" }, "tab", "/habits?review=1"],
  [{ scope: "cards-review-v1" }, "page", "/cards-review?reminder=1"],
  [{ scope: "thought-vault-reminder" }, "tab", "/?thoughtVault=review"],
  [
    { ...planning, intentionId: "imported-anchor-7" },
    "tab",
    { anchorDay: "2026-04-24", anchorIntention: "imported-anchor-7" },
  ],
  [{ ...planning, intentionId: "other" }, "tab", "/planning?day=2026-04-24"],
  [{ scope: "focus-routine-reminder" }, "tab", "/?focusReminder=open"],
])("a tap on %j", (data, kind, target) => {
  const to = typeof target === "string" ? target : { pathname: "/", params: target };
  expect(notificationDestination(shown(data))).toEqual({ kind, to });
});

// A known scope is not enough, the data must hold too: an id with a leading zero, a code in lower
// case and the 30th of February are refused. The timer's scope gives null by design, as home
// answers it.
test.each([
  { scope: "vardel-campaign-v1", campaignId: "012" },
  { scope: "focus-room-reminder-v1", code: "abc234" },
  { ...planning, day: "2026-02-30" },
  { scope: "vererazu-timer" },
])("%j leads nowhere", (data) => expect(notificationDestination(shown(data))).toBeNull());

test("the tap that opened the app is followed once, cleared, and counts as a start from outside", async () => {
  const response: NotificationResponse = {
    actionId: "default",
    notification: shown({ scope: "cards-review-v1" }),
  };
  // Does nothing until the hook subscribes and the spy swaps in the real listener, so `heard` may
  // be called only after `rerender(true)`.
  let heard: (response: NotificationResponse) => void = () => undefined;
  jest.spyOn(notifications, "onResponse").mockImplementation((listener) => {
    heard = listener;
    return () => undefined;
  });
  jest.spyOn(notifications, "lastResponse").mockResolvedValue(response);
  const clear = jest.spyOn(notifications, "clearLastResponse").mockResolvedValue();

  // Starts with the stack hidden: the effect returns early and must not ask for the last response
  // yet.
  const { rerender } = renderHook((shows: boolean) => useNotificationRouting(shows), { initialProps: false });
  expect(notifications.lastResponse).not.toHaveBeenCalled();
  rerender(true);
  // The first of two arrivals. `lastResponse` then delivers the same response, its key equals
  // `routed`, and so both `push` and `clear` run once.
  heard(response);
  await launchChecked();
  await waitFor(() => expect(clear).toHaveBeenCalledTimes(1));
  expect(router.push).toHaveBeenCalledTimes(1);
  expect(isExternalLaunch()).toBe(true);
});
