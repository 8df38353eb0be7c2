/*
 * Offers a guest two rows, one to see the wallet's key and one to enter a key from elsewhere, each
 * opening its dialog. A successful restore closes the dialog and then confirms it in a snackbar.
 */
import { useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { appStrings } from "@/core/texts/appStrings";
import { GuestKeyDialog } from "./GuestKeyDialog";
import { RestoreWalletDialog } from "./RestoreWalletDialog";

const texts = appStrings.wylaGuest;

/** How a guest takes the points along to another phone. */
export function GuestKeyRows() {
  // One value serves both dialogs, so they can't be open at the same time; null means that neither
  // is.
  const [open, setOpen] = useState<"key" | "restore" | null>(null);
  // Kept apart from `open`, because the confirmation has to outlast the dialog that led to it.
  const [isRestored, setRestored] = useState(false);
  const close = () => setOpen(null);
  return (
    <>
      <SettingsGroup label={texts.keyGroup} footer={texts.keyFooter}>
        <SettingsRow title={texts.key} onPress={withTick(() => setOpen("key"))} />
        <SettingsRow title={texts.useKey} onPress={withTick(() => setOpen("restore"))} />
      </SettingsGroup>
      <GuestKeyDialog visible={open === "key"} onDismiss={close} />
      <RestoreWalletDialog
        visible={open === "restore"}
        onDismiss={close}
        onRestored={() => {
          close();
          setRestored(true);
        }}
      />
      <AppPortal>
        <AppSnackbar tone="success" visible={isRestored} onDismiss={() => setRestored(false)}>
          {texts.restored}
        </AppSnackbar>
      </AppPortal>
    </>
  );
}
