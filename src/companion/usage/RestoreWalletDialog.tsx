/*
 * Takes a wallet key from the user, recovers the identity that belongs to it and then reads that
 * identity's wallet. While this runs, the dialog can't be closed and neither field nor button
 * reacts. A failure is put into words by `issueOf` and leaves the key in the field for another
 * try.
 */
import { useState } from "react";
import { useTheme } from "react-native-paper";
import { recoverIdentity } from "@/companion/client/recoverIdentity";
import { WylaError } from "@/companion/client/wylaError";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { PasswordField } from "@/core/keyboard/PasswordField";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.wylaGuest;

interface Props {
  visible: boolean;
  onDismiss: () => void;
  onRestored: () => void;
}

/**
 * Errors that aren't a `WylaError` get a code that matches no case, and so the general text. A
 * timeout is reported as a connection problem.
 */
function issueOf(error: unknown): string {
  const code = error instanceof WylaError ? error.code : "";
  if (code === "identity") return texts.restoreIssues.identity;
  return texts.restoreIssues[code === "connection" || code === "timeout" ? "connection" : "other"];
}

function Restore({ visible, onDismiss, onRestored }: Props) {
  const { colors } = useTheme();
  const refreshWallet = useSmartWyla((wyla) => wyla.refreshWallet);
  const [key, setKey] = useState("");
  const [isBusy, setBusy] = useState(false);
  const [issue, setIssue] = useState<string | null>(null);

  async function restore() {
    setBusy(true);
    setIssue(null);
    try {
      // The identity has to be in place before the refresh, which would otherwise read the wallet
      // of the previous one.
      await recoverIdentity(key);
      await refreshWallet();
      onRestored();
    } catch (error) {
      setIssue(issueOf(error));
      // Reset on failure alone: after a success the dialog stays busy until the parent, told by
      // `onRestored`, hides it.
      setBusy(false);
    }
  }

  return (
    <GlassDialog
      closable={!isBusy}
      dismissable={!isBusy}
      visible={visible}
      title={texts.useKey}
      description={texts.useKeyNote}
      onDismiss={onDismiss}
      actions={[
        {
          label: texts.restore,
          tone: "primary",
          loading: isBusy,
          disabled: isBusy || !key.trim(),
          onPress: () => void restore(),
        },
      ]}
    >
      <PasswordField disabled={isBusy} label={texts.keyField} onChange={setKey} value={key} />
      <AppText aria-live="polite" style={{ color: colors.error, marginTop: space.xs }} variant="bodyMedium">
        {issue}
      </AppText>
    </GlassDialog>
  );
}

export const RestoreWalletDialog = freshDialog(Restore);
