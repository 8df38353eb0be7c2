import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import focusRooms, { ROOMS } from "@tests/servers/services/focusRooms";
import { startStandIn } from "@tests/servers/standIn";
import { secrets } from "./device/secureStore";
import { openApp } from "./openApp";

const { manage, identity } = texts;

test("a host plans a weekly hour by the phone's own zone, and hands the week to the share sheet", async () => {
  const servers = await startStandIn();
  try {
    const service = servers.service(focusRooms);
    const room = service.room(ROOMS.dawn.code)!;
    // Stored before the start, so that the app opens as a person whom the service already knows
    // and who can be given a role below.
    secrets.set("focus-rooms.identity.v1", service.addPerson().token);
    const app = await openApp({ settings: { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin } });
    const page = `/focus-room-manage?code=${room.code}`;
    await app.go(page);
    await app.see(manage.hostsOnly);
    room.roles.set(service.people()[0]!, { role: "owner", since: servers.now() });
    // The role changed on the server alone, so the page is left and opened again to learn of it.
    await app.back();
    await app.go(page);

    await app.press(manage.partOf.settings);
    await app.press(manage.schedule.title);
    await app.press(manage.schedule.kinds.weekly);
    await app.press(identity.save);
    await app.see(manage.plan.title);
    // Day and zone are worked out where the test runs, so it holds in any time zone.
    expect(room.schedule).toMatchObject({
      kind: "weekly",
      days: [new Date().getDay()],
      timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    });

    // Taken after the start to spy on the app's own copy, and resolved at once in place of a real
    // share sheet.
    const share = jest.spyOn(require("react-native").Share, "share").mockResolvedValue({});
    await app.press(manage.partOf.people);
    await app.press(manage.week.title);
    await app.press(manage.week.share);
    await app.until(() => share.mock.calls.length === 1);
    expect(share.mock.calls[0]).toMatchObject([{ message: expect.stringContaining(`/${room.code}`) }]);
  } finally {
    servers.close();
  }
});
