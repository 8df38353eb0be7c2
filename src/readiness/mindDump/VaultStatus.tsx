import { StyleSheet } from "react-native";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { ExerciseGlassSurface } from "@/readiness/look/exerciseSurfaces";
import { useThoughtVault, useThoughtVaultActions } from "@/readiness/vault/ThoughtVaultProvider";

const texts = appStrings.mentalExercises;

/** Why nothing can be written yet. */
export function VaultStatus() {
  const { retryLoad } = useThoughtVaultActions();
  const status = useThoughtVault(({ isReady, hasLoadError }) =>
    isReady ? null : hasLoadError ? "loadFailed" : "loading",
  );
  if (!status) return null;
  return (
    <ExerciseGlassSurface style={styles.card}>
      <AppText aria-live="polite" style={styles.line} variant="bodyMedium">
        {texts[status]}
      </AppText>
      {status === "loadFailed" ? <AppButton onPress={retryLoad}>{texts.retry}</AppButton> : null}
    </ExerciseGlassSurface>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: "center", padding: space.xs },
  line: { padding: space.xs, textAlign: "center" },
});
