/*
 * Runs the picture store against fake files and a fake key-value store, both emptied before each
 * test. A restart is played by making a new store and loading it, so what it shows comes from the
 * record and the files alone.
 */
import { files } from "@/platform/files.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createSentImages, imagesOf } from "./sentImages";

const folder = () => files.uri("documents", "wyla-chat-images");
/**
 * The picture's bytes are plain text, so reading a stored file back tells which picture it is.
 */
const picture = (text: string) => `data:image/jpeg;base64,${btoa(text)}`;

async function afterRestart(lineId: string): Promise<string[]> {
  const images = createSentImages();
  await images.load();
  return Promise.all(imagesOf(images.shown.get(), lineId).map((uri) => files.readText(uri)));
}

beforeEach(async () => {
  keyValueStore.entries.clear();
  await files.remove(folder());
});

test("messages sent on each other's heels keep their files, and only the last ten pictures stay, until all go", async () => {
  const images = createSentImages();
  const place = (line: string) =>
    images.place(
      `user:${line}`,
      [1, 2, 3].map((number) => picture(line + number)),
    );
  // Started together, without waiting in between. Four messages of three pictures make twelve, so
  // the oldest two, a1 and a2, have to go.
  await Promise.all(["a", "b", "c", "d"].map(place));
  expect(await afterRestart("user:a")).toEqual(["a3"]);
  expect(await afterRestart("user:d")).toEqual(["d1", "d2", "d3"]);
  expect(await files.list(folder())).toHaveLength(10);
  await images.clear();
  expect(await files.list(folder())).toEqual([]);
});

test("a picture that could not be copied, or whose file is gone, is left out after a restart", async () => {
  const images = createSentImages();
  // Longer than the part of an id that a file name keeps, so the names stay apart only if their
  // end is used.
  const id = `user:${"p".repeat(100)}`;
  await images.place(id, [picture("first"), "data:image/gif;base64,AAAA", picture("third")]);
  // All three are still shown before the restart, although the GIF was not stored.
  expect(imagesOf(images.shown.get(), id)).toHaveLength(3);
  expect(await afterRestart(id)).toEqual(["first", "third"]);
  await files.remove(folder());
  expect(await afterRestart(id)).toEqual([]);
});

test("kept pictures are found again after an update that has moved the app's folders", async () => {
  await createSentImages().place("user:a", [picture("old")]);
  const key = "@ostrel/smart-wyla/sent-images/v1";
  const stored = keyValueStore.entries.get(key)!;
  // The second message rewrites the record and prunes the folder. Unless the old address is first
  // moved to the present folder, the first picture's file would match no entry and be deleted.
  keyValueStore.entries.set(key, stored.replace(files.uri("documents"), "file:///former/Documents"));
  await createSentImages().place("user:b", [picture("new")]);
  expect([await afterRestart("user:a"), await afterRestart("user:b")]).toEqual([["old"], ["new"]]);
});
