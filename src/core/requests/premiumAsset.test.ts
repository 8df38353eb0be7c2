/*
 * Gives canned answers to the asset resolver through a replaced global fetch, and checks which
 * address and expiry come out or which error is thrown. The clock stands still at NOW, so the
 * moment of the request and the moment of the expiry check are the same, and expiries can be
 * compared to the millisecond.
 */
import { resolvePremiumAssetUrl, resolvePublicGuidedAsset } from "./premiumAsset";

jest.mock("@/core/settings", () => ({ CONTENT_API_BASE: "https://content.example/wp-json/vererazu/v1" }));

const NOW = Date.UTC(2026, 0, 5);
const audioUrl = "https://media.example/a b.mp3";

beforeEach(() => jest.useFakeTimers({ now: NOW }));
afterEach(() => jest.useRealTimers());

function answer(body: unknown, status = 200) {
  const request = jest.fn(async (_url: string, _init: RequestInit) => Response.json(body, { status }));
  globalThis.fetch = request as unknown as typeof fetch;
  return request;
}

// The unreadable date in the second case does no harm, because a given lifetime decides alone:
// 86,400 seconds times 1000 is added to NOW.
test.each([
  [{ audioUrl }, null],
  [{ audioUrl, expiresInSeconds: 86_400, expiresAt: "?" }, NOW + 86_400_000],
  [{ audioUrl, expiresAt: "2026-01-05T00:00:01Z" }, NOW + 1000],
])("accepts %j", async (body, expiresAt) => {
  answer(body);
  expect(await resolvePublicGuidedAsset("1", "r")).toEqual({
    url: "https://media.example/a%20b.mp3",
    expiresAt,
  });
});

// A lifetime of 86,401 seconds is one over the limit. The last date equals NOW, and an expiry that
// is not later than the present counts as past.
test.each([
  [{ audioUrl: "http://media.example/a.mp3" }, "Premium asset response is invalid"],
  [{ audioUrl, expiresInSeconds: 1.5 }, "Premium asset lifetime is invalid"],
  [{ audioUrl, expiresInSeconds: 86_401 }, "Premium asset lifetime is invalid"],
  [{ audioUrl, expiresAt: "soon" }, "Premium asset expiry is invalid"],
  [{ audioUrl, expiresAt: "2026-01-05T00:00:00Z" }, "Premium asset has expired"],
])("refuses %j", async (body, message) => {
  answer(body);
  await expect(resolvePublicGuidedAsset("1", "r")).rejects.toThrow(message);
});

test("asks for other kinds of sound at the same address", async () => {
  const request = answer({}, 404);
  await expect(resolvePremiumAssetUrl("ambient", "rain", "3")).rejects.toThrow(
    "Premium asset request failed: 404",
  );
  const [url, init] = request.mock.calls[0]!;
  expect(url).toBe("https://content.example/wp-json/vererazu/v1/premium-assets/resolve");
  expect(JSON.parse(init.body as string)).toEqual({
    appUserId: "",
    kind: "ambient",
    id: "rain",
    revision: "3",
  });
});
