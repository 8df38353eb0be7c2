/*
 * Shows the dial's details in a dialog with one button to close it and one for the settings.
 * Visibility follows dial.details, while the content comes from a local copy that outlives the
 * null.
 */
import { useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { appStrings } from "@/core/texts/appStrings";
import type { FocusProtectionDial } from "./useFocusProtectionDial";

const texts = appStrings.focusProtection.dial;

export function FocusProtectionDialDetailsDialog({ dial }: { dial: FocusProtectionDial }) {
  // The words stay while the dialog fades.
  const [shown, setShown] = useState(dial.details);
  // Set during render, so React renders again before old words are drawn. Comparing the
  // description and not the object keeps this from looping when details is rebuilt on each render.
  if (dial.details && dial.details.description !== shown?.description) setShown(dial.details);
  if (!shown) return null;
  return (
    <AppPortal>
      <GlassDialog
        {...shown}
        actions={[
          { label: texts.detailsDone, tone: "primary", onPress: dial.onCloseDetails },
          { label: texts.detailsSettings, tone: "neutral", onPress: dial.onOpenSettings },
        ]}
        icon="shield-check"
        onDismiss={dial.onCloseDetails}
        visible={dial.details !== null}
      />
    </AppPortal>
  );
}
