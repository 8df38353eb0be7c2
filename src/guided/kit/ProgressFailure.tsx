import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { UnreadableNotice } from "@/core/kit/UnreadableNotice";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { CalmLoadingState } from "@/core/waiting/CalmLoadingState";
import { useLearningProgress } from "@/guided/progress/LearningProgressProvider";
import { LEARNING_PROGRESS_KEY } from "@/guided/progress/learningStore";
import { layout } from "./layout";
import { RetryLine } from "./RetryLine";

/** Shows while the progress could not be saved or read. */
export function ProgressFailure() {
  const { ready, saveFailed, retrySave } = useLearningProgress();
  if (!saveFailed) return null;
  if (ready) return <RetryLine onPress={retrySave} text={appStrings.learning.progressSaveFailed} />;
  return (
    <UnreadableNotice
      onRetry={retrySave}
      records={[LEARNING_PROGRESS_KEY]}
      words={appStrings.unreadable.learning}
    />
  );
}

/** Fills a screen that waits for the catalog or the progress. */
export function ProgressWait() {
  const { colors } = useTheme();
  const hasFailed = useLearningProgress(({ ready, saveFailed }) => saveFailed && !ready);
  return (
    <View style={styles.middle}>
      {hasFailed ? (
        <View style={[layout.column, styles.failure]}>
          <ProgressFailure />
        </View>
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

const styles = StyleSheet.create({
  middle: { flex: 1, justifyContent: "center" },
  failure: { maxWidth: 560, paddingHorizontal: space.gutter },
});
