/*
 * Turns two flags of the thought vault into one of three results: the notice after a load error, a
 * loading line until the vault is ready, and nothing after that.
 */
import { StyleSheet } from "react-native";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { ExerciseGlassSurface } from "@/readiness/look/exerciseSurfaces";
import { useThoughtVault } from "@/readiness/vault/ThoughtVaultProvider";
import { VaultNotice } from "@/readiness/vault/VaultNotice";

/** Why nothing can be written yet, or why some thoughts are missing. */
export function VaultStatus() {
  const isReady = useThoughtVault((vault) => vault.isReady);
  const hasLoadError = useThoughtVault((vault) => vault.hasLoadError);
  // Tested before `isReady`, so a vault that is ready but has a load error still shows the notice.
  if (hasLoadError) return <VaultNotice />;
  if (isReady) return null;
  return (
    <ExerciseGlassSurface style={styles.card}>
      <AppText aria-live="polite" style={styles.line} variant="bodyMedium">
        {appStrings.mentalExercises.loading}
      </AppText>
    </ExerciseGlassSurface>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: "center", padding: space.xs },
  line: { padding: space.xs, textAlign: "center" },
});
