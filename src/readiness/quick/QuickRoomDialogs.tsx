/*
 * Two questions put to the user in a portal: whether to delete a mood's files, and whether to
 * pause a focus round that is running. The parent decides when each is visible. The first also
 * does its work itself once confirmed, while the second only reports the answer.
 */
import { useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { megabytes } from "@/core/media/remoteMediaCatalog";
import { appStrings } from "@/core/texts/appStrings";
import { removeQuickMoodMedia } from "./quickMoodMedia";
import type { QuickMood } from "./quickMoodPlans";

const { remove, moods, focusRunning } = appStrings.mentalExercises.quick;

export interface Removal {
  mood: QuickMood;
  bytes: number;
}

export function RemovalDialog({ removal, onClose }: { removal: Removal | null; onClose(): void }) {
  // It keeps its texts while it fades out.
  const [shown, setShown] = useState(removal);
  // Setting state during render makes React render again at once, before the old texts can appear.
  // The comparison ends this after one pass, and a null removal leaves the last one in place.
  if (removal && removal !== shown) setShown(removal);
  if (!shown) return null;
  // Closes first and lets the deletion run on behind it, so a slow or failed deletion never holds
  // the dialog open.
  const confirm = () => {
    onClose();
    removeQuickMoodMedia(shown.mood).catch(() => undefined);
  };
  return (
    <AppPortal>
      <GlassDialog
        actions={[
          { tone: "primary", label: remove.cancel, onPress: onClose },
          { tone: "danger", label: remove.confirm, onPress: confirm },
        ]}
        description={remove.body(megabytes(shown.bytes))}
        icon="trash-can-outline"
        onDismiss={onClose}
        title={remove.title(moods[shown.mood].title)}
        visible={removal !== null}
      />
    </AppPortal>
  );
}

export function RunningRoundDialog({
  visible,
  onConfirm,
  onCancel,
}: {
  visible: boolean;
  onConfirm(): void;
  /**
   * Also called when the dialog is dismissed, so closing it without an answer counts as a no.
   */
  onCancel(): void;
}) {
  return (
    <AppPortal>
      <GlassDialog
        actions={[
          { tone: "primary", label: focusRunning.confirm, onPress: onConfirm },
          { tone: "neutral", label: focusRunning.cancel, onPress: onCancel },
        ]}
        description={focusRunning.body}
        icon="timer-pause-outline"
        onDismiss={onCancel}
        title={focusRunning.title}
        visible={visible}
      />
    </AppPortal>
  );
}
