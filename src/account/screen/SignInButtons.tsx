/*
 * Offers one button for each sign-in provider and passes the press on to the account. The
 * account's status says only that a sign-in is running, so the provider is remembered here to put
 * the spinner on the right button. All buttons are disabled meanwhile, and also while the account
 * is absent or not ready.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useAccount } from "@/account/AccountProvider";
import { ACCOUNT_PROVIDERS, type SignInProvider } from "@/core/account/accountRecords";
import { AppButton } from "@/core/kit/AppButton";
import { withTick } from "@/core/kit/withTick";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { GoogleMark } from "./GoogleMark";

const ICONS = { apple: "apple", google: () => <GoogleMark /> };

export function SignInButtons() {
  const { colors, dark } = useTheme();
  const account = useAccount();
  // Counts only together with the status "signing-in": a press that the account drops shows no
  // spinner.
  const [pressed, setPressed] = useState<SignInProvider | null>(null);

  async function signIn(provider: SignInProvider) {
    // Set before the wait so the spinner can appear as soon as the status changes. The reset below
    // is reached after a failure too, since `signIn` does not reject.
    setPressed(provider);
    await account?.signIn(provider);
    setPressed(null);
  }

  return (
    <View style={styles.buttons}>
      {ACCOUNT_PROVIDERS.map((provider) => (
        <AppButton
          accessibilityLabel={appStrings.account[provider]}
          contentStyle={styles.content}
          disabled={!account?.ready || account.status !== "idle"}
          icon={ICONS[provider]}
          key={provider}
          labelStyle={styles.label}
          loading={pressed === provider && account?.status === "signing-in"}
          mode="outlined"
          onPress={withTick(() => signIn(provider))}
          style={{ backgroundColor: canvasSurfaceColors[dark ? "dark" : "light"].card }}
          textColor={colors.onSurface}
        >
          {appStrings.account[provider]}
        </AppButton>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { gap: space.sm },
  content: { flexDirection: "row-reverse", minHeight: 50 },
  label: { fontFamily: fontFamilies.medium, fontSize: 16, writingDirection: "rtl" },
});
