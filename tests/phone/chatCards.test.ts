import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import wylaCommands from "@tests/servers/services/wylaCommands";
import { type StandIn, startStandIn } from "@tests/servers/standIn";
import { gallery, imageManipulator, imagePicker } from "./device/gallery";
import { openApp } from "./openApp";

jest.doMock("expo-image-picker", () => imagePicker);
jest.doMock("expo-image-manipulator", () => imageManipulator);

const texts = appStrings.smartWyla;
const { attach, cards } = texts.chat;

let servers: StandIn;
beforeEach(async () => void (servers = await startStandIn()));
afterEach(() => servers.close());

test("pictures are sent and looked at after a restart, and a photo becomes cards that are reviewed", async () => {
  const app = await openApp({ settings: { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin } });
  async function press(...names: (string | RegExp)[]) {
    for (const name of names) await app.press(name);
  }
  async function openChat() {
    await app.go("/settings-section?section=wyla-companion");
    await press(texts.open);
  }

  await openChat();
  gallery.push("أولى", "ثانية");
  // The answer is tied to the question that the explain choice sends with the pictures, so no
  // words are typed here.
  servers.service(wylaCommands).script(texts.imageQuestion, { message: "صفحتان من كتابك." });
  await press(texts.starters.image.title, attach.photos, texts.attachIntents.explainLabel, texts.accept);
  await app.see(/صفحتان من كتابك/);

  await app.restart();
  await openChat();
  await press(attach.openPicture);
  // The caption counts two pictures, so both must have outlived the restart, not just the one that
  // was opened.
  await app.see(attach.pictureOf(2, 2));
  await press(attach.closePicture);

  gallery.push("درس");
  await press(texts.starters.cardsFromLesson.title, attach.camera, texts.attachIntents.cardsLabel);
  await app.see(cards.made(1));
  await press(cards.review, cardsStrings.review.showAnswer);
  await app.see(/درس من كتابك/);
});
