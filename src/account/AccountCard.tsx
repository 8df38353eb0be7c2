import { StyleSheet } from "react-native";
import { ActivityIndicator, useTheme } from "react-native-paper";
import { canSignIn } from "@/core/account/canSignIn";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { AppText } from "@/core/look/AppText";
import { typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useAccount } from "./AccountProvider";
import { openAccountPage } from "./openAccountPage";
import { useBackupAge } from "./useBackupAge";

const texts = appStrings.account;

/** The way to the account, at the top of the settings; absent where nobody can sign in. */
export function AccountCard() {
  const { colors } = useTheme();
  const account = useAccount();
  const age = useBackupAge(account?.metadata?.profile.backup);
  if (!account || (!account.metadata && !canSignIn())) return null;
  const profile = account.metadata?.profile;
  const name = profile?.name || profile?.email || "";
  const [initial] = name.trim();
  const { needsRestore, checking } = account.backupSafety;
  const lastAt = account.metadata?.lastBackupAt;
  // Offline, what the service told last still holds. The age is then of another device's backup.
  const hasStopped = needsRestore || (!checking && profile?.backup && profile.backup.updatedAt !== lastAt);
  const icon = profile ? "account-circle-outline" : "cloud-upload-outline";
  return (
    <SettingsGroup>
      <SettingsRow
        description={
          !profile ? texts.rowDescription : hasStopped ? texts.restoreFirstShort : texts.lastBackup(age)
        }
        icon={
          initial ? (
            <AppText style={[styles.initial, { color: colors.primary }]}>{initial.toUpperCase()}</AppText>
          ) : (
            icon
          )
        }
        onPress={withTick(openAccountPage)}
        title={profile ? name || texts.title : texts.benefit}
        // Not `loading`, which would lock the row for as long as a slow service takes.
        trailing={account.ready ? undefined : <ActivityIndicator color={colors.primary} size={20} />}
      />
    </SettingsGroup>
  );
}

const styles = StyleSheet.create({
  initial: { ...typeRoles.heading, fontSize: 17, lineHeight: 22, textAlign: "center" },
});
