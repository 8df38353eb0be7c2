import { parseRemoteMediaCatalog, remoteMediaApiUrl } from "@/core/media/remoteMediaCatalog";
import { requestJson } from "@/core/requests/requestJson";
import { CLASSIFIER_INTENTION_CATEGORIES } from "@/intentions/records/categories";
import { classifyIntentions } from "@/intentions/store/classificationClient";
import { fetchAmbientSoundCatalog } from "@/sound/library/ambientSoundCatalog";
import { fetchQuranRadioCatalog } from "@/sound/radio/radioCatalog";
import { stream } from "./reply";
import uploads from "./services/uploads";
import { standInForEachTest } from "./standInForEachTest";

// Jest lifts this call above the imports, so the factory has to `require` the settings itself.
jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
const servers = standInForEachTest();

/**
 * Each byte is the digit of its own offset, so a served range can be read off directly:
 * `bytes=2-4` must give "234".
 */
const addDigits = () => servers.service(uploads).add("digits.wav", Buffer.from("0123456789")).url;

test("the app's own clients accept what it answers", async () => {
  expect((await fetchAmbientSoundCatalog()).items).toHaveLength(6);

  const { signal } = new AbortController();
  const radio = await fetchQuranRadioCatalog(signal);
  expect(radio?.catalog.items).toHaveLength(2);
  // With the etag of the first answer sent along, an unchanged catalog comes back as null.
  expect(await fetchQuranRadioCatalog(signal, radio?.etag)).toBeNull();

  const media = parseRemoteMediaCatalog((await requestJson(remoteMediaApiUrl())).payload);
  expect(media).toHaveProperty("focusAtmosphereManWork");

  const { results } = await classifyIntentions({
    intentions: [{ id: "a", text: "مراجعة الأحياء" }],
    categories: CLASSIFIER_INTENTION_CATEGORIES,
    installationId: "phone",
    authToken: "expired",
    mode: "realtime",
    onAuthToken() {},
  });
  expect(results).toEqual([{ intentionId: "a", categoryId: "learning-and-study" }]);
});

// Both ends of a range are included, and `-2` counts from the end. The last offset is 9, so a
// range from 10 has nothing to serve and gets 416.
test.each([
  ["bytes=2-4", 206, "234"],
  ["bytes=7-", 206, "789"],
  ["bytes=-2", 206, "89"],
  ["bytes=10-", 416, ""],
])("a file is served in parts: %s", async (range, status, text) => {
  const response = await fetch(addDigits(), { headers: { range } });
  expect([response.status, await response.text()]).toEqual([status, text]);
});

test("a failure, a break and a stop each pass", async () => {
  const url = addDigits();
  const read = async () => (await fetch(url)).text();
  servers.failNext("GET /wp-content/*", { status: 429, code: "slow_down", retryAfter: 7 });
  await expect(requestJson(url)).rejects.toMatchObject({ status: 429, payload: { code: "slow_down" } });
  servers.breakNext("GET /wp-content/*");
  await expect(read()).rejects.toBeDefined();
  servers.stop();
  await expect(read()).rejects.toBeDefined();
  servers.resume();
  expect(await read()).toBe("0123456789");
  // The three are the 429, the broken answer and the read after `resume`. While stopped, the
  // server destroys connections before a request is recorded. A retry by `requestJson` would raise
  // the count.
  expect(servers.received("GET /wp-content/uploads/:name")).toHaveLength(3);
});

test("a stalled stream gives its first piece, and the rest when it is let go", async () => {
  async function* lines() {
    yield* ["one\n", "two\n"];
  }
  servers.on("GET /lines", () => stream(lines()));
  // With "body", the head and first piece go out before the wait, so `fetch` resolves while the
  // rest is held.
  const release = servers.stallNext("GET /lines", "body");
  const reader = (await fetch(`${servers.origin}/lines`)).body!.getReader();
  const next = async () => Buffer.from((await reader.read()).value!).toString();
  expect(await next()).toBe("one\n");
  release();
  expect(await next()).toBe("two\n");
});
