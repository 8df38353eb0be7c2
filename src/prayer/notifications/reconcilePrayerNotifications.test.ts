/*
 * Runs the reconciler against fakes of the notification platform and the key-value store, with a
 * faked clock that starts at 09:00 on 2 March 2026. The fakes play the phone and outlive a
 * reconciler, so calling createPrayerReconciler again within a test stands for a restart of the
 * app. The tests compare what the fake still has pending with the ledger, because an id that the
 * ledger holds and the phone lacks is what the reconciler takes for announced.
 */
import { readFileSync } from "node:fs";
import { prayerReminders as texts } from "@/core/texts/app/prayerReminders";
import { keyValueStore } from "@/platform/keyValue.fake";
import { notifications } from "@/platform/notifications.fake";
import { places, testPreferences } from "../testPlaces";
import { loadAcceptedPrayerNotifications, PRAYER_NOTIFICATION_STORAGE_KEY } from "./acceptedLedger";
import { createPrayerReconciler, type PrayerReconciler } from "./reconcilePrayerNotifications";

const MINUTE = 60_000;
const cairo = testPreferences();
const laterDhuhr = testPreferences({ adjustments: { ...cairo.adjustments, dhuhr: 10 } });
const off = testPreferences({ notificationsEnabled: false });

const pending = () => [...notifications.planned.values()];
const pendingIds = () => pending().map(({ content }) => content.data.occurrenceId);
let reconcile: PrayerReconciler;

/** Lets the next prayer come, and a minute more. */
function passNextPrayer() {
  // Takes the first planned entry for the next prayer, which relies on the reconciler scheduling
  // in order of time.
  jest.setSystemTime(pending()[0]!.at + MINUTE);
  notifications.deliverDue();
}

/** Does something as the tenth notification is handed over, or taken back. */
function atTenth(step: "schedule" | "cancel", work: () => unknown) {
  // Kept before the spy replaces it; looked up inside the mock, it would be the mock itself.
  const original = notifications[step] as (...request: unknown[]) => Promise<never>;
  let count = 0;
  jest.spyOn(notifications, step).mockImplementation(async (...request: unknown[]) => {
    // Nine calls have gone through by then. The tenth goes through after the work, unless the work
    // rejects, and later calls pass untouched.
    if ((count += 1) === 10) await work();
    return original(...request);
  });
}

beforeEach(() => {
  jest.useFakeTimers({ now: new Date("2026-03-02T09:00") });
  jest.restoreAllMocks();
  notifications.reset();
  keyValueStore.reset();
  // A new reconciler for each test, since it remembers withdrawn ids and whether it has run
  // before.
  reconcile = createPrayerReconciler();
});

test("35 prayers are pending however often it runs, and only the last asks for renewal", async () => {
  // A channel under an older id. It has to be gone after the run, or the count of five below would
  // be six.
  await notifications.createChannel({ id: "prayer-reminder-v1-asr", name: "", importance: "high" });
  await reconcile(cairo);
  const first = pending();
  expect(await reconcile(cairo)).toBe(first.at(-1)!.at);
  expect(pending()).toEqual(first);
  expect(first.map(({ content }) => content.body)).toEqual([
    ...Array(34).fill(texts.notificationBody),
    texts.notificationRenewBody,
  ]);
  expect(first[0]).toMatchObject({
    id: "prayer-reminder-v1:2026-03-02:dhuhr",
    content: { title: "حان وقت صلاة الظهر", sound: "prayer_dhuhr.wav" },
    trigger: { at: Date.parse("2026-03-02T12:08+02:00"), channelId: "prayer-reminder-v2-dhuhr" },
  });
  expect(notifications.channels.size).toBe(5);
  for (const { sound } of notifications.channels.values()) {
    expect(readFileSync("app.json", "utf8")).toContain(`./assets/sounds/${sound}`);
    expect(readFileSync(`assets/sounds/${sound}`).length).toBeGreaterThan(0);
  }
});

test("switching off cancels the prayers only, and switching on brings them all back", async () => {
  await reconcile(cairo);
  const first = pendingIds();
  await notifications.schedule("other", { title: "", data: {} }, { kind: "daily", hour: 1, minute: 0 });
  expect(await reconcile(off)).toBeNull();
  expect(pending().map(({ id }) => id)).toEqual(["other"]);
  await reconcile(cairo);
  // The foreign notification was never cancelled, so it now stands first in the map, ahead of the
  // prayers, and is sliced off.
  expect(pendingIds().slice(1)).toEqual(first);
});

