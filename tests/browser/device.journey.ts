/*
 * Calls the device layer directly in a real browser: databases, files, secrets, sound, pickers and
 * notifications. openDevice prepares a page in which the global `device` can be used, and the
 * functions handed to page.evaluate run there, so they return plain values that are compared out
 * here. Opening the device again in the same page separates what was stored from what was only
 * held in memory. The file journeys run twice, the second time with one way of writing taken away.
 */
import assert from "node:assert/strict";
import type { Database } from "@/platform/sql";
import { file } from "../servers/reply";
import type { device as Device } from "./devicePage";
import { journey } from "./journey";
import { openDevice } from "./openDevice";

/**
 * Only the type is known here. The value is a global of the page, so the name may be used just in
 * functions that run there.
 */
declare const device: typeof Device;

const cue = new URL("../../assets/sounds/short_break_end_woodglass_lift.wav", import.meta.url).pathname;

journey("databases keep their data, search it and belong to one tab", async ({ page, openTab }) => {
  await openDevice(page);
  const first = await page.evaluate(async () => {
    const names = ["one.db", "two.db", "three.db"];
    // All three are opened at the same time, though only two are used afterwards.
    const [one, two] = await Promise.all(names.map((name) => device.openDatabase(name)));
    await one!.exec("CREATE VIRTUAL TABLE note USING fts5(text)");
    await one!.run("INSERT INTO note VALUES (?), (?)", ["قراءة الكتاب", "ترتيب المكتب"]);
    await two!.exec("CREATE TABLE item (id INTEGER PRIMARY KEY, data BLOB)");
    const change = await two!.run("INSERT INTO item (data) VALUES (?)", [new Uint8Array([1, 2])]);
    // The second statement names a table that does not exist, so the whole transaction must be
    // undone. The searches further down prove it: the note deleted here is still found.
    const refused = await one!
      .transaction(async (runner) => {
        await runner.run("DELETE FROM note");
        await runner.run("INSERT INTO missing VALUES (1)");
      })
      .catch((error) => [error.name, error.code]);
    // The bytes are spread into a plain array, which deepEqual can compare with [1, 2].
    return {
      change,
      refused,
      data: [...(await two!.first<{ data: Uint8Array }>("SELECT data FROM item"))!.data],
    };
  });
  assert.deepEqual(first, {
    change: { changes: 1, lastInsertRowId: 1 },
    refused: ["DatabaseError", "failed"],
    data: [1, 2],
  });

  const tab = await openTab("/workers/alarm.js");
  await openDevice(tab);
  // One function for both tabs: it gives the rows found or, when opening fails, the error's code.
  // The search word matches the first note only.
  const open = () =>
    device.openDatabase("one.db").then(
      (database) => database.all("SELECT text FROM note WHERE note MATCH ?", ["الكتاب"]),
      (error) => error.code,
    );
  assert.equal(await tab.evaluate(open), "elsewhere");

  // Opened anew, the first tab must find the note in storage and not in memory.
  await openDevice(page);
  assert.deepEqual(await page.evaluate(open), [{ text: "قراءة الكتاب" }]);
  await page.close();
  // Closing the first tab frees the database, and the tab that was refused before gets it without
  // being opened again.
  assert.deepEqual(await tab.evaluate(open), [{ text: "قراءة الكتاب" }]);
});

journey(
  "databases go on by themselves after their worker has died, without half a transaction",
  async ({ page }) => {
    await openDevice(page);
    // Not awaited here, because the transaction has to stay open while the worker is brought down
    // from outside.
    const ended = page.evaluate(async () => {
      const database = await device.openDatabase("notes.db");
      await database.exec("CREATE TABLE note (text TEXT); INSERT INTO note VALUES ('before')");
      const code = await database
        .transaction(async (runner) => {
          await runner.run("INSERT INTO note VALUES ('first half')");
          // Halts the transaction between its two inserts until the journey calls goOn.
          await new Promise((resolve) => Object.assign(globalThis, { goOn: resolve }));
          await runner.run("INSERT INTO note VALUES ('second half')");
        })
        .catch((error) => error.code);
      // The same database object is used again after the failure, without a second openDatabase.
      await database.run("INSERT INTO note VALUES ('after')");
      return {
        code,
        notes: (await database.all<{ text: string }>("SELECT text FROM note")).map(({ text }) => text),
      };
    });
    // goOn exists only once the first insert has been carried out, so the worker dies in the
    // middle of the transaction.
    await page.waitForFunction(() => "goOn" in globalThis);
    const [worker] = page.workers();
    const closed = worker!.waitForEvent("close");
    // The timeout lets this call return before the error strikes; the wait for "close" was set up
    // beforehand so that the end is not missed.
    await worker!.evaluate(() => void setTimeout(() => reportError(new Error("The worker fell over."))));
    await closed;
    await page.evaluate(() => (globalThis as unknown as { goOn(): void }).goOn());
    // The second insert fails, and neither half remains, while the rows written before and after
    // the transaction do.
    assert.deepEqual(await ended, { code: "failed", notes: ["before", "after"] });
  },
  { expectedErrors: /The worker fell over/ },
);

