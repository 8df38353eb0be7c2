/*
 * Drives the queue with writes that the test ends by hand, so changes can arrive exactly while one
 * is under way. The recorded parts show what was merged, and the recorded statuses show that only
 * real changes of status are reported.
 */
import { createPreferencesPersistenceQueue, type PreferencesPart } from "./persistenceQueue";

/** Each write waits until the test lets it succeed or fail. */
function setUp() {
  const writes: { part: PreferencesPart; end: (error?: Error) => void }[] = [];
  const statuses: string[] = [];
  const queue = createPreferencesPersistenceQueue({
    onStatusChange: (status) => statuses.push(status),
    persist: (part) =>
      new Promise((resolve, reject) =>
        writes.push({ part, end: (error) => (error ? reject(error) : resolve()) }),
      ),
  });
  const settle = async (index: number, error?: Error) => {
    writes[index]!.end(error);
    // Lets the queue's continuations run, so that a following write has been started before the
    // test touches it.
    await new Promise(setImmediate);
  };
  return { queue, writes, statuses, settle };
}

test("changes made during a write end in one further write of the latest", async () => {
  const { queue, writes, statuses, settle } = setUp();
  const first = queue.enqueue({ themeMode: "dark" });
  void queue.enqueue({ themeMode: "light" });
  void queue.enqueue({ customVererazuSettings: null });
  void queue.enqueue({ themeMode: "system" });
  // Three changes are waiting by now; ending the first write releases them as one, with "system"
  // having replaced "light".
  await settle(0);
  await settle(1);
  await first;
  expect(writes.map(({ part }) => part)).toEqual([
    { themeMode: "dark" },
    { themeMode: "system", customVererazuSettings: null },
  ]);
  expect(statuses).toEqual(["saving", "saved"]);
});

test("what failed is written with the next change, the newer value winning", async () => {
  const { queue, writes, statuses, settle } = setUp();
  const write = queue.enqueue({ themeMode: "dark", customVererazuSettings: null });
  void queue.enqueue({ themeMode: "light" });
  await settle(0, new Error("full"));
  await write;
  expect(queue.getStatus()).toBe("error");
  void queue.retry();
  // The failed part is laid under the newer one: "light" replaces "dark", while the null that
  // nobody changed since is carried over.
  expect(writes[1]!.part).toEqual({ themeMode: "light", customVererazuSettings: null });
  await settle(1);
  // Nothing is pending any more, so this adds neither a write nor a status.
  await queue.retry();
  expect(statuses).toEqual(["saving", "error", "saving", "saved"]);
});
