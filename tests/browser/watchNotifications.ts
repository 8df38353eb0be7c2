import type { Page } from "playwright-core";

interface Shown {
  title: string;
  body: string;
  tag: string;
}

/** Keeps what the page shows as notifications, and gets hold of its alarm, which runs on the real clock. */
export function watchNotifications() {
  const watched = { shown: [] as object[], ring() {}, timesSet: 0 };
  class Recorded {
    static permission = "granted";
    constructor(title: string, { body, tag }: NotificationOptions) {
      watched.shown.push(Object.assign(this, { title, body, tag }));
    }
    close() {}
  }
  class WatchedWorker extends Worker {
    constructor(address: string, options?: WorkerOptions) {
      super(address, options);
      if (!String(address).includes("alarm")) return;
      const post = this.postMessage.bind(this);
      watched.ring = () => post(0);
      this.postMessage = (delay: unknown) => {
        watched.timesSet += 1;
        post(delay);
      };
    }
  }
  Object.assign(globalThis, { watched, Notification: Recorded, Worker: WatchedWorker });
}

/** The alarm is set anew with every notification that is scheduled. */
export const weekIsScheduled = (page: Page) => page.waitForFunction("watched.timesSet >= 35");

/** Sets the clock, and gives all that was shown since the page loaded, once there are so many. */
export async function shownBy(page: Page, time: string, count: number): Promise<Shown[]> {
  await page.clock.setSystemTime(time);
  await page.evaluate("watched.ring()");
  await page.waitForFunction(`watched.shown.length >= ${count}`);
  return page.evaluate("watched.shown.map(({ title, body, tag }) => ({ title, body, tag }))");
}
