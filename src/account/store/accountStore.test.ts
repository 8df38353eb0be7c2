import { testCard, testDeck } from "@/cards/content/testCards";
import { appStrings } from "@/core/texts/appStrings";
import { asPlainFile, fullBackup, testPicture } from "@tests/account/fullBackup";
import { newDevice, type TestApp, until } from "@tests/account/testDevice";
import accounts from "@tests/servers/services/accounts";
import cloudBackups from "@tests/servers/services/cloudBackups";
import { standInForEachTest } from "@tests/servers/standInForEachTest";

const texts = appStrings.account;
const servers = standInForEachTest();
const WRITE = "PUT /api/account/backup";
const MINUTE = 60_000;

/**
 * Looked up anew at each call, so a test sees the account as the service holds it at that moment.
 */
const cloud = () => servers.service(accounts).account("salma", "google");
const writeElsewhere = (payload: object = fullBackup()) =>
  servers.service(cloudBackups).store(cloud(), asPlainFile(payload));
/**
 * Counts the requests that reached the server, including those it was told to fail, stall or
 * break. A write that was refused on the device does not show up here.
 */
const writes = () => servers.received(WRITE).length;
const sessionCount = async (app: TestApp) => (await app.intentions().createIntentionBackup()).sessions.length;

const realNow = Date.now;
/**
 * Leads add up: the current lead is measured against the real clock and extended, so two calls
 * with a minute each put the clock two minutes ahead. The clock keeps running from there. Only
 * Date.now is moved; pending timers do not fire any sooner.
 */
function pass(ms: number) {
  const ahead = Date.now() - realNow() + ms;
  Date.now = () => realNow() + ahead;
}
// Without this the next test would start with a clock that is already ahead.
afterEach(() => void (Date.now = realNow));

/**
 * Each call makes a new device, while the servers stay the same within a test. Calling it twice in
 * one test therefore gives a second phone on the same account.
 */
async function signedIn() {
  const device = newDevice();
  const app = await device.start();
  await app.signIn();
  return { device, app, account: app.account };
}

/** Cards with so many pictures, of which the device has the files only `withFiles`. */
async function addPictures(app: TestApp, count: number, withFiles = true) {
  // The index is the seed of the picture, so a test can produce the same bytes again with
  // testPicture and put them into the cloud itself.
  const pictures = Array.from({ length: count }, (_, index) => testPicture(index));
  const cards = pictures.map(({ image }, index) =>
    testCard(`p-${1000 + index}`, "pictures", { frontImage: image }),
  );
  await app.cards().restoreBackup({ version: 1, decks: [testDeck("pictures")], cards, schedules: [] });
  for (const { image, bytes } of withFiles ? pictures : []) await app.storeCardImage(image.id, bytes);
  return pictures.map(({ image }) => image.id);
}

