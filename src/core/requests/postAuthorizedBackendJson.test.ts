import { keyValueStore } from "@/platform/keyValue.fake";
import installations from "@tests/servers/services/installations";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { postAuthorizedBackendJsonAsync } from "./postAuthorizedBackendJson";

jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
const servers = standInForEachTest();
const post = () => postAuthorizedBackendJsonAsync("/api/who", {});

beforeEach(() => {
  keyValueStore.reset();
  servers.on("POST /api/who", (request) => ({ id: servers.service(installations).sender(request) }));
});

test("an earlier version's id is registered once for two requests, and once more after a refusal", async () => {
  const id = "install-1700000000000-abc-def";
  keyValueStore.entries.set(
    "@vererazu/backend-installation-v1",
    JSON.stringify({ installationId: id, token: null }),
  );
  expect(await Promise.all([post(), post()])).toEqual([{ id }, { id }]);
  // Both attempts of one post must be refused: the first 401 leads to a new registration, and the
  // 401 on the repeat reaches the caller. With the registration that the first two posts shared,
  // that makes two.
  servers.failNext("POST /api/who", { status: 401, times: 2 });
  await expect(post()).rejects.toMatchObject({ status: 401 });
  expect(servers.received("POST /api/installations/register")).toHaveLength(2);
});

test("a damaged record gives way to a new name", async () => {
  const damaged = JSON.stringify({ "": { installationId: "short", token: null } });
  keyValueStore.entries.set("@vererazu/backend-installations-v2", damaged);
  expect(await post()).toEqual({ id: expect.stringMatching(/^install-/) });
});
