/*
 * Shows a row with the end of a running preview and lets the user end it early. The end time is
 * read from storage once, at mount; a press ends the preview with the service first, then clears
 * the stored time, then tells the parent.
 */
import { useEffect, useState } from "react";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import { roomFailureMessage } from "@/rooms/labels/roomErrorMessage";
import { sessionWhenLabel } from "@/rooms/labels/sessionWhenLabel";
import { roomStorage } from "@/rooms/service/roomStorage";

const texts = focusRoomsStrings.previewEnd;

/** Ends a preview that was begun with a key; without one there is nothing here. */
export function PreviewEnd({ onEnded }: { onEnded(): void }) {
  const [until, setUntil] = useState<string | null>(null);
  const [error, setError] = useState<string | null>(null);
  const [isEnding, setEnding] = useState(false);
  useEffect(() => {
    const now = Date.now();
    // A time that is absent or already past gives null, and so does a failed read: the row stays
    // away.
    roomStorage.previewUntil.read().then(
      (at) => setUntil(at !== null && at > now ? sessionWhenLabel(at, now) : null),
      () => undefined,
    );
  }, []);

  async function end() {
    setEnding(true);
    setError(null);
    // If either the service or the storage fails, `onEnded` is not called and the row stays, with
    // the failure in place of its description.
    await focusRoomsApi
      .endPreview()
      .then(() => roomStorage.previewUntil.write(null))
      .then(
        () => {
          setUntil(null);
          onEnded();
        },
        (failure) => setError(roomFailureMessage(failure)),
      );
    setEnding(false);
  }
  if (!until) return null;
  return (
    <SettingsGroup>
      <SettingsRow
        accessory="none"
        description={error ?? texts.until(until)}
        descriptionTone={error ? "error" : "neutral"}
        icon="eye-off-outline"
        loading={isEnding}
        onPress={() => void end()}
        title={texts.title}
      />
    </SettingsGroup>
  );
}
