/*
 * Plays guided content from a local server through the whole app, and checks that one voice at a
 * time has the sound. speaker, narrator, recogniser and cinema show what the simulated phone is
 * doing, while the server records what the app asked for. Each test gets its own server and a
 * newly opened app; the downloads are connected once for them all.
 */
import { wylaHelp } from "@/core/texts/app/wylaHelp";
import { appStrings } from "@/core/texts/appStrings";
import guidedContent from "@tests/servers/services/guidedContent";
import { type StandIn, startStandIn } from "@tests/servers/standIn";
import { speaker } from "./device/audio";
import { connectDownloads } from "./device/downloads";
import { recogniser } from "./device/speech";
import { narrator } from "./device/textToSpeech";
import { cinema } from "./device/video";
import { type App, openApp } from "./openApp";

let app: App;
let servers: StandIn;

/** Without the ambient mix, which is bundled. */
const heardAddresses = () => speaker.heard().flatMap(({ address }) => address ?? []);
/**
 * An address with guided-media/p-302/ in it yields p-302; one without such a part yields nothing.
 */
const heardItems = () =>
  heardAddresses().flatMap((address) => /guided-media\/([^/]+)/.exec(address)?.[1] ?? []);

async function playMeditation() {
  await app.press(/^التأملات، /);
  await app.press("فتح «استراحة تحت المطر»");
  await app.press("تشغيل");
}

beforeAll(connectDownloads);
// The server must be up and its content published before the app opens, since its origin is one of
// the app's settings.
beforeEach(async () => {
  narrator.voices = [{ identifier: "ar", name: "ar", quality: "Enhanced", language: "ar" }];
  servers = await startStandIn();
  servers.service(guidedContent).publish();
  app = await openApp({ settings: { EXPO_PUBLIC_CONTENT_ORIGIN: servers.origin } });
});
afterEach(() => servers.close());

test("a meditation plays on behind the locked screen, and goes on at its place after a restart", async () => {
  await playMeditation();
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
  // 40 seconds passed behind the locked screen, so a place of 40 or more shows that it was kept
  // through the restart.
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
  // Waiting for the second request lets the return do its work; without it the next check could
  // pass before anything had happened.
  await app.until(() => servers.received("POST /*/lessons/p-103").length === 2);
  expect(load).not.toHaveBeenCalled();

  await app.does(film.play);
  await app.back();
  await app.until(() => speaker.heard().length === 1);
  expect(film.isReleased).toBe(true);
  expect(speaker.players.filter((player) => player.isOnLockScreen)).toEqual(speaker.heard());
  await app.press("أكمل الدورة");
  // A new player starts at 0 and the film ran for 8 seconds above, so 8 shows that the place came
  // back.
  await app.until(() => cinema.players.at(-1)!.currentTime >= 8);
});

test("a meditation, the radio, Wyla and the microphone take turns", async () => {
  const voices = () => [
    ...heardAddresses().map((address) => (address.includes("/radio/") ? "radio" : "meditation")),
    ...(narrator.queue.length > 0 ? ["Wyla"] : []),
    ...(recogniser.options ? ["microphone"] : []),
  ];
  // First waits for the voice, then demands that it is the only one, so the voice before it must
  // have fallen silent by then.
  async function hearAlone(voice: string) {
    await app.until(() => voices().includes(voice));
    expect(voices()).toEqual([voice]);
  }

  await playMeditation();
  await app.back();
  await app.go("/");
  await app.press(wylaHelp.help);
  await hearAlone("Wyla");
  await app.press("تشغيل");
  await hearAlone("meditation");

  await app.press(appStrings.intentions.voice.open);
  await hearAlone("microphone");
  await app.does(() => recogniser.hear("قراءة", true));
  await app.press("تشغيل");
  await hearAlone("meditation");

  await app.press("فتح أصوات التركيز");
  await app.press("القرآن");
  await app.press("تشغيل إذاعة القرآن من القاهرة");
  await hearAlone("radio");
  await app.back();
  await playMeditation();
  await hearAlone("meditation");

  await app.back();
  await app.press("فتح أصوات التركيز");
  await app.press("القرآن");
  await app.press("تشغيل إذاعة القرآن من القاهرة");
  await hearAlone("radio");
  await app.go("/content-player?contentId=p-103");
  await app.see(/اكتب نيّتك/);
  await app.does(cinema.players.at(-1)!.play);
  // Read together: the film plays while meditation, radio, Wyla and microphone are all silent.
  expect([cinema.players.at(-1)!.playing, voices()]).toEqual([true, []]);
});

test("a recall pause never speaks over a meditation", async () => {
  const { rehearse, rehearsalStages, startFocus } = appStrings.mentalExercises.recall;
  await playMeditation();
  await app.back();
  await app.go("/readiness/recall");
  await app.press(rehearse);
  await app.see(rehearsalStages.eyesClosed);
  // A rehearsal asked for by hand does take place, and the meditation gives way to it.
  expect(heardItems()).toEqual([]);
  await app.back();

  await app.press(startFocus);
  await app.press("ابدأ بلا تنبيه");
  await app.press("تشغيل");
  // The first pause is due between the fifth and the seventh minute.
  await app.skip(285_000);
  // 285 seconds and 28 steps of 5 reach 425, just past the seventh minute, so the whole span is
  // covered. Looking after each step catches a pause that would be over by the end.
  for (let waited = 0; waited < 140; waited += 5) {
    await app.pass(5000);
    expect(app.shows(rehearsalStages.eyesClosed)).toBe(false);
  }
  expect(heardItems()).toEqual(["p-302"]);
});

test("a downloaded meditation plays from its file after a restart without the server", async () => {
  await playMeditation();
  await app.press(appStrings.guidedContent.download);
  await app.see(appStrings.guidedContent.downloaded);
  // With the server gone before the restart, both the library page and the sound must come from
  // the phone.
  servers.stop();
  await app.restart();
  await app.press(/^التأملات، /);
  await app.press("فتح «استراحة تحت المطر»");
  await app.press("تشغيل");
  expect(heardAddresses()).toEqual([expect.stringMatching(/^file:.*p-302-r1\.m4a$/)]);
});
