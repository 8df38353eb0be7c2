import { AbsentPart, AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";

// Accounts and backups are not built yet: this module gives the shell what it asks of them.

export const AccountProvider = AbsentProvider;

export function AccountScreen() {
  return <AbsentScreen title={appStrings.common.accountTitle} />;
}

/** At the top of the settings. */
export const AccountCard = AbsentPart;

/** At the top of the settings' page on privacy. */
export const DataBackupSection = AbsentPart;
