import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import focusRooms, { ROOMS } from "@tests/servers/services/focusRooms";
import { startStandIn } from "@tests/servers/standIn";
import { openApp } from "./openApp";
import { WINDOW } from "./views";

/** Nothing is laid out here: a layer is as large as the window, and no control takes any room. */
function giveLayersASize() {
  // Required inside the function and not imported: `openApp` resets the modules, so only a
  // `require` after it gives the `View` that the app draws. Both tests therefore call this after
  // `openApp`.
  const { View, StyleSheet } = require("react-native");
  View.prototype.getBoundingClientRect = function (this: { props: { style?: object } }) {
    // `inset: 0` marks a layer. A view with another style, or with none, measures zero by zero.
    const isLayer = StyleSheet.flatten(this.props.style)?.inset === 0;
    return { x: 0, y: 0, width: isLayer ? WINDOW.width : 0, height: isLayer ? WINDOW.height : 0 };
  };
}

test("an invitation leads into the room, whose lights tell who they are, and a preset goes with the start", async () => {
  const servers = await startStandIn();
  try {
    servers.setTime("2026-03-02T09:00");
    const service = servers.service(focusRooms);
    const salma = service.addPerson({
      room: ROOMS.exams.code,
      name: "سلمى",
      intention: "حل المسائل",
      minutes: 0,
    });
    const app = await openApp({ settings: { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin } });
    giveLayersASize();
    await app.go(`/focus-room?code=${ROOMS.exams.code.toLowerCase()}`);
    // Both halves are needed: before the page has drawn anything, the loading text is absent too.
    await app.until(() => !app.shows(texts.appearance.loading) && app.shows(texts.appearance.options));
    await app.press(texts.appearance.enterRoom);
    await app.see(/^سلمى، حل المسائل/);
    // Another room's address asks first, and takes nobody out of this one.
    await app.go(`/focus-room?code=${ROOMS.dawn.code}`);
    await app.see(texts.appearance.enterRoom);
    await app.press("إغلاق");
    await app.press(/^سلمى، حل المسائل/);
    await app.see(/^سلمى\s+حل المسائل/);

    await app.press("حل نماذج سابقة");
    await app.press(/^ابدأ التركيز/);
    await app.press("ابدأ بلا تنبيه");
    await app.see(texts.youHereWith(1));
    // The two are Salma's light and the user's own. The start has then reached the server, so its
    // request can be read below.
    await app.until(() => service.lights().length === 2);
    // The preset goes out as a key, not as the words that were pressed.
    expect(servers.received("POST /api/focus-rooms/presence/start")[0]?.json.intention).toEqual({ key: "1" });

    await app.pass(3000);
    await app.press(/^سلمى، حل المسائل/);
    await app.press(texts.lake.warmTraceFor("سلمى"));
    await app.until(() => salma.glowsReceived() === 1);
  } finally {
    servers.close();
  }
});

test("a room that the user follows sends its alerts to this phone, until they let it go", async () => {
  const servers = await startStandIn();
  try {
    servers.setTime("2026-03-02T09:00");
    const { pushTokens } = servers.service(focusRooms);
    const app = await openApp({
      settings: { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin, EXPO_PUBLIC_PUSH_PROJECT_ID: "project" },
    });
    giveLayersASize();
    // Kept so that requests to other addresses still go through; only the push service is answered
    // here, with a fixed token.
    const send = fetch;
    globalThis.fetch = async (...request) =>
      String(request[0]).startsWith("https://exp.host/")
        ? Response.json({ data: { expoPushToken: "ExponentPushToken[1]" } })
        : send(...request);
    await app.go(`/focus-room?code=${ROOMS.dawn.code}`);
    await app.until(() => !app.shows(texts.appearance.loading) && app.shows(texts.appearance.options));
    await app.press(texts.appearance.enterRoom);
    await app.press(texts.lake.ownLight);
    await app.press(texts.watch.title);
    await app.until(() => pushTokens().length === 1);
    expect(pushTokens()).toEqual(["ExponentPushToken[1]"]);
    // The same control works as a switch: the second press has to take the token off the server
    // again.
    await app.press(texts.watch.title);
    await app.until(() => pushTokens().length === 0);
  } finally {
    servers.close();
  }
});
