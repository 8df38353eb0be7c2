import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { appStrings } from "@/core/texts/appStrings";
import { CalmLoadingState } from "@/core/waiting/CalmLoadingState";
import { useLearningProgress } from "@/guided/progress/LearningProgressProvider";
import { RetryLine } from "./RetryLine";

/** Shows while the progress could not be saved or read. */
export function ProgressFailure() {
  const saveFailed = useLearningProgress((learning) => learning.saveFailed);
  const retrySave = useLearningProgress((learning) => learning.retrySave);
  return saveFailed ? <RetryLine onPress={retrySave} text={appStrings.learning.progressSaveFailed} /> : null;
}

/** Fills a screen that waits for the catalog or the progress. */
export function ProgressWait() {
  const { colors } = useTheme();
  const hasFailed = useLearningProgress(({ ready, saveFailed }) => saveFailed && !ready);
  return (
    <View style={styles.middle}>
      {hasFailed ? (
        <ProgressFailure />
      ) : (
        <CalmLoadingState
          color={colors.primary}
          message={appStrings.mentalExercises.loading}
          textColor={colors.onSurface}
          variant="fullscreen"
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ middle: { flex: 1, justifyContent: "center" } });
