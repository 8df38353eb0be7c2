/*
 * Follows campaigns and image banners from the content server to the screen, and the user's
 * reactions back to it. One campaign comes up on a visit, the other through the tap on a push, and
 * a banner is closed by hand. The last part restarts the app to see that what was dealt with does
 * not return.
 */
import { CAMPAIGNS } from "@tests/servers/campaigns/shelf";
import campaigns from "@tests/servers/services/campaigns";
import imageBanners from "@tests/servers/services/imageBanners";
import { type StandIn, startStandIn } from "@tests/servers/standIn";
import { tray } from "./device/notifications";
import { cinema } from "./device/video";
import { openApp } from "./openApp";

let servers: StandIn;

beforeEach(async () => {
  servers = await startStandIn();
  servers.setTime("2026-03-02T09:00");
});
afterEach(() => servers.close());

test("a visit brings a campaign, a push another with its video, and a closed banner stays closed", async () => {
  const news = servers.service(campaigns);
  news.publish(CAMPAIGNS.exams);
  // Published without a presentation, so a visit does not show it and the push is its only way in.
  news.publish(CAMPAIGNS.video, { presentation: "none" });
  servers.service(imageBanners).publishAll();
  const app = await openApp({ settings: { EXPO_PUBLIC_CONTENT_ORIGIN: servers.origin } });
  await app.press("خطّط لأسبوعك");
  await app.until(() => app.path() === "/planning");
  await app.see("مكتبة الحي");
  await app.press("إغلاق الإعلان");

  const data = { scope: "vardel-campaign-v1", campaignId: CAMPAIGNS.video };
  // Put into the tray as if it had been delivered, under the id by which tap finds it. The data
  // names the campaign to open.
  tray.planned.set("push", { identifier: "push", content: { data }, trigger: null });
  await app.does(() => tray.tap("push"));
  await app.press("شغّل الفيديو");
  await app.until(() =>
    cinema.players.some((player) => player.playing && player.address?.includes("campaigns/film")),
  );
  await app.back();
  await app.until(() => news.events().length === 5);
  // Sorted, because the order in which the events arrive does not matter, only that there are
  // these five.
  expect(news.events().sort()).toEqual(["11 click", "11 view", "14 dismiss", "14 open", "14 view"]);

  await app.restart();
  await app.press(/^العادات، /);
  await app.see("كم ركّزت هذا الشهر؟");
  await app.press(/^التخطيط، /);
  expect([app.shows("مكتبة الحي"), app.shows("خطّط لأسبوعك")]).toEqual([false, false]);
});
