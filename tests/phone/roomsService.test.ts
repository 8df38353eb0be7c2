import { appStrings } from "@/core/texts/appStrings";
import focusRooms from "@tests/servers/services/focusRooms";
import { startStandIn } from "@tests/servers/standIn";
import { secrets } from "./device/secureStore";
import { takeFaults } from "./faults";
import { openApp } from "./openApp";

const TOKEN_KEY = "focus-rooms.identity.v1";
const texts = appStrings.preferences.settingsNavigation.privacyData.rooms;

test("the privacy settings delete the rooms' identity, and keep it while the server refuses", async () => {
  const servers = await startStandIn();
  try {
    const rooms = servers.service(focusRooms);
    secrets.set(TOKEN_KEY, rooms.addPerson().token);
    const app = await openApp({ settings: { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin } });
    await app.press(appStrings.preferences.openCustomization);
    await app.press("الخصوصية والبيانات");
    async function remove(outcome: string) {
      await app.press(texts.title);
      await app.press(texts.confirm);
      await app.see(outcome);
      return [rooms.people().length, secrets.has(TOKEN_KEY)];
    }
    servers.failNext("DELETE /api/focus-rooms/me", { status: 500 });
    expect(await remove(texts.failed)).toEqual([1, true]);
    const reported = takeFaults().join();
    expect(reported).toContain("http_500");
    expect(reported).not.toContain(secrets.get(TOKEN_KEY));
    expect(await remove(texts.deleted)).toEqual([0, false]);
  } finally {
    servers.close();
  }
});
