/*
 * Stands in for the system dialogs: a test puts the next outcome into `pickers`, and the functions
 * hand it out as a value, as null or as a rejection. An outcome stays until it is replaced, so a
 * second call gets the same one.
 */
import { PickerError } from "./pickerError";
import type { PickedFile, PickedPicture } from "./pickers";

export { PickerError } from "./pickerError";

/** What the user does in the next dialog; null closes it. */
export const pickers = {
  document: null as PickedFile | PickerError | null,
  pictures: null as PickedPicture[] | PickerError | null,
  photo: null as PickedPicture | PickerError | null,
};

function answer<T>(picked: T | PickerError): T {
  if (picked instanceof PickerError) throw picked;
  return picked;
}

export const pickDocument = async (..._types: string[]) => answer(pickers.document);
/**
 * Cuts as the real picker does: three pictures with a limit of 2 give the first two.
 */
export const pickPictures = async (limit: number) => answer(pickers.pictures)?.slice(0, limit) ?? null;
export const takePicture = async () => answer(pickers.photo);
