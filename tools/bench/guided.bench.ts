/*
 * Times how the stored catalog is loaded and matched with the lessons held on the device while the
 * server cannot be reached. Before the clock starts, it stores the catalog, the details of the
 * first 200 lessons and the files of the next 50. Each run then begins with an empty view and a
 * new keeper, so the view cannot show what an earlier run found.
 */
import { createSignal } from "@/core/state/signal";
import { createCatalogKeeper } from "@/guided/catalog/catalogKeeper";
import { EMPTY_GUIDED_CONTENT_CATALOG } from "@/guided/catalog/guidedCatalog";
import { catalogOf, lesson, RECORDING } from "@/guided/catalog/sampleCatalog";
import { storeCatalog } from "@/guided/catalog/storedCatalog";
import { guidedFileUri } from "@/guided/downloads/guidedFiles";
import type { CatalogView } from "@/guided/guidedViews";
import { storeLessonDetails } from "@/guided/lesson/storedLessonDetails";
import { updatePlaybackState } from "@/guided/playback/playbackRecords";
import { files } from "@/platform/files";
import { print, time } from "./figures";

const description = "وصف الدرس في سطرين أو ثلاثة. ".repeat(8);
const items = Array.from({ length: 500 }, (_, index) =>
  lesson(`p-${index + 1}`, index < 200 ? "text" : "audio", { description }),
);
const runs = [{ text: description.repeat(4), bold: false, italic: false, url: null }];

await storeCatalog(catalogOf(items));
for (const item of items.slice(0, 200))
  await storeLessonDetails(item, {
    id: item.id,
    blocks: Array(20).fill({ type: "paragraph", runs }),
    resources: [],
  });
for (const { id, revision } of items.slice(200, 250)) {
  // The revision stands in the file's name and again in the playback record, so file and record
  // speak of the same recording.
  const downloadedUri = guidedFileUri(`${id}-${revision}.mp3`);
  await files.write(downloadedUri, RECORDING);
  await updatePlaybackState(id, { downloadedUri, downloadedRevision: revision, positionSeconds: 30 });
}

const loading = await time(9, async () => {
  const view = createSignal({
    catalog: EMPTY_GUIDED_CONTENT_CATALOG,
    downloadedLessonIds: [],
  } as unknown as CatalogView);
  // The request fails at once, so no network time enters the figure.
  await createCatalogKeeper(view, () => Promise.reject(new Error("offline"))).load();
  // 200 stored texts and 50 downloads make 250; with any other count, the run would have timed
  // something less than the whole matching.
  if (view.get().downloadedLessonIds.length !== 250) throw new Error("The held lessons were not found");
});

console.log("\nThe catalog: 500 items, 200 stored texts, 50 downloads");
print("loaded and reconciled (500 ms at the most)", `${loading.toFixed(0)} ms`);
