import { FakeAudioPlayer } from "@/platform/audio.fake";
import type { QuranRadioStation } from "./radioCatalog";
import { createRadioPlayback, type RadioPhase } from "./radioPlayback";

const main = "https://radio.example/main";
const fallback = "https://radio.example/fallback";
const station: QuranRadioStation = {
  id: "cairo",
  title: "القاهرة",
  streamUrl: main,
  fallbackUrl: fallback,
  sortOrder: 1,
};

/** A stream buffers until `sound` answers; addresses in `dead` never do. */
class StreamPlayer extends FakeAudioPlayer {
  constructor(private readonly dead: Set<string>) {
    super({});
  }
  override play = () => {
    this.report({ phase: "buffering" });
    if (!this.dead.has(this.source as string)) this.report({ phase: "playing" });
  };
}

function listen() {
  const phases: RadioPhase[] = [];
  const addresses: unknown[] = [];
  const players: StreamPlayer[] = [];
  const world = { canCreatePlayer: true, isAlarm: false, station: station as QuranRadioStation | null };
  const dead = new Set<string>();
  const radio = createRadioPlayback({
    createPlayer() {
      const player = new StreamPlayer(dead);
      const { setSource } = player;
      player.setSource = (source) => {
        addresses.push(source);
        setSource(source);
      };
      players.push(player);
      return player;
    },
    configure: async () => undefined,
    canCreatePlayer: () => world.canCreatePlayer,
    canWait: () => true,
    resolveStation: () => world.station,
    metadata: ({ title }) => ({ title }),
    isAlarmHoldingAudio: () => world.isAlarm,
    onState: ({ phase }) => phases.push(phase),
  });
  return {
    radio,
    world,
    dead,
    phases,
    addresses,
    player: () => players.at(-1)!,
    phase: () => radio.get().phase,
    async start() {
      radio.start(station);
      await wait(0);
    },
  };
}

const wait = (ms: number) => jest.advanceTimersByTimeAsync(ms);

beforeEach(() => jest.useFakeTimers());

test("a station that never plays is tried at both addresses, with growing pauses", async () => {
  const { phases, addresses, dead, start, phase, player } = listen();
  dead.add(main).add(fallback);
  await start();
  expect(addresses).toEqual([main]);
  await wait(16_499);
  expect(addresses).toHaveLength(1);
  await wait(1);
  expect(addresses).toEqual([main, fallback]);
  await wait(15_000 + 3000 + 15_000 + 4500);
  expect(addresses).toEqual([main, fallback, main, fallback]);
  expect(phase()).toBe("reconnecting");
  await wait(15_000);
  expect(phase()).toBe("error");
  expect(player().released).toBe(true);
  expect(phases).toEqual(["connecting", "reconnecting", "error"]);
});

test("a dead main address gives way to the other one", async () => {
  const { addresses, dead, start, phase } = listen();
  dead.add(main);
  await start();
  await wait(16_500);
  expect([addresses, phase()]).toEqual([[main, fallback], "playing"]);
});

test("20 seconds without network end with sound again", async () => {
  const { dead, start, phase, player } = listen();
  await start();
  await wait(60_000);
  dead.add(main).add(fallback);
  player().report({ phase: "buffering" });
  expect(phase()).toBe("reconnecting");
  await wait(20_000);
  expect(phase()).toBe("reconnecting");
  dead.clear();
  await wait(20_000);
  expect(phase()).toBe("playing");
});

test("after a minute of sound, a broken stream returns at once with all its attempts", async () => {
  const { addresses, dead, start, player, phase } = listen();
  await start();
  await wait(60_000);
  dead.add(main);
  player().report({ phase: "failed" });
  expect([addresses, phase()]).toEqual([[main, main], "reconnecting"]);
});

test.each([
  [9000, 1],
  [11_000, 2],
])("a pause of %i ms leads to %i connections", async (pause, connections) => {
  const { radio, addresses, start, phase } = listen();
  await start();
  radio.pause();
  expect(phase()).toBe("paused");
  await wait(pause);
  radio.resume();
  await wait(0);
  expect([phase(), addresses.length]).toEqual(["playing", connections]);
});

test("a phone call pauses, and the station waits for the user", async () => {
  const { radio, start, phase, player } = listen();
  await start();
  player().report({ phase: "paused" });
  await wait(60_000);
  expect(phase()).toBe("paused");
  radio.resume();
  await wait(0);
  expect(phase()).toBe("playing");
});

test("volume 0 silences the station, and raising it brings the same stream back", async () => {
  const { radio, addresses, start, phase, player } = listen();
  await start();
  radio.setVolume(0.004);
  expect([phase(), player().status().phase]).toEqual(["silenced", "paused"]);
  radio.setVolume(0.005);
  expect([phase(), addresses.length, player().volume]).toEqual(["playing", 1, 0.005]);

  radio.setVolume(0);
  radio.pause();
  radio.resume();
  expect(phase()).toBe("silenced");
  await wait(10_000);
  radio.setVolume(0.7);
  await wait(0);
  expect([phase(), addresses.length]).toEqual(["playing", 2]);
});

test("started with volume 0, it opens no connection", async () => {
  const { radio, addresses, phases, start } = listen();
  radio.setVolume(0);
  await start();
  expect([phases, addresses]).toEqual([["connecting", "silenced"], []]);
});

test("stopped while it connects, nothing plays later", async () => {
  const { radio, addresses, phase } = listen();
  radio.start(station);
  radio.stop();
  await wait(60_000);
  expect([phase(), addresses]).toEqual(["idle", []]);
});

test("two interruptions end with the last one, and a user's pause outlasts both", async () => {
  const { radio, start, phase } = listen();
  await start();
  const first = radio.interrupt();
  const second = radio.interrupt();
  first();
  first();
  expect(phase()).toBe("interrupted");
  second();
  expect(phase()).toBe("playing");

  const third = radio.interrupt();
  radio.pause();
  third();
  expect(phase()).toBe("paused");
});

test("while the timer's alarm sounds, a system pause or a failure costs no attempt", async () => {
  const { radio, world, addresses, start, phase, player } = listen();
  await start();
  world.isAlarm = true;
  player().report({ phase: "paused" });
  expect([phase(), player().volume]).toEqual(["interrupted", 0]);
  world.isAlarm = false;
  radio.alarmChanged();
  expect([phase(), player().volume]).toEqual(["playing", 0.7]);

  world.isAlarm = true;
  player().report({ phase: "failed" });
  expect(phase()).toBe("interrupted");
  world.isAlarm = false;
  radio.alarmChanged();
  await wait(0);
  expect([phase(), addresses.length]).toEqual(["playing", 2]);
});

test("what can't start behind other apps starts when the app returns", async () => {
  const { radio, world, start, phase } = listen();
  world.canCreatePlayer = false;
  await start();
  expect(phase()).toBe("waitingForForeground");
  world.canCreatePlayer = true;
  radio.foreground();
  await wait(0);
  expect(phase()).toBe("playing");
});

test("a station that left the list plays on, but does not come back", async () => {
  const { radio, world, start, phase, player } = listen();
  await start();
  world.station = null;
  radio.reconcile();
  expect(phase()).toBe("playing");
  player().report({ phase: "failed" });
  expect(phase()).toBe("error");
});
