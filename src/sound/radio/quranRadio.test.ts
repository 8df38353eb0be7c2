/*
 * Runs the whole radio with fake app activity, audio and storage, and with a `fetch` whose answer
 * each test can replace. Time is faked as well, so refresh gaps and write delays pass at once.
 * Most tests open a radio, act through its context and then look at the snapshot, the requests
 * made or the stored choices.
 */
import { moveApp } from "@/platform/appState.fake";
import { audio } from "@/platform/audio.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { getRecitationPolicy, stopRecitation } from "@/sound/session/recitationPolicy";
import { createQuranRadio } from "./quranRadio";
import { loadRadioState, storeRadioPreferences } from "./radioStorage";

const server = { CONTENT_API_BASE: "https://content.example" };
// A getter, so the address is looked up at each access and a test can change it before it creates
// its radio.
jest.mock("@/core/settings", () => ({
  get CONTENT_API_BASE() {
    return server.CONTENT_API_BASE;
  },
}));

/**
 * Must equal the address the radio uses, as stored choices are read and written under it.
 */
const source = "https://content.example/quran-radios";
const station = (id: string) => ({
  id,
  title: id,
  streamUrl: `https://radio.example/${id}`,
  fallbackUrl: null,
  sortOrder: 1,
});
const catalog = {
  schemaVersion: 1,
  revision: "r1",
  enabled: true,
  compatibleAmbientSoundIds: ["windowRain"],
  items: [station("cairo"), station("mecca")],
};

let answer: () => Promise<Response>;
const request = jest.fn((_url: string, _init: RequestInit) => answer());
let stop = () => {};
/**
 * Even with 0 ms the pending promise callbacks get their turn.
 */
const wait = (ms = 0) => jest.advanceTimersByTimeAsync(ms);

async function open() {
  const radio = createQuranRadio();
  stop = radio.start();
  // `start` doesn't wait for its loading; this lets the stored state and the first list arrive.
  await wait();
  return radio.context;
}

beforeEach(() => {
  jest.useFakeTimers();
  keyValueStore.reset();
  audio.reset();
  request.mockClear();
  globalThis.fetch = request as unknown as typeof fetch;
  answer = async () => Response.json(catalog, { headers: { ETag: '"7"' } });
  server.CONTENT_API_BASE = "https://content.example";
});
afterEach(() => {
  // Ends the radio so that its timers and listeners don't reach into the next test.
  stop();
  moveApp("active");
});

test("a station plays, other sounds give way to it, and they can stop it", async () => {
  const radio = await open();
  radio.get().play("cairo");
  await wait();
  expect(radio.get().snapshot).toMatchObject({ phase: "playing", station: { id: "cairo" } });
  expect(getRecitationPolicy()).toEqual({ active: true, paused: false, allowedSoundIds: ["windowRain"] });
  stopRecitation();
  expect(getRecitationPolicy().active).toBe(false);
  expect((await loadRadioState(source)).preferences.stationId).toBe("cairo");
});

test("of two stations pressed while the list is fetched, only the last one starts", async () => {
  const radio = await open();
  // Exactly 60 seconds after the first fetch the list no longer counts as recent, so `play` has to
  // wait for a request that the test holds back.
  await wait(60_000);
  let arrive = () => {};
  // Status 304 means unchanged: the stations of the first answer remain in use.
  answer = () => new Promise((resolve) => (arrive = () => resolve(new Response(null, { status: 304 }))));
  radio.get().play("cairo");
  radio.get().play("mecca");
  expect(radio.get().pendingId).toBe("mecca");
  arrive();
  await wait();
  expect(radio.get()).toMatchObject({ pendingId: null, selectedId: "mecca", catalogError: false });
  expect(audio.players.map(({ source: address }) => address)).toEqual(["https://radio.example/mecca"]);

  // The list has aged again, so this start waits too, and `stop` overtakes it. It also ends the
  // station that was playing, hence "idle".
  await wait(60_000);
  radio.get().play("cairo");
  radio.get().stop();
  arrive();
  await wait();
  expect(radio.get().snapshot.phase).toBe("idle");
});

test("the list is asked for once a minute at the most, with the tag of the last one", async () => {
  const radio = await open();
  await radio.get().refresh();
  // Opening made the one request; the refresh right after it falls within the minute.
  expect(request).toHaveBeenCalledTimes(1);
  expect(request.mock.calls[0]![1].headers).toEqual({ Accept: "application/json" });
  await wait(60_000);
  await Promise.all([radio.get().refresh(), radio.get().refresh()]);
  expect(request).toHaveBeenCalledTimes(2);
  expect(request.mock.calls[1]![1].headers).toMatchObject({ "If-None-Match": '"7"' });
  // The timer set at the start is due at 15 minutes. The refresh at minute 1 did not move it, so
  // it fires once before minute 16, where this wait ends.
  await wait(15 * 60_000);
  expect(request).toHaveBeenCalledTimes(3);
});

test("a list that is switched off stops the station; one that fails to come leaves it", async () => {
  const radio = await open();
  radio.get().play("cairo");
  await wait(60_000);
  answer = async () => new Response(null, { status: 503 });
  expect(await radio.get().refresh()).toBe(false);
  expect(radio.get()).toMatchObject({ catalogError: true, snapshot: { phase: "playing" } });
  // No wait is needed before the next refresh: a failure clears the time of the last fetch.
  answer = async () => Response.json({ ...catalog, enabled: false });
  expect(await radio.get().refresh()).toBe(true);
  expect(radio.get()).toMatchObject({ catalogError: false, enabled: false, snapshot: { phase: "idle" } });
});

test("without a server nothing is asked for, and nothing has failed", async () => {
  server.CONTENT_API_BASE = "";
  const radio = await open();
  await wait(15 * 60_000);
  // The refresh timer has come due by now, and still no request was made.
  expect(request).not.toHaveBeenCalled();
  expect(radio.get()).toMatchObject({ enabled: false, loading: false, catalogError: false });
});

test("choices that could not be read are read again before anything is written", async () => {
  await storeRadioPreferences(source, { stationId: "mecca", volume: 0.2 });
  keyValueStore.failReads = new Error("locked");
  const radio = await open();
  // Going to the background saves the choices, which first tries the failed read again. It fails
  // once more, so the write is left out.
  moveApp("background");
  await wait();
  expect(radio.get().saveError).toBe(true);

  keyValueStore.failReads = null;
  // The earlier choices are still in place.
  expect((await loadRadioState(source)).preferences).toEqual({ stationId: "mecca", volume: 0.2 });
  radio.get().setVolume(0.9);
  await wait(300);
  // The save read the stored choices first: the station comes from there, and the volume set
  // meanwhile wins over the stored 0.2.
  expect((await loadRadioState(source)).preferences).toEqual({ stationId: "mecca", volume: 0.9 });
  expect(radio.get().saveError).toBe(false);
});
