import { useState } from "react";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsFootnote } from "@/core/kit/SettingsRow";
import { appStrings } from "@/core/texts/appStrings";

/** For a group of rows that lead out of the app: the footnote tells of the last one that failed to. */
export function useOutsideLinks() {
  const [hasFailed, setFailed] = useState(false);

  /** Opening fails by rejecting, or by answering false. */
  function open(opening: () => Promise<boolean | void>) {
    selectionFeedback();
    setFailed(false);
    opening().then(
      (hasOpened) => setFailed(hasOpened === false),
      () => setFailed(true),
    );
  }

  const footer = hasFailed ? (
    <SettingsFootnote tone="error">{appStrings.preferences.legal.openFailed}</SettingsFootnote>
  ) : null;
  return { open, footer };
}
