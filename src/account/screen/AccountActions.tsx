/*
 * Draws the rows for signing out and deleting the account, and the dialogs that confirm them.
 * `asked` names the one dialog that is visible, or none, and a row only sets it; the account does
 * the work once the last dialog is confirmed. Its status then disables both rows and marks the one
 * at work as loading.
 */
import { useState } from "react";
import type { Account } from "@/account/store/account";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";

const texts = appStrings.account;

/**
 * Signing out takes one confirmation. Deletion takes two: "delete" leads to "delete-final", and
 * only that one starts it.
 */
type Confirmation = "sign-out" | "delete" | "delete-final";

/** Sign-out and deletion. Each confirmation is a dialog of its own, so that each guards against a double tap. */
export function AccountActions({ account }: { account: Account }) {
  // With a room identity, the first deletion dialog uses the text that mentions rooms, and
  // deleteAccount is handed deleteRoomData; without one it gets undefined.
  const { hasIdentity, deleteRoomData } = useFocusRooms();
  const [asked, setAsked] = useState<Confirmation | null>(null);
  // Covers both operations, so neither can be started while the other is under way.
  const isDisabled = !account.ready || account.status !== "idle";
  const close = () => setAsked(null);
  const ask = (confirmation: Confirmation) => withTick(() => setAsked(confirmation));
  // Closes the dialog before the operation begins and does not wait for its end; from then on the
  // rows show the progress.
  const run = (operation: () => Promise<void>) =>
    withTick(() => {
      close();
      void operation();
    });
  // Shared by both deletion dialogs, where cancelling is the primary action, unlike in the
  // sign-out dialog. `as const` keeps the tone a literal instead of widening it to string.
  const keep = { label: texts.cancel, tone: "primary", onPress: close } as const;

  return (
    <>
      <SettingsGroup>
        <SettingsRow
          accessory="none"
          disabled={isDisabled}
          icon="logout"
          loading={account.status === "signing-out"}
          onPress={ask("sign-out")}
          title={texts.signOut}
        />
        <SettingsRow
          accessory="none"
          disabled={isDisabled}
          icon="delete-outline"
          loading={account.status === "deleting"}
          onPress={ask("delete")}
          title={texts.deleteAccount}
          tone="error"
        />
      </SettingsGroup>
      <AppPortal>
        <GlassDialog
          actions={[
            { label: texts.signOut, tone: "primary", disabled: isDisabled, onPress: run(account.signOut) },
            { label: texts.cancel, onPress: close },
          ]}
          description={texts.signOutDescription}
          icon="logout"
          onDismiss={close}
          title={texts.signOutTitle}
          visible={asked === "sign-out"}
        />
        <GlassDialog
          actions={[keep, { label: texts.continue, tone: "danger", onPress: ask("delete-final") }]}
          description={hasIdentity ? texts.deleteDescriptionWithRooms : texts.deleteDescription}
          icon="delete-outline"
          onDismiss={close}
          title={texts.deleteTitle}
          visible={asked === "delete"}
        />
        <GlassDialog
          actions={[
            keep,
            {
              label: texts.deleteConfirm,
              tone: "danger",
              disabled: isDisabled,
              onPress: run(() => account.deleteAccount(hasIdentity ? deleteRoomData : undefined)),
            },
          ]}
          description={texts.deleteFinalDescription}
          icon="delete-outline"
          onDismiss={close}
          title={texts.deleteFinal}
          visible={asked === "delete-final"}
        />
      </AppPortal>
    </>
  );
}
