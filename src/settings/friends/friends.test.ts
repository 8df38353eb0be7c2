/*
 * Checks the catalog parser by itself, then the store and its client together against a test
 * server and a fake key-value store. Each call of the visit helper makes a new store, so what one
 * visit knows of the last comes through the stored copy. The order of the visits matters: the
 * first fills that copy and the later ones are compared with it.
 */
import { waitFor } from "@testing-library/react-native";
import { keyValueStore } from "@/platform/keyValue.fake";
import friendsService, { FRIENDS_ROUTE } from "@tests/servers/services/friends";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { parseFriendsCatalog } from "./friendsCatalog";
import { getFriendsApiUrl } from "./friendsClient";
import { createFriends } from "./friendsStore";

jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
const servers = standInForEachTest();
beforeEach(() => keyValueStore.reset());

const link = { platform: "tiktok", url: "https://vm.tiktok.com/a" };
const friend = { id: 1, name: " سلمى ", imageUrl: null, links: [link] };

// Each row breaks a rule: 121 letters are one over the limit, 11 links are one too many, and id 2
// repeats the id of the second friend. The last three addresses have no path beyond the slash, a
// port, and a user name before a foreign host.
test.each([
  { imageUrl: undefined },
  { imageUrl: "http://localhost/a.png" },
  { name: "س".repeat(121) },
  { id: 2 },
  { links: [] },
  { links: Array(11).fill(link) },
  { links: [{ ...link, platform: "facebook" }] },
  { links: [{ ...link, url: "https://tiktok.com/" }] },
  { links: [{ ...link, url: "https://tiktok.com:444/a" }] },
  { links: [{ ...link, url: "https://tiktok.com@other.test/a" }] },
])("one bad friend refuses the catalog, also one that is switched off (%#)", (change) => {
  const catalogWith = (first: object) => ({
    schemaVersion: 1,
    enabled: false,
    friends: [first, { ...friend, id: 2 }],
  });
  // The unchanged friend passes first, so the refusal below comes from the change alone.
  expect(parseFriendsCatalog(catalogWith(friend)).friends).toEqual([]);
  expect(() => parseFriendsCatalog(catalogWith({ ...friend, ...change }))).toThrow("Invalid friend");
});

async function visit() {
  const friends = createFriends(getFriendsApiUrl());
  friends.visit();
  // A store with a server starts out loading, so this can't pass before the request has ended.
  await waitFor(() => expect(friends.state.get().loading).toBe(false), { timeout: 20_000 });
  const { catalog, pending, hasError } = friends.state.get();
  return { friends, shown: catalog?.friends.length, held: pending?.friends.length, hasError };
}

test("a changed list waits for the user, and the next visit begins with it, with or without the server", async () => {
  await visit();
  expect(await visit()).toMatchObject({ shown: 3, held: undefined });
  servers.service(friendsService).add("جديد", "facebook");
  const { friends, ...seen } = await visit();
  expect(seen).toMatchObject({ shown: 3, held: 4 });
  friends.applyUpdate();
  expect(friends.state.get().catalog?.friends).toHaveLength(4);
  // The four now come from the stored copy, which was written while the longer list was still
  // pending.
  servers.failNext(FRIENDS_ROUTE, { status: 503 });
  expect(await visit()).toMatchObject({ shown: 4, hasError: true });
});

test("switched off it goes at once; switched on again it waits", async () => {
  await visit();
  servers.service(friendsService).setEnabled(false);
  expect(await visit()).toMatchObject({ shown: 0, held: undefined });
  servers.service(friendsService).setEnabled(true);
  // The stored copy is the switched-off catalog, and the store counts that as something on show,
  // so the three friends are held back.
  expect(await visit()).toMatchObject({ shown: 0, held: 3 });
});
