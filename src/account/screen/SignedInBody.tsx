/*
 * Lays out the signed-in page as one scrolling column: who is signed in, then the backup controls,
 * then the account's actions, which all work on the same `account`.
 */
import { ScrollView, StyleSheet } from "react-native";
import type { Account } from "@/account/store/account";
import type { AccountMetadata } from "@/core/account/accountMetadata";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { AccountActions } from "./AccountActions";
import { AccountBackup } from "./AccountBackup";
import { accountColumn } from "./accountColumn";

export function SignedInBody({ account, metadata }: { account: Account; metadata: AccountMetadata }) {
  // Either name or email may be null. With both, the name is the title and the email the
  // description; with only an email, that becomes the title and the description is left out rather
  // than repeating it.
  const { name, email, provider } = metadata.profile;
  return (
    <ScrollView contentContainerStyle={[accountColumn, styles.content]} showsVerticalScrollIndicator={false}>
      <SettingsGroup>
        <SettingsRow
          description={(name && email) || undefined}
          icon="account-circle-outline"
          title={name || email || appStrings.account.title}
          value={provider === "apple" ? "Apple" : "Google"}
        />
      </SettingsGroup>
      <AccountBackup account={account} metadata={metadata} />
      <AccountActions account={account} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({ content: { paddingBottom: space.xxxl } });
