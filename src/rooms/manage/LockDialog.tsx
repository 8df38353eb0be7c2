/*
 * Offers either the lengths for which a room can be locked or, if it is locked already, a single
 * button that opens it. Both report through onLock, where the number of minutes tells the two
 * apart.
 */
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { useLastSubject } from "@/rooms/people/useLastSubject";

const { manage, room } = focusRoomsStrings;
const texts = manage.lock;
/**
 * In minutes, passed to onLock as they stand. A 0 must not be added, since it means opening the
 * room.
 */
const CHOICES = [15, 30, 60, 120];

interface Props {
  visible: boolean;
  isLocked: boolean;
  /** 0 opens the room again. */
  onLock(minutes: number): void;
  onDismiss(): void;
}

/** Keeps newcomers out for a while. */
export function LockDialog({ visible, isLocked, onLock, onDismiss }: Props) {
  // Passes null while the dialog is closed, so a lock state that changes after closing is not
  // taken up. Otherwise the buttons could swap while the dialog is still disappearing.
  const wasLocked = useLastSubject(visible ? isLocked : null);
  return (
    <AppPortal>
      <GlassDialog
        actions={[
          ...(wasLocked
            ? [{ label: texts.open, tone: "primary" as const, onPress: () => onLock(0) }]
            : CHOICES.map((minutes) => ({
                label: texts.length(minutes),
                tone: "choice" as const,
                onPress: () => onLock(minutes),
              }))),
          { label: room.cancel, tone: "neutral", onPress: onDismiss },
        ]}
        description={wasLocked ? texts.locked : texts.description}
        icon="lock-clock"
        onDismiss={onDismiss}
        title={texts.title}
        visible={visible}
      />
    </AppPortal>
  );
}
