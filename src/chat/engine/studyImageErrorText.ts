/*
 * Chooses the words for a picture that failed by the error's message; whatever is not recognised
 * counts as a failed read.
 */
import { asFields } from "@/core/parse";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.smartWyla;

export function studyImageErrorText(error: unknown): string {
  const code = asFields(error)?.message;
  if (code === "image_size") return texts.imageTooLarge;
  return code === "image_format" ? texts.imageUnsupported : texts.imageReadFailed;
}
