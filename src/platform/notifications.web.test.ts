/*
 * Runs the browser's module with doubles for `Notification` and `Worker`. Of two notifications due
 * in the background, only the one that is not sticky may be made.
 */
import { moveApp } from "./appState.fake";

test("a browser shows what is due, but no status at every change of tab", async () => {
  const shown: string[] = [];
  class Notification {
    static permission = "granted";
    constructor(title: string) {
      shown.push(title);
    }
  }
  class Worker {
    postMessage() {}
  }
  // Has to come before the module is loaded, which decides at that moment whether notifications
  // are supported.
  Object.assign(globalThis, { Notification, Worker, navigator: { userAgent: "" } });
  const { notifications } = jest.requireActual<typeof import("./notifications.web")>("./notifications.web");
  // In front, with no handler set, neither would be shown.
  moveApp("background");
  await notifications.schedule("status", { title: "status", data: {}, sticky: true }, { kind: "now" });
  await notifications.schedule("end", { title: "end", data: {} }, { kind: "date", at: Date.now() });
  expect(shown).toEqual(["end"]);
  moveApp("active");
});
