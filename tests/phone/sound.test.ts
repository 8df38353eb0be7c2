/*
 * Checks which sounds the phone's speaker plays while rounds end, streams break and the app goes
 * to the background. The tests act on two sides: they press and leave the app as a user would, and
 * break streams or make addresses unreachable on the speaker. The radio tests share a beforeEach
 * that ends with one station already playing.
 */
import { type StandIn, startStandIn } from "@tests/servers/standIn";
import { storedValues } from "./device/asyncStorage";
import { speaker } from "./device/audio";
import { type App, openApp } from "./openApp";

const MINUTE = 60_000;
/**
 * Names a station by the last part of its address, so an address ending in /cairo gives "cairo".
 */
const heardStations = () => speaker.heard().map(({ address }) => address?.split("/").at(-1));

test("sound for focus only ends with the round, also behind the locked screen", async () => {
  storedValues.set(
    "@vererazu/experience-preferences-v9",
    JSON.stringify({ ambientAudioFocusOnlyEnabled: true }),
  );
  const app = await openApp();
  await app.press("فتح أصوات التركيز");
  await app.press("مطر على النافذة");
  await app.back();
  // A sound is chosen, but without a round it stays silent.
  expect(speaker.heard()).toHaveLength(0);

  await app.press("ابدأ التركيز");
  await app.press("ابدأ بلا تنبيه");
  await app.leave();
  await app.pass(24 * MINUTE);
  expect(speaker.heard()).toHaveLength(1);
  // At 24 minutes the sound still played; this passes the 25th and one second more.
  await app.pass(MINUTE + 1000);
  expect(speaker.players.filter((player) => player.playing)).toHaveLength(0);
});

describe("the radio", () => {
  let app: App;
  let servers: StandIn;

  beforeEach(async () => {
    servers = await startStandIn();
    app = await openApp({ settings: { EXPO_PUBLIC_CONTENT_ORIGIN: servers.origin } });
    await app.press("فتح أصوات التركيز");
    await app.press("القرآن");
    await app.press("تشغيل إذاعة القرآن من القاهرة");
    await app.until(() => heardStations().includes("cairo"));
  });
  afterEach(() => servers.close());

  test("plays one station at a time, and none after stop", async () => {
    await app.press("تشغيل إذاعة القرآن من مكة");
    await app.until(() => heardStations().includes("makkah"));
    // The exact list matters: the first station has to be gone, not just joined by the second.
    expect(heardStations()).toEqual(["makkah"]);
    await app.press("إيقاف إذاعة القرآن من مكة");
    expect(heardStations()).toEqual([]);
  });

  test("comes back behind the locked screen each time its stream breaks off", async () => {
    await app.leave();
    for (let losses = 0; losses < 3; losses += 1) {
      // Looked up in each turn, since the stream may come back in another player.
      speaker.heard()[0]!.breakOff();
      await app.pass(2 * MINUTE);
      expect(heardStations()).toEqual(["cairo"]);
    }
  });

  test("that found no network behind the locked screen plays again when the app returns", async () => {
    await app.leave();
    // Blocked before the break, so that each attempt to reconnect fails while the app is away.
    speaker.unreachable.add(speaker.heard()[0]!.address!);
    speaker.heard()[0]!.breakOff();
    await app.pass(MINUTE);
    expect(heardStations()).toEqual([]);
    speaker.unreachable.clear();
    // The network alone does not bring the sound back in this test; the return to the app follows
    // it.
    await app.comeBack();
    expect(heardStations()).toEqual(["cairo"]);
  });
});
