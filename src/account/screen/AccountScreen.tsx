/*
 * Shows the account page with one of two bodies: the signed-in one while there is metadata,
 * otherwise the signed-out one. State and operations both come from `useAccount`, and the
 * account's error or notice appears in a snackbar whose dismissal goes back to it. The way back is
 * taken from the page's own address, so it is tested first.
 */
import { type Href, useLocalSearchParams } from "expo-router";
import { useEffect } from "react";
import { StyleSheet } from "react-native";
import { useAccount } from "@/account/AccountProvider";
import { canSignIn } from "@/core/account/canSignIn";
import { AppBackground } from "@/core/background/AppBackground";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { navigateBack } from "@/core/kit/pageNavigation";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { pageHeader, ScreenHeader } from "@/core/kit/ScreenHeader";
import { appStrings } from "@/core/texts/appStrings";
import { accountColumn } from "./accountColumn";
import { SignedInBody } from "./SignedInBody";
import { SignedOutBody } from "./SignedOutBody";

/** Anyone can send a link to this page, which must not lead out of the app. */
const LOCAL_ADDRESS = /^\/(?![/\\])/;

export function AccountScreen() {
  const account = useAccount();
  // A missing `from` becomes "", which fails the pattern, so the way back is "/settings". "/menu"
  // would pass, while "//host" would not.
  const { from = "" } = useLocalSearchParams<{ from?: string }>();
  const retryImages = account?.retryImages;
  // Runs when the page opens and again if the function is replaced. It stands before the early
  // return because hooks have to run in the same order on each render.
  useEffect(() => void retryImages?.(), [retryImages]);
  if (!account) return null;
  const { metadata, error, notice, dismissMessages } = account;
  // Somebody already signed in keeps the page even where signing in cannot be offered. Where
  // neither holds, errors are not shown either.
  const isOffered = metadata !== null || canSignIn();
  return (
    <AppBackground backdrop="canvas">
      <SafeAreaFrame style={styles.fill}>
        <ScreenHeader
          backLabel={appStrings.preferences.settingsNavigation.back}
          onBack={() => navigateBack(LOCAL_ADDRESS.test(from) ? (from as Href) : "/settings")}
          style={[accountColumn, pageHeader]}
          title={appStrings.account.title}
        />
        {/* Another account begins with no dialog open. */}
        {metadata ? (
          <SignedInBody account={account} key={metadata.profile.id} metadata={metadata} />
        ) : (
          <SignedOutBody isOffered={isOffered} />
        )}
        <AppSnackbar onDismiss={dismissMessages} tone="error" visible={isOffered && error !== null}>
          {error ?? ""}
        </AppSnackbar>
        <AppSnackbar onDismiss={dismissMessages} tone="success" visible={notice !== null && error === null}>
          {notice ?? ""}
        </AppSnackbar>
      </SafeAreaFrame>
    </AppBackground>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
});