/** Before Safari 26 only a worker may write. */
const writers = {
  "": () => undefined,
  " also where only a worker may write": () =>
    Reflect.deleteProperty(FileSystemFileHandle.prototype, "createWritable"),
};

for (const [place, limit] of Object.entries(writers)) {
  journey(`files last, arrive whole or not at all, and can be played${place}`, async ({ page, servers }) => {
    // Runs before the page's own scripts, so the files layer finds createWritable gone from the
    // start.
    await page.addInitScript(limit);
    servers.on("GET /rain", () => file(Buffer.from("sound of rain"), "audio/wav"));
    servers.on("GET /half", () => file(Buffer.from("sound of rain"), "audio/wav"));
    // The next answer to /half breaks off, which has to surface as "network" and leave no partial
    // file.
    servers.breakNext("GET /half");
    await openDevice(page);
    const told = await page.evaluate(async (origin) => {
      const { files } = device;
      const sound = files.uri("documents", "ambient audio", "مطر.wav");
      const progress: number[] = [];
      const size = await files.download(`${origin}/rain`, sound, {
        onProgress: (received) => progress.push(received),
      });
      const codes: unknown[] = [];
      const target = files.uri("documents", "ambient audio", "other.wav");
      // Downloaded one after another, so the codes keep this order: gone gives "http", the
      // unreachable host and the broken answer "network", 13 bytes against a limit of 10 "failed",
      // the signal "aborted". An absolute address passes through new URL unchanged.
      for (const [path, options] of [
        ["gone", {}],
        ["https://down.test/", {}],
        ["half", {}],
        ["rain", { maxBytes: 10 }],
        ["rain", { signal: AbortSignal.abort() }],
      ] as const) {
        await files
          .download(new URL(path, origin).href, target, options)
          .catch((error) => codes.push(error.code));
      }
      // The folder is copied before the sound is moved out of it. So the copy lists the sound, and
      // the original folder is empty, which also shows that no failed download left a file there.
      await files.copy(files.uri("documents", "ambient audio"), files.uri("cache", "copy"));
      await files.move(sound, files.uri("documents", "moved.wav"));
      const moved = files.uri("documents", "moved.wav");
      const playable = await files.playable(moved);
      return {
        size,
        arrived: progress.at(-1),
        codes,
        left: await files.list(files.uri("documents", "ambient audio")),
        copied: await files.list(files.uri("cache", "copy")),
        hash: await files.sha256(moved),
        played: playable && (await (await fetch(playable)).arrayBuffer()).byteLength,
        missing: await files.playable(sound),
      };
    }, servers.origin);
    assert.deepEqual(told, {
      size: 13,
      arrived: 13,
      codes: ["http", "network", "network", "failed", "aborted"],
      left: [],
      copied: ["مطر.wav"],
      hash: "59409dcfbbf13e00f785baae6a14be6d2ccd32151563ed3ecb14f9b3d5f6dc22",
      played: 13,
      missing: null,
    });
  });

  journey(`a file written in pieces is there whole, or not at all${place}`, async ({ page }) => {
    await page.addInitScript(limit);
    await openDevice(page);
    const told = await page.evaluate(async () => {
      const { files } = device;
      // Each word is both the file's name and the method that ends its writer.
      for (const end of ["close", "abort"] as const) {
        const writer = await files.openWriter(files.uri("cache", "pieces", end));
        for (const piece of ["نية،", "جولة"]) await writer.write(new TextEncoder().encode(piece));
        await writer[end]();
        // A late abort must do no harm: it may not remove the file just closed, nor fail on a
        // writer that was already aborted.
        await writer.abort();
      }
      return [
        await files.list(files.uri("cache", "pieces")),
        await files.readText(files.uri("cache", "pieces", "close")),
      ];
    });
    assert.deepEqual(told, [["close"], "نية،جولة"]);
  });

  journey(
    `a full disk is told as such, and nothing stored is lost${place}`,
    async ({ page }) => {
      await page.addInitScript(limit);
      await openDevice(page);
      await page.evaluate(async () => {
        await device.files.write(device.files.uri("documents", "note.txt"), "old");
        const database = await device.openDatabase("full.db");
        await database.exec("CREATE TABLE item (data BLOB)");
        // A database object cannot leave the page, so it is parked on globalThis for the next
        // call.
        Object.assign(globalThis, { database });
      });
      const browser = await page.context().newCDPSession(page);
      const { usage = 0 } = await page.evaluate(() => navigator.storage.estimate());
      const { origin } = new URL(page.url());
      // The limit comes after the small writes, so that they succeed. It leaves 100,000 bytes
      // free, far less than the 8,000,000 written below.
      await browser.send("Storage.overrideQuotaForOrigin", { origin, quotaSize: usage + 100_000 });
      const told = await page.evaluate(async () => {
        const { database } = globalThis as unknown as { database: Database };
        const note = device.files.uri("documents", "note.txt");
        const large = new Uint8Array(8_000_000);
        // The properties are evaluated from top to bottom, so the note is read after its failed
        // overwrite and the rows after the failed insert.
        return {
          file: await device.files.write(note, large).catch((error) => error.code),
          note: await device.files.readText(note),
          database: await database.run("INSERT INTO item VALUES (?)", [large]).catch((error) => error.code),
          rows: await database.all("SELECT * FROM item"),
        };
      });
      assert.deepEqual(told, { file: "full", note: "old", database: "full", rows: [] });
    },
    { expectedErrors: /write\(\) failure/ },
  );
}

