/*
 * Picks files with the browser's file input and copies them into the cached files, so that callers
 * get an address as on a phone. The pickers wait for `choose`, which gives an empty list when
 * nothing was picked, and pass the files on to `keep`. Pictures are decoded first, for their width
 * and height.
 */
import { files } from "./files";
import { PickerError } from "./pickerError";
import type { PickedFile, PickedPicture } from "./pickers";
import { uniqueName } from "./uniqueName";

export { PickerError } from "./pickerError";

export async function pickDocument(...types: string[]): Promise<PickedFile | null> {
  const [picked] = await choose({ accept: types.join(",") });
  return picked ? keep(picked) : null;
}

export async function pickPictures(limit: number): Promise<PickedPicture[] | null> {
  const picked = await choose({ accept: "image/*", multiple: limit > 1 });
  // The file input knows no upper limit, so the surplus is cut here: five files with a limit of 3
  // leave the first three. One picture that fails rejects the whole call.
  return picked.length > 0 ? Promise.all(picked.slice(0, limit).map(keepPicture)) : null;
}

/** A phone's browser opens the camera, any other one asks for a file. */
export async function takePicture(): Promise<PickedPicture | null> {
  const [picked] = await choose({ accept: "image/*", capture: "environment" });
  return picked ? keepPicture(picked) : null;
}

function choose(options: { accept: string; multiple?: boolean; capture?: string }): Promise<File[]> {
  return new Promise((resolve) => {
    // Too long after the user's press the browser opens nothing, and no event tells of it.
    if (navigator.userActivation?.isActive === false) return resolve([]);
    const input = Object.assign(document.createElement("input"), { type: "file", ...options });
    input.addEventListener("change", () => resolve([...(input.files ?? [])]));
    // Without this the promise would stay pending once the user closes the dialog.
    input.addEventListener("cancel", () => resolve([]));
    input.click();
  });
}

async function keep(file: File): Promise<PickedFile> {
  const uri = files.uri("cache", "picked", uniqueName(), file.name);
  try {
    await files.write(uri, new Uint8Array(await file.arrayBuffer()));
  } catch (error) {
    throw new PickerError("failed", { cause: error });
  }
  return { uri, name: file.name, size: file.size, mimeType: file.type || null };
}

async function keepPicture(file: File): Promise<PickedPicture> {
  // Decoding comes before the copy, so a file that is no readable picture leaves nothing among the
  // cached ones.
  const picture = await createImageBitmap(file).catch((error: unknown) => {
    throw new PickerError("failed", { cause: error });
  });
  const { width, height } = picture;
  picture.close();
  return { ...(await keep(file)), width, height };
}