test("an announced prayer that is moved later does not come again, in any week", async () => {
  for (let day = 0; day < 20; day += 1) {
    await reconcile(cairo);
    while (pending()[0]!.content.data.prayer !== "dhuhr") passNextPrayer();
    passNextPrayer();
    // Dhuhr came at 12:08 and the clock stands at 12:09. Ten minutes later it would be 12:18 and
    // ahead again, but its id holds only day and prayer, so it still counts as announced.
    await reconcile(laterDhuhr);
    expect(pending()[0]!.content.data.prayer).toBe("asr");
  }
  // By now 96 prayers have come: one on the first day and five for each of the 19 days after. The
  // ledger holds 70 ids, the 35 pending and 35 that have come, so it does not grow without end.
  expect(await loadAcceptedPrayerNotifications()).toHaveLength(70);
});

test("what vanishes from a phone counts as announced", async () => {
  await reconcile(cairo);
  // The ledger still lists dhuhr while the other 34 are pending, so the next run takes it for
  // announced, although its time has not come.
  notifications.planned.delete(pending()[0]!.id);
  await createPrayerReconciler()(cairo);
  expect(pendingIds()[0]).toBe("2026-03-02:asr");
});

test("a new phone with the old one's data announces the whole week", async () => {
  await reconcile(cairo);
  const week = pendingIds();
  // Unlike the single loss above, nothing at all is pending here. The new run then counts the ids
  // that are not yet due as withdrawn and schedules them again.
  notifications.planned.clear();
  await createPrayerReconciler()(cairo);
  expect(pendingIds()).toEqual(week);
});

test.each(["cancel", "schedule"] as const)(
  "a phone that kills the app at the tenth %s of a renewal loses no prayer",
  async (step) => {
    await reconcile(cairo);
    const week = pendingIds();
    let killed: [Map<string, string>, typeof notifications.planned] | undefined;
    // Copies storage and pending notifications at the moment of the kill. The maps must be copied,
    // because the renewal goes on changing the fakes.
    atTenth(step, () => (killed = [new Map(keyValueStore.entries), new Map(notifications.planned)]));
    await reconcile(cairo);
    // The renewal ran on to its end, so both fakes are set back to the copied moment before the
    // restart.
    for (const [id, text] of killed![0]) keyValueStore.entries.set(id, text);
    notifications.planned.clear();
    for (const [id, planned] of killed![1]) notifications.planned.set(id, planned);
    // Makes sure that the copy was taken half-way: nine cancelled leave 26 of 35, and nine
    // scheduled make 9.
    expect(pendingIds().length).toBeLessThan(30);
    await createPrayerReconciler()(cairo);
    expect(pendingIds()).toEqual(week);
  },
);

test("a browser gets its week back after a reload, without the prayer that has come", async () => {
  // Such a platform forgets its notifications with the page, so the reconciler does not mark the
  // ledger complete after scheduling.
  Object.assign(notifications, { outlivesApp: false });
  await reconcile(cairo);
  passNextPrayer();
  // The moved dhuhr would be due at 12:18, nine minutes from now, so only the ledger keeps it from
  // coming twice.
  await reconcile(laterDhuhr);
  const before = pending();
  notifications.planned.clear();
  await createPrayerReconciler()(laterDhuhr);
  expect(pending()).toEqual(before);
  expect(pendingIds()[0]).toBe("2026-03-02:asr");
});

test("iOS gets ten, and needs no channel", async () => {
  Object.assign(notifications, { hasChannels: false, keepsFewPending: true });
  // Without channels there is no importance to report, and null must not be read as a blocked
  // channel.
  jest.spyOn(notifications, "channelImportance").mockResolvedValue(null);
  await reconcile(cairo);
  expect(pending()).toHaveLength(10);
  expect(pending().at(-1)!.content.body).toBe(texts.notificationRenewBody);
});

