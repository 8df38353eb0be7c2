/*
 * Reads the guest's key from the device when the content mounts, shows it as selectable text and
 * copies it on request. `key` stays null until a read succeeds, which keeps the copy button
 * disabled, and `notice` tells how reading or copying went.
 */
import { useEffect, useState } from "react";
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { copyWalletCredential } from "@/companion/client/recoverIdentity";
import { readGuestKey } from "@/companion/client/storedIdentity";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { AppText } from "@/core/look/AppText";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.wylaGuest;

interface Props {
  visible: boolean;
  onDismiss: () => void;
}

/** Shows the guest's key, which nothing else does: whoever has it has the points. */
function Key({ visible, onDismiss }: Props) {
  const { colors } = useTheme();
  const [key, setKey] = useState<string | null>(null);
  // While this is null a blank is drawn in its place, so the live region is already there when a
  // message arrives.
  const [notice, setNotice] = useState<string | null>(null);
  useEffect(() => {
    // A failed read and one that finds no key end in the same notice, since the failure is first
    // turned into null.
    readGuestKey()
      .catch(() => null)
      .then((read) => (read ? setKey(read) : setNotice(texts.keyUnreadable)));
  }, []);

  function copy() {
    if (!key) return;
    copyWalletCredential(key).then(
      () => setNotice(texts.keyCopied),
      () => setNotice(texts.copyFailed),
    );
  }

  return (
    <GlassDialog
      closable
      visible={visible}
      title={texts.key}
      description={texts.keyWarning}
      onDismiss={onDismiss}
      actions={[{ label: texts.copyKey, tone: "primary", disabled: key === null, onPress: copy }]}
    >
      {key === null ? null : (
        <AppText selectable style={styles.key} variant="bodyMedium">
          {key}
        </AppText>
      )}
      <AppText aria-live="polite" style={{ color: colors.onSurfaceVariant }} variant="bodyMedium">
        {notice ?? " "}
      </AppText>
    </GlassDialog>
  );
}

export const GuestKeyDialog = freshDialog(Key);

/**
 * Keeps the key's characters in left-to-right order, also where the surrounding text runs from
 * right to left.
 */
const styles = StyleSheet.create({ key: { textAlign: "left", writingDirection: "ltr" } });
