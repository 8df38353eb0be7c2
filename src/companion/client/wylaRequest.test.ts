import { selectWalletOwner } from "@/companion/wallet/walletOwner";
import { postAuthorizedBackendJsonAsync } from "@/core/requests/postAuthorizedBackendJson";
import { secrets, secureStoreFailure } from "@/platform/secureStore.fake";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { newWallet } from "@tests/servers/wyla/wallet";
import { ensureIdentity } from "./ensureIdentity";
import { readIdentity } from "./storedIdentity";
import { streamWylaAnswer } from "./streamWylaAnswer";
import { wylaRequest } from "./wylaRequest";

// Jest moves this call above the imports, so the factory has to load the module itself.
jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
const servers = standInForEachTest();
const IDENTITY = "POST /api/smart-wyla/identity";

// The fake store outlives a test: without this, the "locked" failure set below would also hit the
// tests after it.
beforeEach(() => {
  secrets.clear();
  secureStoreFailure.current = null;
});

// Only the listed fields are compared. A wait of 3 seconds arrives as 3000 ms, and status 426
// becomes "update" whatever code the body carries.
test.each([
  [
    { status: 429, code: "rate", retryAfter: 3 },
    { code: "rate", retryable: true, details: { retryAfterMs: 3000 } },
  ],
  [
    { status: 426, code: "other" },
    { code: "update", retryable: false },
  ],
  [{ status: 408 }, { code: "timeout", retryable: true }],
  [{ status: 503 }, { code: "unavailable", retryable: true }],
  [
    { status: 402, code: "balance", body: { needed: 5, sampleEnded: true } },
    { details: { needed: 5, refusal: { sampleEnded: true } } },
  ],
])("the refusal %j", async (failure, error) => {
  servers.failNext("GET /api/smart-wyla/wallet", failure);
  await expect(wylaRequest("/wallet", "any")).rejects.toMatchObject(error);
});

test("one wallet is made for two callers, and none when the stored one cannot be read", async () => {
  // Both calls start before either has finished. A second request counted below would mean a
  // second wallet.
  const [first, second] = await Promise.all([ensureIdentity(), ensureIdentity()]);
  secureStoreFailure.current = new Error("locked");
  await expect(ensureIdentity()).rejects.toThrow("locked");
  expect([second, servers.received(IDENTITY).length]).toEqual([first, 1]);
});

test("a malformed token is not stored", async () => {
  servers.on(IDENTITY, () => ({ token: "wyla_short" }));
  await expect(ensureIdentity()).rejects.toMatchObject({ code: "unavailable" });
  expect(secrets.size).toBe(0);
});

test("a token that comes after a sign-in is not stored over the account's", async () => {
  const { token } = newWallet("points");
  // Holds back the service's reply, so that the sign-in falls between the request and the storing
  // of its token.
  const release = servers.stallNext(IDENTITY);
  const asked = ensureIdentity();
  await servers.waitFor(IDENTITY);
  await selectWalletOwner("somebody", token);
  release();
  await expect(asked).rejects.toMatchObject({ code: "identity" });
  expect(await readIdentity()).toBe(token);
});

test("a streamed answer grows in whole letters, and one that breaks off keeps its beginning", async () => {
  const token = await ensureIdentity();
  const heard: string[] = [];
  const whole = await streamWylaAnswer(token, "a", "لماذا؟", (text) => heard.push(text));
  expect(whole).toEqual({ text: "سألتَ: لماذا؟ والجواب في درسك.", complete: true });
  expect(heard).toEqual(["سألتَ: ", "سألتَ: لماذا؟", whole.text]);
  // The servers stop as soon as the first text is heard, so neither the remaining text nor the
  // closing `done` arrives.
  const cut = await streamWylaAnswer(token, "a", "لماذا؟", () => servers.stop());
  expect(cut).toEqual({ text: "سألتَ: ", complete: false });
});

test("no token travels over plain HTTP", async () => {
  const token = await ensureIdentity();
  // Set only after the token was made, since that takes a request of its own.
  const sent = jest.spyOn(globalThis, "fetch");
  servers.origin = "http://example.org";
  await expect(streamWylaAnswer(token, "a", "", jest.fn())).rejects.toMatchObject({ code: "unavailable" });
  expect(await postAuthorizedBackendJsonAsync("/api/any", {})).toBeNull();
  expect(sent).not.toHaveBeenCalled();
});