test("a job that is overtaken half-way leaves the field to the next", async () => {
  let isCurrent = true;
  let second: Promise<number | null> | undefined;
  atTenth("schedule", async () => {
    isCurrent = false;
    second = reconcile(testPreferences({ location: places.mecca }));
    await jest.advanceTimersByTimeAsync(1000);
  });
  // The first job completes its tenth request, finds itself overtaken before the eleventh, takes
  // the ten back and gives null.
  expect(await reconcile(cairo, () => isCurrent)).toBeNull();
  await second;
  expect(pending()).toHaveLength(35);
  // The id is the same as for Cairo, since it names no place; only the time shows that this is
  // Mecca's dhuhr.
  expect(pending()[0]).toMatchObject({
    id: "prayer-reminder-v1:2026-03-02:dhuhr",
    at: Date.parse("2026-03-02T12:34+03:00"),
  });
  // Had the ten requests of the first job stayed in the ledger as announced, the second would have
  // skipped those prayers.
  expect(await loadAcceptedPrayerNotifications()).toEqual(pendingIds());
});

test.each<[string, () => unknown]>([
  [
    "prayer_notifications_denied",
    () => (notifications.current = { granted: false, canAskAgain: false, status: "denied" }),
  ],
  [
    "prayer_channel_denied",
    () =>
      jest
        .spyOn(notifications, "channelImportance")
        .mockImplementation(async (id) => (id.endsWith("isha") ? "none" : "high")),
  ],
  ["no more alarms", () => atTenth("schedule", () => Promise.reject(new Error("no more alarms")))],
])("after %s nothing is pending, and nothing counts as announced", async (message, spoil) => {
  // Fills the phone first, so that the failing run has an earlier batch to take back. A denied
  // permission stops it before a new batch is recorded, while the refused alarm comes after nine
  // were handed over.
  await reconcile(cairo);
  spoil();
  await expect(reconcile(cairo)).rejects.toThrow(message);
  expect(pending()).toEqual([]);
  expect(await loadAcceptedPrayerNotifications()).toEqual([]);
});

test("a polar day without the chosen prayer is a failure, not an empty success", async () => {
  jest.setSystemTime(new Date("2026-06-15"));
  // The sun does not set in Tromsø in mid-June, so maghrib has no time and no occurrence lies
  // ahead.
  const polar = testPreferences({ location: places.tromso, prayers: ["maghrib"] });
  await expect(reconcile(polar)).rejects.toThrow("prayer_calculation_unavailable");
});

test("one that cannot be cancelled stays in the ledger", async () => {
  await reconcile(cairo);
  jest.spyOn(notifications, "cancel").mockRejectedValueOnce(new Error("busy"));
  await expect(reconcile(off)).rejects.toThrow("busy");
  // Only the first cancel fails, which is dhuhr's. It may still come, so it stays recorded, while
  // the other 34 leave the ledger.
  expect(await loadAcceptedPrayerNotifications()).toEqual(["2026-03-02:dhuhr"]);
});

test.each(["failWrites", "failReads"] as const)(
  "prayers cancelled during %s of the storage are not taken for announced",
  async (fault) => {
    await reconcile(cairo);
    const first = pendingIds();
    keyValueStore[fault] = new Error("storage");
    // With failing writes the cancelling is done before the ledger is saved; with failing reads
    // the reconciler cancels because it cannot tell what was announced.
    await expect(reconcile(off)).rejects.toThrow("storage");
    expect(pending()).toEqual([]);
    keyValueStore[fault] = null;
    // The ledger still lists the cancelled ids. The same reconciler remembers them as withdrawn,
    // which is why no new one is made here.
    await reconcile(cairo);
    expect(pendingIds()).toEqual(first);
  },
);

// Cut-off JSON, a name that is not among the prayers, and an id that occurs twice.
test.each([
  "{",
  '{"version":1,"accepted":["2026-03-02:duha"]}',
  '{"version":1,"accepted":["2026-03-02:asr","2026-03-02:asr"]}',
])("the damaged ledger %s is begun anew, and the same stays pending", async (text) => {
  await reconcile(cairo);
  const first = pendingIds();
  keyValueStore.entries.set(PRAYER_NOTIFICATION_STORAGE_KEY, text);
  await reconcile(cairo);
  expect(pendingIds()).toEqual(first);
});

test("a newer app's ledger stays as it is, with nothing pending", async () => {
  const text = '{"version":2,"accepted":[]}';
  await reconcile(cairo);
  keyValueStore.entries.set(PRAYER_NOTIFICATION_STORAGE_KEY, text);
  await expect(reconcile(cairo)).rejects.toThrow("invalid_prayer_notification_ledger");
  // The unreadable ledger makes the run cancel what is pending and fail before it saves, so the
  // text of the newer version survives.
  expect(pending()).toEqual([]);
  expect(keyValueStore.entries.get(PRAYER_NOTIFICATION_STORAGE_KEY)).toBe(text);
});
