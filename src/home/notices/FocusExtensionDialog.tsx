import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import type { GlassDialogAction } from "@/core/dialogs/GlassDialogChoiceList";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.vererazu.focusExtension;

interface Props {
  visible: boolean;
  /** The lengths that are offered. */
  minutes: readonly number[];
  /** Whether the round still runs, or has just ended. */
  mode?: "running" | "completed";
  onSelect: (minutes: number) => void;
  onDismiss: () => void;
}

/** Asks how many minutes to add to a round; its owner closes it. */
export function FocusExtensionDialog({ visible, minutes, mode, onSelect, onDismiss }: Props) {
  const choices = minutes.map((length): GlassDialogAction => ({
    label: texts.option(length),
    accessibilityLabel: texts.optionAccessibility(length),
    tone: "choice",
    onPress: () => onSelect(length),
  }));
  return (
    <AppPortal>
      <GlassDialog
        visible={visible}
        onDismiss={onDismiss}
        title={texts.title}
        description={mode === "running" ? texts.runningDescription : texts.description}
        actions={[...choices, { label: appStrings.common.cancel, onPress: onDismiss }]}
      />
    </AppPortal>
  );
}
