/*
 * Explains the account to somebody who is not signed in, or says that none is offered here.
 * `isOffered` switches the icon, the heading and the text together, and decides whether the
 * sign-in buttons are there at all. The buttons stand outside the scrolling part, so they stay in
 * view when the text is long.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { accountColumn } from "./accountColumn";
import { SignInButtons } from "./SignInButtons";

const texts = appStrings.account;

/** Only its address leads here where there is no account to offer; the page then names the other way. */
export function SignedOutBody({ isOffered }: { isOffered: boolean }) {
  const { colors } = useTheme();
  const quiet = { color: colors.onSurfaceVariant };
  // The emblem's background appends `1F` to the primary colour as its alpha, 31 of 255 or about 12
  // percent. That works only while the theme gives the colour as six hex digits.
  return (
    <>
      <ScrollView contentContainerStyle={[accountColumn, styles.intro]} showsVerticalScrollIndicator={false}>
        <View aria-hidden style={[styles.emblem, { backgroundColor: `${colors.primary}1F` }]}>
          <Icon
            color={colors.primary}
            size={44}
            source={isOffered ? "cloud-upload-outline" : "cloud-off-outline"}
          />
        </View>
        <AppText role="heading" style={[typeRoles.heading, styles.centred]} variant="headlineSmall">
          {isOffered ? texts.benefit : texts.notOffered}
        </AppText>
        <AppText style={[styles.centred, styles.words, quiet]} variant="bodyLarge">
          {isOffered ? texts.intro : texts.notOfferedIntro}
        </AppText>
      </ScrollView>
      {isOffered ? (
        <View style={[accountColumn, styles.footer]}>
          <SignInButtons />
          <AppText style={[styles.centred, quiet]} variant="bodySmall">
            {texts.privacy}
          </AppText>
        </View>
      ) : null}
    </>
  );
}

/**
 * `flexGrow` lets the intro fill a tall screen, so its content is centred there and still scrolls
 * on a short one. The footer's `maxWidth` of 480 replaces the column's 720 because its style comes
 * later in the array.
 */
const styles = StyleSheet.create({
  intro: {
    alignItems: "center",
    flexGrow: 1,
    gap: space.sm,
    justifyContent: "center",
    paddingVertical: space.xl,
  },
  emblem: {
    alignItems: "center",
    borderRadius: 30,
    height: 92,
    justifyContent: "center",
    marginBottom: space.sm,
    width: 92,
  },
  centred: { textAlign: "center" },
  words: { lineHeight: 24, maxWidth: 300 },
  footer: { gap: space.md, maxWidth: 480, paddingBottom: space.xl, paddingTop: space.sm },
});
