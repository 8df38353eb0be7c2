import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { appStrings } from "@/core/texts/appStrings";
import wylaSessions, { CALL_ROUTES } from "../servers/services/wylaSessions";
import { startStandIn, type StandIn } from "../servers/standIn";
import { act } from "../servers/wyla/phrases";
import { appleSound } from "./device/appleSound";
import { storedValues } from "./device/asyncStorage";
import { speaker } from "./device/audio";
import { cinema } from "./device/video";
import { line } from "./device/webRtc";
import { openApp } from "./openApp";

const texts = appStrings.smartWyla;
const WORDS = "أضف عادة القراءة";

let servers: StandIn;
beforeEach(async () => void (servers = await startStandIn()));
afterEach(() => servers.close());

/**
 * Needs a page from which the session panel can be opened. It returns only when the line is ready
 * for speech, so callers may use the line at once.
 */
async function startCall(app: Awaited<ReturnType<typeof openApp>>) {
  await app.press("فتح لوحة الجلسة");
  await app.press(texts.open);
  await app.press(texts.startVoice);
  await app.press(texts.acceptVoice);
  await app.see(texts.line.speakNow);
}

test("a call takes the radio's place, does what is asked, and lets go of everything when the screen locks", async () => {
  const calls = servers.service(wylaSessions);
  const app = await openApp({
    settings: { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin, EXPO_PUBLIC_CONTENT_ORIGIN: servers.origin },
  });
  // A sound without an address gives undefined here and does not count as the radio.
  const isRadioHeard = () => speaker.heard().some(({ address }) => address?.endsWith("/cairo"));
  await app.press("فتح أصوات التركيز");
  await app.press("القرآن");
  await app.press("تشغيل إذاعة القرآن من القاهرة");
  await app.until(isRadioHeard);
  await app.back();

  // The student speaks throughout, so that no silence ends the call while the test waits for the service.
  line.levels.input = 0.1;
  await startCall(app);
  // The offer must carry its candidates when it reaches the service, as the test sees no second
  // message that could bring them.
  expect(servers.received(CALL_ROUTES.start)[0]!.json.sdp).toContain("candidates");
  expect([[...line.microphones.values()], line.isVoiceSessionOn, isRadioHeard()]).toEqual([
    [true],
    true,
    false,
  ]);

  // What was said arrives by two ways: here as a transcript over the line, and below together with
  // the action that the service delivers. Both carry the same words.
  await app.does(() =>
    line.say({ type: "session.input_transcript.delta", delta: WORDS, start_ms: 0, end_ms: 900 }),
  );
  calls.deliver({ ...act("habit.create", { text: "القراءة" }), createdAt: Date.now() }, WORDS);
  await app.see(/أضفتُ إلى عاداتك/);

  line.levels.output = 0.2;
  await app.press(texts.muteMicrophone);
  await app.see(texts.line.speaking);
  await app.press(texts.interrupt);
  // Muting keeps the microphone and only switches it off, so the map still has one entry, now
  // false. The interruption silences the other end, and switching the microphone on again lets it
  // be heard.
  expect([[...line.microphones.values()], line.hearsOtherEnd]).toEqual([[false], false]);
  await app.press(texts.unmuteMicrophone);
  expect(line.hearsOtherEnd).toBe(true);

  await app.leave();
  // Both are awaited together: the service must see the call end, and the radio must come back by
  // itself. Only then is it fair to ask whether anything is still held.
  await app.until(() => calls.running().length === 0 && isRadioHeard());
  expect([line.microphones.size, line.peerId, line.isVoiceSessionOn]).toEqual([0, null, false]);
});

test("a cycle ends during a call: the call goes on, and the summary waits for the chat to close", async () => {
  // With one round before the long break, the cycle is over when the first round ends.
  const oneRound = { ...createVererazuSettings("balanced"), modeId: "custom", roundsBeforeLongBreak: 1 };
  storedValues.set("@vererazu/settings-v1", JSON.stringify(oneRound));
  const app = await openApp({ settings: { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin } });
  await app.press("ابدأ التركيز");
  await app.press("ابدأ بلا تنبيه");
  // 24 minutes go by before the call and one more during it, so the end of the round falls into
  // the call.
  await app.skip(24 * 60_000);

  line.levels.input = 0.1;
  await app.back();
  await startCall(app);
  await app.pass(60_000);
  expect([...line.microphones.values()]).toEqual([true]);
  // What lies under the chat is hidden from a screen reader, too.
  expect(app.screen.queryByText("حصيلة تركيزك", { includeHiddenElements: true })).toBeNull();

  // Leaving the chat does two things at once: it uncovers the summary and ends the call, which
  // releases the microphone.
  await app.back();
  await app.see("حصيلة تركيزك");
  expect(line.microphones.size).toBe(0);
});

test("an iPhone hears the user for as long as the call lasts", async () => {
  const app = await openApp({ settings: { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin } });
  // Set after the app has opened, so it is the call, not the start, that runs as on an iPhone.
  require("react-native").Platform.OS = "ios";
  await app.until(() => cinema.playing().length > 0);
  line.levels.input = 0.1;
  await startCall(app);
  await app.pass(60_000);
  // Only a category that allows recording lets the user be heard. It must still hold after a
  // minute, though a film was playing before the call, and the film must return once the call is
  // over.
  expect(appleSound.category).toBe("playAndRecord");

  await app.back();
  await app.until(() => cinema.playing().length > 0);
});
