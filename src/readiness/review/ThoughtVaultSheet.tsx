import { StyleSheet, View } from "react-native";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useThoughtVault, useThoughtVaultActions } from "@/readiness/vault/ThoughtVaultProvider";
import { ReviewSheet } from "./ReviewSheet";
import { ThoughtReview, type ThoughtReviewProps } from "./ThoughtReview";

const texts = appStrings.mentalExercises;

/** The review of the waiting thoughts. Each opening is a new one. */
export function ThoughtVaultSheet({ visible, ...review }: ThoughtReviewProps & { visible: boolean }) {
  const { retryLoad } = useThoughtVaultActions();
  const isReady = useThoughtVault((vault) => vault.suggestionsReady);
  const hasLoadError = useThoughtVault((vault) => vault.hasLoadError);
  if (!visible) return null;
  if (isReady) return <ThoughtReview {...review} />;
  if (!hasLoadError) return null;

  const failure = (
    <View style={styles.failure}>
      <AppText aria-live="polite" style={styles.message} variant="bodyLarge">
        {texts.loadFailed}
      </AppText>
      <AppButton mode="contained" onPress={retryLoad}>
        {texts.retry}
      </AppButton>
      <AppButton onPress={review.onDismiss}>{texts.mindDump.review.close}</AppButton>
    </View>
  );
  return review.embedded ? failure : <ReviewSheet onDismiss={review.onDismiss}>{failure}</ReviewSheet>;
}

const styles = StyleSheet.create({
  failure: { gap: space.xs },
  message: { paddingVertical: space.sm, textAlign: "center" },
});
