/*
 * Chooses what an opened vault shows: the review once suggestions are ready, a notice with a close
 * button if loading failed, and nothing while it still waits. Readiness is checked before the
 * error, so a usable list wins over a load error.
 */
import { StyleSheet, View } from "react-native";
import { AppButton } from "@/core/kit/AppButton";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useThoughtVault } from "@/readiness/vault/ThoughtVaultProvider";
import { VaultNotice } from "@/readiness/vault/VaultNotice";
import { ReviewSheet } from "./ReviewSheet";
import { ThoughtReview, type ThoughtReviewProps } from "./ThoughtReview";

/** The review of the waiting thoughts. Each opening is a new one. */
export function ThoughtVaultSheet({ visible, ...review }: ThoughtReviewProps & { visible: boolean }) {
  const isReady = useThoughtVault((vault) => vault.suggestionsReady);
  const hasLoadError = useThoughtVault((vault) => vault.hasLoadError);
  // Returning null unmounts ThoughtReview, and with it the snapshot and outcome, so the next
  // opening lists the thoughts afresh.
  if (!visible) return null;
  if (isReady) return <ThoughtReview {...review} />;
  if (!hasLoadError) return null;

  const failure = (
    <View style={styles.failure}>
      <VaultNotice />
      <AppButton onPress={review.onDismiss}>{appStrings.mentalExercises.mindDump.review.close}</AppButton>
    </View>
  );
  // No `onDismissRequest` here: nothing was listed, so closing marks no thought as seen.
  return review.embedded ? failure : <ReviewSheet onDismiss={review.onDismiss}>{failure}</ReviewSheet>;
}

const styles = StyleSheet.create({ failure: { gap: space.xs } });
