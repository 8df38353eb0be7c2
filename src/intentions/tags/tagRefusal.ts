import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.intentions.categoryRename;

/** Why the store did not take a new or changed tag. */
export function tagRefusal(status: string): string {
  switch (status) {
    case "duplicate":
      return texts.duplicateName;
    case "invalid":
      return texts.invalidName;
    case "limit-reached":
      return texts.limitReached;
    default:
      return texts.unavailable;
  }
}
