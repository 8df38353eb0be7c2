import { roomsDevices } from "@tests/rooms/roomsDevice";
import focusRooms from "@tests/servers/services/focusRooms";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { createRoomStorage } from "./roomStorage";
import { createRoomWatch } from "./roomWatch";

const servers = standInForEachTest();
const { openDevice } = roomsDevices(servers);

test("the service holds the device's token for as long as the user follows a room", async () => {
  const { api, keyValue } = await openDevice();
  const rooms = [await api.create({ name: "الأولى" }), await api.create({ name: "الثانية" })];
  const [first, second] = rooms.map(({ room }) => room.code) as [string, string];
  // Only the `watched` record is used here, so the secrets may do nothing.
  const { watched } = createRoomStorage(keyValue, {
    readSecret: async () => null,
    writeSecret: async () => undefined,
    deleteSecret: async () => undefined,
  });
  // Read anew at each call, so assigning it plays the system's part.
  let token: string | null = null;
  const watch = createRoomWatch(api, watched, async () => token);
  const { pushTokens } = servers.service(focusRooms);

  // Without a token `follow` stops before it asks the service.
  expect(await watch.follow(first, true)).toBe("denied");
  token = "token-1";
  expect([await watch.follow(first, true), await watch.follow(second, true)]).toEqual([true, true]);
  expect([(await api.get(first)).room.watching, pushTokens()]).toEqual([true, ["token-1"]]);

  // Another run of the app, after the system has changed the token.
  token = "token-2";
  const later = createRoomWatch(api, watched, async () => token);
  await later.renew();
  expect(pushTokens()).toEqual(["token-2"]);
  expect(await later.follow(first, false)).toBe(false);
  // The second room is still followed, so the token must stay.
  expect(pushTokens()).toHaveLength(1);
  await later.follow(second, false);
  expect(pushTokens()).toEqual([]);
});
