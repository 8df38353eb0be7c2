import { waitFor } from "@testing-library/react-native";
import { collectCardImages, readCardImage } from "@/cards/images/cardImages";
import { createMistakeSaver } from "@/cards/mistakes/mistakeSaver";
import { packImageUrl } from "@/cards/packs/packAddresses";
import type { Cards } from "@/cards/store/cards";
import { emptyDevice, loadedCards } from "@/cards/store/testStore";
import { files } from "@/platform/files.fake";
import shelfFiles from "@tests/servers/packs/files.json";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import type { SelfTestContent } from "./selfTestFormat";
import { cacheSelfTestImages, recoverTestPictures, selfTestImageUris } from "./selfTestImages";

jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
standInForEachTest();

const { id, width, height } = shelfFiles.pictures.triangle;
/**
 * Names no picture as in use, so whatever is not otherwise held gets removed.
 */
const cleanUpAll = () => collectCardImages(async () => []);

/** The download of `imageId` brings the stand-in's picture `served`. */
async function offer(imageId: string, served = imageId) {
  const reply = await fetch(packImageUrl(served)!);
  files.downloads.set(packImageUrl(imageId)!, { body: new Uint8Array(await reply.arrayBuffer()) });
}

test("a picture that is not the one its id names is not kept, and the next one still is", async () => {
  const { cell, water } = shelfFiles.pictures;
  // The address of cell answers with the bytes of water, so the hash check has to turn it down.
  await Promise.all([offer(cell.id, water.id), offer(water.id)]);
  await cacheSelfTestImages({ questions: [{ image: cell }, { image: water }] } as unknown as SelfTestContent);
  // Caching answers before the missing pictures arrive, hence the wait.
  await waitFor(() => expect([...selfTestImageUris.get().keys()]).toEqual([water.id]), { timeout: 20_000 });
});

test("a mistake's figure outlasts a clean-up before its card is stored, and is fetched again once it is lost", async () => {
  await emptyDevice();
  await offer(id);
  const getCards = await loadedCards();
  // Squeezes a clean-up in between the copying of the figure and the storing of its card.
  const interrupted = (): Cards => ({
    ...getCards(),
    addCard: (...card) => cleanUpAll().then(() => getCards().addCard(...card)),
  });
  // The key starts with "t-", the mark by which recoverTestPictures knows cards made from ready
  // tests.
  const item = { key: "t-1:q-1", question: "سؤال", options: ["أ", "ب"], correct: 0, chosen: 1, explain: "" };
  await createMistakeSaver(interrupted).save("free", "", [{ ...item, image: { id, width, height } }]);
  expect(await readCardImage(id)).not.toBeNull();

  await cleanUpAll();
  expect(await readCardImage(id)).toBeNull();
  await recoverTestPictures(getCards().cards);
  expect(await readCardImage(id)).not.toBeNull();
});