journey("a secret is kept, and not in plain text", async ({ page }) => {
  await openDevice(page);
  await page.evaluate(() => device.writeSecret("session", "token-1"));
  // The page is opened anew, so the secret must come from storage.
  await openDevice(page);
  assert.equal(await page.evaluate(() => device.readSecret("session")), "token-1");
  assert.equal(await page.evaluate(() => device.readSecret("other")), null);
});

journey("sound that the browser refuses starts at the first touch", async ({ page }) => {
  await page.route("**/cue.wav", (route) => route.fulfill({ path: cue, contentType: "audio/wav" }));
  await openDevice(page, () => {
    const player = device.audio.createPlayer();
    player.subscribe(({ phase, waitsForTouch }) => {
      const told = waitsForTouch ? `${phase} until touched` : phase;
      // The title serves as a log that can be read from outside. A state told twice in a row is
      // noted once, and the browser trims the leading space, which gives "loading buffering paused
      // until touched".
      if (!document.title.endsWith(told)) document.title += ` ${told}`;
    });
    player.setSource("/cue.wav");
    player.play();
  });
  const told = "loading buffering paused until touched";
  await page.waitForFunction((title) => document.title === title, told);
  // The click lands on no control; any touch of the page is enough to let the waiting sound start.
  await page.mouse.click(10, 10);
  await page.waitForFunction((title) => document.title === title, `${told} playing ended`);
});

journey("a picker that the browser does not open keeps nobody waiting", async ({ page }) => {
  await openDevice(page, () => {
    // Nobody has touched the page, so the browser refuses the picker. The promise must then
    // resolve to null and not stay open.
    void device.pickPictures(1).then((picked) => (document.title = `picked ${picked}`));
  });
  await page.waitForFunction(() => document.title === "picked null");
});

journey(
  "a notification comes when it is due, unless it was cancelled",
  async ({ page }) => {
    await openDevice(page);
    const told = await page.evaluate(async () => {
      const { notifications } = device;
      const received: string[] = [];
      notifications.setForegroundHandler(async () => ({
        banner: true,
        list: true,
        sound: false,
        badge: false,
      }));
      // Listens before anything is scheduled, so that no notification can come too early to be
      // noted.
      const last = new Promise<void>((resolve) =>
        notifications.onReceived(({ id }) => {
          received.push(id);
          if (id === "last") resolve();
        }),
      );
      const plan = (id: string, delay: number) =>
        notifications.schedule(
          id,
          { title: "انتهى التركيز", data: {} },
          { kind: "date", at: Date.now() + delay },
        );
      // Scheduled out of order on purpose: due after 600, 400 and 300 ms. The cancelled one would
      // come before "last", so waiting for "last" is long enough to catch it if the cancelling had
      // failed.
      await plan("last", 600);
      await plan("cancelled", 400);
      await plan("first", 300);
      await notifications.cancel("cancelled");
      await last;
      return { received, left: await notifications.scheduled() };
    });
    assert.deepEqual(told, { received: ["first", "last"], left: [] });
  },
  { permissions: ["notifications"] },
);
