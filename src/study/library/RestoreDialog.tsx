/*
 * Wraps the shared dialog for bringing back an archived subject, and keeps no state: the owner
 * opens and closes it through `name`.
 */
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";

const texts = cardSubjectsStrings;

/** Asks before an archived subject comes back. It shows while there is a name. */
export function RestoreDialog({
  name,
  onRestore,
  onDismiss,
}: {
  /**
   * null hides the dialog. The body text is still built then, hence the fallback to an empty name.
   */
  name: string | null;
  onRestore: () => void;
  onDismiss: () => void;
}) {
  return (
    <FreshGlassDialog
      visible={name !== null}
      icon="archive-arrow-up-outline"
      title={texts.restoreTitle}
      description={texts.restoreBody(name ?? "")}
      onDismiss={onDismiss}
      actions={[
        { label: texts.restoreConfirm, tone: "primary", onPress: onRestore },
        { label: texts.cancel, onPress: onDismiss },
      ]}
    />
  );
}
