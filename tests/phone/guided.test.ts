import guidedContent from "@tests/servers/services/guidedContent";
import { type StandIn, startStandIn } from "@tests/servers/standIn";
import { speaker } from "./device/audio";
import { cinema } from "./device/video";
import { type App, openApp } from "./openApp";

let app: App;
let servers: StandIn;

const heardItems = () =>
  speaker.heard().flatMap(({ address }) => /guided-media\/([^/]+)/.exec(address ?? "")?.[1] ?? []);

beforeEach(async () => {
  servers = await startStandIn();
  servers.service(guidedContent).publish();
  app = await openApp({ settings: { EXPO_PUBLIC_CONTENT_ORIGIN: servers.origin } });
});
afterEach(() => servers.close());

test("a meditation plays on behind the locked screen, and goes on at its place after a restart", async () => {
  await app.press(/^التأملات، /);
  await app.press("فتح «استراحة تحت المطر»");
  await app.press("تشغيل");
  await app.leave();
  await app.pass(40_000);
  expect(heardItems()).toEqual(["p-302"]);
  expect(speaker.players.find((player) => player.isOnLockScreen)?.address).toContain("p-302");

  await app.comeBack();
  await app.back();
  await app.press("إيقاف المشغّل وإغلاقه");
  expect(heardItems()).toEqual([]);
  await app.restart();
  await app.press(/^التأملات، /);
  await app.press("فتح «استراحة تحت المطر»");
  const bar = await app.see("موضع التشغيل");
  await app.until(() => bar.props["aria-valuenow"] >= 40);
});

test("a film has the sound to itself, is not loaded anew on a return to the app, and gives the mix back", async () => {
  await app.press("فتح أصوات التركيز");
  await app.press("مطر على النافذة");
  await app.back();
  await app.press(/^المكتبة، /);
  await app.press("فتح دورة «أساسيات التركيز»");
  await app.press("ابدأ الدورة");
  await app.see("ثلاثة أسباب");
  await app.press("أكملت الدرس");
  await app.press("الدرس التالي");
  await app.press("تشغيل");
  expect(heardItems()).toEqual(["p-102"]);

  await app.press("الدروس");
  await app.press(/^جلستك الأولى\./);
  await app.see(/اكتب نيّتك/);
  const film = cinema.players.at(-1)!;
  await app.does(film.play);
  await app.pass(8000);
  expect(speaker.heard()).toEqual([]);

  await app.leave();
  expect(film.playing).toBe(false);
  const load = jest.spyOn(film, "replaceAsync");
  await app.comeBack();
  await app.until(() => servers.received("POST /*/lessons/p-103").length === 2);
  expect(load).not.toHaveBeenCalled();

  await app.does(film.play);
  await app.back();
  await app.until(() => speaker.heard().length === 1);
  expect(film.isReleased).toBe(true);
  expect(speaker.players.filter((player) => player.isOnLockScreen)).toEqual(speaker.heard());
  await app.press("أكمل الدورة");
  await app.until(() => cinema.players.at(-1)!.currentTime >= 8);
});