describe("the session", () => {
  test("Apple's page is answered with the verifier; giving up or a strange link signs nobody in", async () => {
    const app = await newDevice().start();
    // Plays the visit to the sign-in page: `end` picks, from the app links found on the page, the
    // one with which the page closes, or null when the user closes it. The result is the profile
    // id or else the error, so null means that nobody is signed in and nothing is told.
    async function signIn(end: (links: string[]) => string | null) {
      app.authPage.visit = async (address) =>
        end((await (await fetch(address)).text()).match(/vererazu:[^"]+/g)!);
      await app.account().signIn("apple");
      return app.account().metadata?.profile.id ?? app.account().error;
    }
    expect(await signIn(() => null)).toBeNull();
    expect(await signIn(([own]) => `${own}&cancelled`)).toBeNull();
    expect(await signIn(([own]) => own!.replace("/apple", "/google"))).toBe(texts.failed);
    // None of the three attempts so far may have reached the exchange: the link is checked on the
    // device before anything is sent.
    expect(servers.received("POST /api/account/apple/exchange")).toEqual([]);
    expect(await signIn(([, second]) => second!)).toBe("apple:omar");
    expect(app.accountWalletScope.get()).toEqual({ ready: true, owner: `${servers.origin}:apple:omar` });
  });

  // The address comes from the service's answer, so its origin has to be checked before the page
  // opens; an error shown afterwards would be too late.
  test("no page of another origin is opened", async () => {
    const app = await newDevice().start();
    servers.on("POST /api/account/apple/start", () => ({ url: "https://elsewhere.test/authorize" }));
    app.authPage.visit = jest.fn();
    await app.account().signIn("apple");
    expect(app.authPage.visit).not.toHaveBeenCalled();
    expect(app.account().error).toBe(texts.failed);
  });

  test("a session that cannot be stored is ended at the service", async () => {
    const device = newDevice();
    const app = await device.start();
    // The store starts to fail only after the app has started, so the service has already opened a
    // session when keeping it fails. That session must be ended there, as the device shows nobody
    // signed in who could do it later.
    device.secureStore.secureStoreFailure.current = new Error("locked");
    await app.signIn();
    expect(app.account()).toMatchObject({ metadata: null, error: texts.failed });
    expect(servers.received("POST /api/account/sign-out")).toHaveLength(1);
  });

  test("offline, the stored profile shows and nothing is written until the cloud is known", async () => {
    const { device } = await signedIn();
    // Stopped between the two starts, so the second one has the stored profile but cannot learn
    // what the cloud holds.
    servers.stop();
    const app = await device.start();
    expect(app.account()).toMatchObject({
      metadata: { profile: { id: "google:salma" } },
      error: texts.failed,
      canBackUp: false,
    });
    servers.resume();
    await app.leave();
    // Being online again is not enough. The status is still unknown, so the backup ends with an
    // error before it writes; once retryBackupStatus has fetched it, the next leaving writes.
    expect([writes(), app.account().error]).toEqual([0, texts.backupSafetyUnavailable]);
    await app.account().retryBackupStatus();
    await app.leave();
    expect(writes()).toBe(1);
  });

  test.each([
    ["at the start", null],
    ["in an operation", texts.sessionExpired],
  ])("a 401 %s signs out and keeps the data", async (when, error) => {
    // The restored backup holds one session, which is how the end of the test can tell that
    // signing out kept the data.
    const { device, app: first } = await signedIn();
    await first.pipeline.restore(asPlainFile(fullBackup()));
    servers.service(accounts).expireSessions();
    // At the start the expired session is dropped without a message, and backupNow then finds no
    // account and does nothing. In the other case backupNow itself meets the 401 and the user is
    // told.
    const app = when === "at the start" ? await device.start() : first;
    await app.account().backupNow();
    expect(app.account()).toMatchObject({ metadata: null, error });
    expect([device.secureStore.secrets.has("account.session.v1"), await sessionCount(app)]).toEqual([
      false,
      1,
    ]);
  });

  // Two failures with different results. When the preparation rejects, the account goes on as
  // before and can still back up. When the service fails the deletion, backups stop and the wallet
  // loses its owner, yet the account remains signed in far enough for a second deletion to
  // succeed.
  test("a deletion waits for its preparation, and one that failed allows no more backups", async () => {
    const { app, account } = await signedIn();
    await account().deleteAccount(() => Promise.reject(new Error("rooms")));
    expect(account()).toMatchObject({ error: texts.failed, canBackUp: true });
    servers.failNext("DELETE /api/account", { status: 503 });
    await account().deleteAccount();
    await account().backupNow();
    expect([writes(), app.accountWalletScope.get()]).toEqual([0, { ready: true, owner: null }]);
    await account().deleteAccount();
    expect([account().metadata, servers.service(accounts).ids()]).toEqual([null, []]);
  });
});

describe("the backup", () => {
  // Write 1 is the first leaving; the second leaving and the one after a restart find the same
  // content and send nothing. Write 2 follows the new activity, and write 3 sends that same
  // content a day later. With the switch off, another day adds none.
  test("leaving the app writes what has changed, and the same again after a day", async () => {
    const { device, app } = await signedIn();
    await app.leave();
    await app.leave();
    const restarted = await device.start();
    await restarted.leave();
    expect(writes()).toBe(1);
    await restarted.intentions().recordBreathingActivity("تنفس", 60, "calm");
    await restarted.leave();
    pass(24 * 60 * MINUTE);
    await restarted.leave();
    expect(writes()).toBe(3);
    await restarted.account().setAutoBackup(false);
    pass(24 * 60 * MINUTE);
    await restarted.leave();
    expect(writes()).toBe(3);
  });

  // The cloud has a backup before this phone signs in. Leaving the app, turning the switch on and
  // backing up by hand are three separate ways to a write, and each has to be refused until the
  // user restores or replaces.
  test("an empty phone does not overwrite the cloud", async () => {
    writeElsewhere();
    const { app, account } = await signedIn();
    await app.leave();
    await account().setAutoBackup(true);
    await account().backupNow();
    expect(account()).toMatchObject({ error: texts.backupChanged, backupSafety: { needsRestore: true } });
    expect(writes()).toBe(0);
  });

  test("what was damaged on the device does not go missing in the cloud", async () => {
    const { device, app, account } = await signedIn();
    await app.leave();
    // Broken JSON in one store, after a backup that still had its content. The damage is found
    // only while the next snapshot is made, so the need for a restore must be checked after the
    // snapshot. The block also has to outlast the restart below.
    device.keyValue.keyValueStore.entries.set("@ostrel/cards/subjects/v1", "{");
    await app.intentions().recordBreathingActivity("تنفس", 60, "calm");
    await app.leave();
    expect([writes(), account().backupSafety.needsRestore]).toEqual([1, true]);
    await (await device.start()).leave();
    expect(writes()).toBe(1);
  });

  // Rounds 1 to 4 fail and round 5 arrives, which is more than the three tries that missing
  // pictures get. The second leaving in each round falls within the same minute and must not send
  // anything.
  test("content that has not arrived is tried again after any number of failures, a minute apart", async () => {
    const { app } = await signedIn();
    servers.failNext(WRITE, { status: 503, times: 4 });
    for (let round = 1; round <= 5; round += 1) {
      await app.leave();
      await app.leave();
      expect(writes()).toBe(round);
      pass(MINUTE);
    }
    expect(cloud().current).not.toBeNull();
  });

  test("a write whose answer was lost counts only if the cloud holds its very content", async () => {
    const { account } = await signedIn();
    // The write arrives but its answer is lost. The cloud then holds just what was sent, so it
    // counts as done and no error shows.
    servers.breakNext(WRITE);
    await account().backupNow();
    const lastBackupAt = cloud().current!.updatedAt;
    expect(account()).toMatchObject({ error: null, metadata: { lastBackupAt } });
    // Now the cloud changes as well, but through other content. A newer revision alone must not
    // pass for the device's own write, so the failure stays and lastBackupAt does not move.
    writeElsewhere();
    servers.failNext(WRITE, { status: 503 });
    await account().backupNow();
    expect(account()).toMatchObject({ error: texts.failed, metadata: { lastBackupAt } });
  });

  // Before a write is sent, its hash is stored on the device, and by that hash the next start
  // recognises the backup in the cloud as its own instead of asking for a restore.
  test("a write that the app did not live to see answered is no other device's, nor is one found late", async () => {
    const { device, app } = await signedIn();
    servers.stallNext(WRITE);
    app.moveApp("background");
    await servers.waitFor(WRITE);
    const next = await device.start();
    const isInStep = () => {
      const { metadata, backupSafety } = next.account();
      const isKnown = backupSafety.ready && !backupSafety.needsRestore && metadata?.backupEnabled;
      return isKnown && metadata.lastBackupAt === cloud().current!.updatedAt;
    };
    await until(isInStep);

    // The answer to the write for "calm-1" is lost and the status cannot be read either, so it
    // stays open. Leaving after "calm-2" first looks at the cloud again, recognises the open write
    // and then sends the third.
    servers.breakNext(WRITE);
    servers.failNext("GET /api/account/backup/status", { status: 503 });
    for (const id of ["calm-1", "calm-2"]) {
      await next.intentions().recordBreathingActivity("تنفس", 60, id);
      await next.leave();
    }
    expect([writes(), next.account().error, isInStep()]).toEqual([3, null, true]);
  });

  test("a lost write that could not be read at the start is recognised when the app is left", async () => {
    const { device, app } = await signedIn();
    servers.stallNext(WRITE);
    app.moveApp("background");
    await servers.waitFor(WRITE);
    // The status can be read at this start but the backup itself cannot, so its content cannot yet
    // be compared with the stored hash. That must be made up for before the next write replaces
    // the hash.
    servers.failNext("GET /api/account/backup", { status: 503 });
    const next = await device.start();
    await until(() => next.account().backupSafety.ready);
    await next.intentions().recordBreathingActivity("تنفس", 60, "calm");
    await next.leave();
    expect([writes(), next.account().backupSafety.needsRestore]).toEqual([2, false]);
  });

  // The revision passed in is the one the user was shown. It is tried twice when outdated, as the
  // first refusal must not make the second attempt accept the newer backup that the user has not
  // seen.
  test("another device's backup is replaced only as the user saw it, and stays as a recovery copy", async () => {
    const { app, account } = await signedIn();
    const seen = writeElsewhere().updatedAt;
    await account().backupNow();
    expect(account()).toMatchObject({ error: texts.backupChanged, metadata: { backupEnabled: false } });
    const newer = writeElsewhere().updatedAt;
    await account().replaceBackup(seen);
    await account().replaceBackup(seen);
    expect([account().error, cloud().current!.updatedAt]).toEqual([texts.backupChanged, newer]);
    await account().replaceBackup(newer);
    expect(account()).toMatchObject({
      error: null,
      backupSafety: { needsRestore: false, recovery: [{ updatedAt: newer }] },
    });

    // The outdated revision was overwritten elsewhere and never became a recovery copy here, so
    // there is nothing to restore under it.
    await account().restoreRecovery(seen);
    expect(account().error).toBe(texts.noBackup);
    await account().restoreRecovery(newer);
    expect(await sessionCount(app)).toBe(1);
    const revisions = (copies: readonly { updatedAt: number }[]) => copies.map(({ updatedAt }) => updatedAt);
    expect(revisions(account().backupSafety.recovery)).toEqual(revisions(cloud().recovery));
  });

  test("whatever is written can be read back, in the time that its size needs; a longer one is not sent", async () => {
    const timers = jest.spyOn(globalThis, "setTimeout");
    // Gives the longest delay asked of setTimeout since the last call and then forgets the calls,
    // so each transfer is measured by itself.
    function longestTime() {
      const times = timers.mock.calls.map(([, ms]) => ms ?? 0);
      timers.mockClear();
      return Math.max(...times);
    }
    writeElsewhere({ ...fullBackup(), filler: "x".repeat(9_000_000) });
    const { app, account } = await signedIn();
    await account().restore();
    expect(account().notice).toBe(texts.restoreCompleted);
    expect(longestTime()).toBeGreaterThan(3 * MINUTE);
    async function backUp(count: number) {
      // Arabic letters take two bytes each in UTF-8, so a card has about 1,200 bytes of text:
      // 5,000 cards make some 6 MB, which is sent, and 35,000 some 42 MB, which is refused on the
      // device. The count of writes therefore stays at 1.
      const long = { front: "س".repeat(200), back: "ج".repeat(400) };
      const cards = Array.from({ length: count }, (_, index) => testCard(`c-${index}`, "d", long));
      const backup = { version: 1 as const, decks: [testDeck("d")], cards, schedules: [] };
      const createBackup = async () => backup;
      // Only createBackup is replaced, so thousands of cards reach the snapshot without being
      // stored on the device first.
      app.stores.update((now) => ({
        ...now,
        parts: { ...now.parts, cardsBackup: { ...app.cards(), createBackup } },
      }));
      await account().backupNow();
    }
    await backUp(5000);
    expect(longestTime()).toBeGreaterThan(MINUTE);
    await backUp(35_000);
    expect([account().error, writes()]).toEqual([texts.tooLarge, 1]);
    timers.mockRestore();
  });
});

describe("the restore", () => {
  test("one that the app did not live through uploads nothing and is offered again", async () => {
    const { device, app, account } = await signedIn();
    // As it waits for its picture, the device still remembers what it has sent.
    await addPictures(app, 1, false);
    await account().backupNow();
    let isHalfDone = false;
    // Never settles, so the restore stays stuck halfway, as if the app had been ended there. The
    // restart then finds a device that is only partly restored, and uploading it would overwrite
    // the complete backup.
    const restoreHabitsBackup = () => new Promise<void>(() => (isHalfDone = true));
    app.stores.update((now) => ({ ...now, parts: { ...now.parts, restoreHabitsBackup } }));
    void account().restore();
    await until(() => isHalfDone);
    const restarted = await device.start();
    await restarted.leave();
    expect(restarted.account()).toMatchObject({
      metadata: { backupEnabled: false },
      backupSafety: { needsRestore: true },
    });
    expect(writes()).toBe(1);
  });

  // In the first half the disk refuses writes, and the restore must stop before it even fetches
  // the backup. In the second, a session begins while the download is held back, so the restore
  // must fail without bringing in the cloud's session.
  test("no store changes before that is on disk, nor under a session that began meanwhile", async () => {
    writeElsewhere();
    const { device, app, account } = await signedIn();
    device.keyValue.keyValueStore.failWrites = new Error("full");
    await account().restore();
    expect(servers.received("GET /api/account/backup")).toEqual([]);
    device.keyValue.keyValueStore.failWrites = null;

    const release = servers.stallNext("GET /api/account/backup");
    const restoring = account().restore();
    await servers.waitFor("GET /api/account/backup");
    app.intentions().beginSession({ intentionText: "", plannedDurationSeconds: 60 });
    release();
    await restoring;
    expect([account().error, await sessionCount(app)]).toEqual([texts.restoreFailed, 0]);
  });
});

describe("the card pictures", () => {
  // The picture's id is the last 64 characters of the path, so the result can be compared with the
  // ids of the cards.
  const fetched = () => servers.received("GET /api/account/images/:id").map(({ path }) => path.slice(-64));

  // Of 130 pictures, 100 go in the first pass and 30 in the one a minute later, in both
  // directions. The final count of 130 requests means one for each picture, with none repeated by
  // the restart.
  test("go up and come down a hundred at a time, and are not fetched again after a restart", async () => {
    const first = await signedIn();
    const ids = await addPictures(first.app, 130);
    await first.account().backupNow();
    expect([cloud().images.size, first.account().error]).toEqual([100, texts.backupImagesPending]);
    pass(MINUTE);
    await first.app.leave();
    expect(first.account().metadata?.profile.backup?.images).toEqual({ total: 130, missing: 0 });

    const { device, app, account } = await signedIn();
    await account().restore();
    expect(account().error).toBe(texts.restoreImagesPending);
    pass(MINUTE);
    await app.leave();
    expect(ids.filter((id) => !app.cardImageUri(id))).toEqual([]);
    await device.start();
    expect(fetched()).toHaveLength(130);
  });

  // The device lacks the file, so each backup leaves the picture missing. Five rounds give three
  // writes, and the ten unforced retries give three fetches, as the second call of a round comes
  // too early. Passing true gets past both the wait and the limit.
  test("those that stay missing are tried three times, and then only when asked for", async () => {
    const { app, account } = await signedIn();
    await addPictures(app, 1, false);
    for (let round = 0; round < 5; round += 1) {
      await app.leave();
      pass(MINUTE);
    }
    expect(writes()).toBe(3);
    for (let round = 0; round < 5; round += 1) {
      await account().retryImages();
      await account().retryImages();
      pass(MINUTE);
    }
    expect(fetched()).toHaveLength(3);
    await account().retryImages(true);
    expect(fetched()).toHaveLength(4);
  });

  test("one that takes longer than its pass still arrives, and the next pass brings the rest", async () => {
    const { app, account } = await signedIn();
    const ids = await addPictures(app, 2, false);
    ids.forEach((id, seed) => cloud().images.set(id, Buffer.from(testPicture(seed).bytes)));
    const arrived = () => ids.map((id) => app.cardImageUri(id) !== null);
    const release = servers.stallNext("GET /api/account/images/:id", "body");
    const slowPass = account().retryImages(true);
    await servers.waitFor("GET /api/account/images/:id");
    // The first picture is still on its way when the time for the pass runs out. It is kept once
    // it arrives, but the second is not begun until the next pass.
    pass(MINUTE);
    release();
    await slowPass;
    expect(arrived()).toEqual([true, false]);
    await account().retryImages(true);
    expect(arrived()).toEqual([true, true]);
  });

  test("one that fails does not block the others", async () => {
    const { app, account } = await signedIn();
    const ids = await addPictures(app, 4, false);
    // The service lacks the first, and gives other bytes for the second.
    [9, 2, 3].forEach((seed, index) =>
      cloud().images.set(ids[index + 1]!, Buffer.from(testPicture(seed).bytes)),
    );
    await account().retryImages(true);
    servers.failNext("GET /api/account/images/:id", { status: 503 });
    await account().retryImages(true);
    // Pictures that failed go behind the others: 0 and 1 are asked for a second time only after 3
    // has had its turn.
    expect(fetched().map((id) => ids.indexOf(id))).toEqual([0, 1, 2, 2, 3, 0, 1]);
    // The second stays absent although the service answered for it, because the bytes made from
    // seed 9 do not belong to its id.
    expect(ids.map((id) => app.cardImageUri(id) !== null)).toEqual([false, false, true, true]);
  });
});
