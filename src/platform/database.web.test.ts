type Message = { id: number; name: string; action: string };

class FakeWorker {
  static started: FakeWorker[] = [];
  asked: Message[] = [];
  onmessage!: (event: { data: object }) => void;
  onerror!: (event: { message: string }) => void;
  terminate = jest.fn();
  constructor() {
    FakeWorker.started.push(this);
  }
  postMessage(message: Message) {
    this.asked.push(message);
  }
  tell(data: object) {
    this.onmessage({ data });
  }
}

test("only a worker that has its code and is silent is given up, and the next try asks a new one", async () => {
  jest.useFakeTimers();
  Object.assign(globalThis, { Worker: FakeWorker, navigator: {} });
  const { openDatabase } = jest.requireActual<typeof import("./database.web")>("./database.web");
  const outcomes: string[] = [];
  const open = (name: string) =>
    openDatabase(name).then(
      () => outcomes.push(`${name} opened`),
      () => outcomes.push(`${name} failed`),
    );

  void open("plan");
  await jest.advanceTimersByTimeAsync(60_000);
  void open("cards");
  await jest.advanceTimersByTimeAsync(60_000);
  expect(outcomes).toEqual([]);

  const [slow] = FakeWorker.started;
  slow!.tell({ hasCode: true });
  await jest.advanceTimersByTimeAsync(9999);
  expect(outcomes).toEqual([]);
  await jest.advanceTimersByTimeAsync(1);
  expect(outcomes).toEqual(["plan failed", "cards failed"]);
  expect(slow!.terminate).toHaveBeenCalled();

  void open("plan");
  await jest.advanceTimersByTimeAsync(60_000);
  const [, next] = FakeWorker.started;
  next!.tell({ hasCode: true });
  next!.tell({ id: next!.asked[0]!.id, result: false });
  await jest.advanceTimersByTimeAsync(60_000);
  expect(outcomes.slice(2)).toEqual(["plan opened"]);
  jest.useRealTimers();
});

test("a transaction that a dying worker never began keeps no later one waiting", async () => {
  jest.useFakeTimers({ doNotFake: ["clearInterval", "setImmediate", "setInterval"] });
  Object.assign(globalThis, { Worker: FakeWorker, navigator: {} });
  jest.resetModules();
  const { openDatabase } = jest.requireActual<typeof import("./database.web")>("./database.web");
  const worker = () => FakeWorker.started.at(-1)!;
  async function answered<T>(work: Promise<T>): Promise<T> {
    const answers = setInterval(() => {
      for (const { id } of worker().asked.splice(0)) worker().tell({ id, result: null });
    });
    return work.finally(() => clearInterval(answers));
  }

  const database = await answered(openDatabase("plan"));
  worker().onerror({ message: "died" });
  const lost = database.transaction(async () => "saved");
  await new Promise(setImmediate);
  worker().onerror({ message: "no line" });
  await expect(answered(lost)).rejects.toThrow("no line");
  expect(await answered(database.transaction(async () => "saved"))).toBe("saved");
  jest.useRealTimers();
});
