/*
 * Ends the app, taps a notification and checks the page that the next start opens.
 */
import { tray } from "./device/notifications";
import { openApp } from "./openApp";

test("the notification that starts the app opens its page, once, with home behind it", async () => {
  const app = await openApp();
  for (const [data, path] of [
    [{ scope: "habit-review-v1" }, "/habits"],
    [{ scope: "wyla-job-v1", kind: "cards-ready" }, "/cards-drafts"],
  ] as const) {
    tray.tapWhileEnded(data);
    await app.restart();
    await app.until(() => app.path() === path);
    await app.back();
    await app.until(() => app.path() === "/");
  }
  // A start without a new tap: the last notification must not open its page again.
  await app.restart();
  await app.see("ابدأ التركيز");
  expect(app.path()).toBe("/");
});
