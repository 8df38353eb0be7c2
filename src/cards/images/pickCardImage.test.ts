/*
 * Takes pictures through doubles for the pickers and checks the stored card image, the scaling and
 * the three ways of getting none.
 */
import { files } from "@/platform/files.fake";
import { PickerError, pickers } from "@/platform/pickers.fake";
import { cardImageUri } from "./cardImages";
import { pickCardImage } from "./pickCardImage";

async function photo(width: number, height: number, content = [0xff, 0xd8, 0xff, 1]) {
  const uri = files.uri("cache", "photo.jpg");
  await files.write(uri, new Uint8Array(content));
  // Size and type are null, so the picking can't lean on them.
  return { uri, name: "photo.jpg", size: null, mimeType: null, width, height };
}

test("a large photo is scaled by its longer side, and no copy stays behind", async () => {
  pickers.photo = await photo(3000, 4000);
  // 4000 is the longer side, so the height is what gets limited, to 1600.
  const image = await pickCardImage("camera");
  // The double for pictures leaves the side that it was not told at 100.
  expect(image).toMatchObject({ width: 100, height: 1600 });
  expect(cardImageUri(image!.id)).not.toBeNull();
  // The scaled JPEG is a temporary copy, which must go once its bytes are stored.
  expect(await files.list(files.uri("cache", "pictures"))).toEqual([]);
});

test("no picture, no permission and no JPEG are told apart", async () => {
  pickers.photo = null;
  expect(await pickCardImage("camera")).toBeNull();
  pickers.photo = new PickerError("denied");
  await expect(pickCardImage("camera")).rejects.toThrow("camera_permission");
  // These bytes don't start like a JPEG, so storing refuses them.
  pickers.pictures = [await photo(10, 10, [1, 2, 3, 4])];
  await expect(pickCardImage("library")).rejects.toThrow("invalid_image");
});
