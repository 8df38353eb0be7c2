import { appStrings } from "@/core/texts/appStrings";
import wylaCommands, { COMMAND_ROUTE } from "@tests/servers/services/wylaCommands";
import wylaWallets from "@tests/servers/services/wylaWallets";
import { type StandIn, startStandIn } from "@tests/servers/standIn";
import { LONG_LESSON } from "@tests/servers/wyla/longLesson";
import { recogniser } from "./device/speech";
import { openApp } from "./openApp";

const texts = appStrings.smartWyla;

let servers: StandIn;
beforeEach(async () => {
  servers = await startStandIn();
  servers.service(wylaWallets).issue("points");
});
afterEach(() => servers.close());

test("a dictated question is sent after the consent, and its lesson and a draft outlive a restart", async () => {
  const app = await openApp({ settings: { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin } });
  // Read from the screen at each call, because the input is another one after the chat is reopened
  // or the app restarted.
  const draft = () => app.screen.getByPlaceholderText(texts.input).props.value;
  async function openChat() {
    await app.go("/cards");
    await app.press(texts.open);
    await app.see(texts.input);
  }
  servers.service(wylaCommands).script("اشرح المعادلة", { answerText: LONG_LESSON });

  await openChat();
  await app.see(texts.startVoice);
  await app.press(texts.dictate);
  await app.see(appStrings.intentions.voice.stop);
  await app.does(() => recogniser.hear("اشرح المعادلة", false));
  await app.back();
  // Going back during dictation has to close the chat, stay on the cards tab and let go of the
  // recogniser. The words heard remain as the draft, which is sent below without typing.
  expect([app.shows(texts.input), app.path(), recogniser.options]).toEqual([false, "/cards", null]);

  await openChat();
  await app.press(texts.send);
  await app.press(texts.accept);
  await app.see(texts.quickReplies.more);
  await app.fire(/^وايلا: /, "longPress");
  await app.see(texts.chat.reply.share);
  await app.back();

  await app.type(texts.input, "كم أدرس");
  await app.press(texts.send);
  await app.press(/لا أعرف/);
  await app.press(new RegExp(texts.addProposal));
  await app.see(/أضفتُ إلى خطتك/);
  await app.press(/37 نقطة/);
  await app.see(appStrings.wylaCredit.costsLabel);
  await app.press(texts.backToChat);
  await app.type(texts.input, "وما المميِّز");

  await app.restart();
  await openChat();
  await app.see(/أضفتُ إلى خطتك/);
  await app.until(() => draft() === "وما المميِّز");
  // The third text was not typed in this test: it comes from the answers pressed after "كم أدرس".
  // The last draft is absent, since a restart brings it back but must not send it.
  expect(servers.received(COMMAND_ROUTE).map(({ json }) => json.text)).toEqual([
    "اشرح المعادلة",
    "كم أدرس",
    "اقترح علي",
  ]);
});
