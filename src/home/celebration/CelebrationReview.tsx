/*
 * Shows one of four things about a finished cycle's intention: the title field when the intention
 * is blank, the notice for an outcome already given, the question with its choices, or nothing.
 * The outcome comes down as a prop and a pressed choice goes up through `onOutcome`. No answer is
 * kept here, so the question gives way to the notice only once the owner passes `outcome` back.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { GlassDialogChoiceList } from "@/core/dialogs/GlassDialogChoiceList";
import { AppButton } from "@/core/kit/AppButton";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { useHasLargeText } from "@/core/look/useHasLargeText";
import { appStrings } from "@/core/texts/appStrings";
import { growthStrings } from "@/core/texts/growthStrings";
import { GROWTH_OUTCOMES, type GrowthOutcome } from "@/timer/session/growthOutcome";
import { CycleTitle } from "./CycleTitle";

const closure = appStrings.intentions.closure;

/**
 * Keyed by the whole union, so that a new outcome fails to compile until it has a label here and a
 * notice below.
 */
const answers: Record<GrowthOutcome, string> = {
  completed: closure.completed,
  progressed: growthStrings.progressed,
  unable: growthStrings.unable,
};

const notices: Record<GrowthOutcome, string> = {
  completed: growthStrings.completedNotice,
  progressed: growthStrings.progressNotice,
  unable: growthStrings.unableNotice,
};

interface Props {
  intention: string;
  retrospectiveTitle?: string;
  canReview?: boolean;
  outcome?: GrowthOutcome;
  /**
   * Narrows the question to this one choice, but does not by itself show the notice; that takes
   * `outcome`.
   */
  pendingOutcome?: GrowthOutcome;
  continuationSaved?: boolean;
  saving: boolean;
  isCompact: boolean;
  onOutcome: (outcome: GrowthOutcome) => void;
  onKeepIntention?: () => void;
  onWriteTitle: (title: string) => void;
  onSaveTitle: (title: string) => void;
}

/** How the intention went: the question, or the answer that was given. Without one, the cycle can get a title. */
export function CelebrationReview(props: Props) {
  const { intention, canReview = false, outcome } = props;
  // Trimmed, so that an intention of spaces counts as none. The check comes first, so a blank
  // intention leads to the title even when `outcome` is set.
  if (intention.trim() === "") {
    const { retrospectiveTitle, saving, onWriteTitle, onSaveTitle } = props;
    return (
      <CycleTitle onSave={onSaveTitle} onWrite={onWriteTitle} saving={saving} title={retrospectiveTitle} />
    );
  }
  // A given outcome is shown whatever `canReview` says; the flag only decides whether an
  // unanswered intention is asked about.
  if (outcome) return <Answer {...props} outcome={outcome} />;
  return canReview ? <Question {...props} /> : null;
}

/**
 * Offers to keep the intention only when it was not completed and the owner passes
 * `onKeepIntention`. Without that handler the line about a saved continuation stays away too, even
 * with `continuationSaved` set.
 */
function Answer({
  intention,
  outcome,
  continuationSaved,
  saving,
  onKeepIntention,
}: Props & { outcome: GrowthOutcome }) {
  const { colors } = useTheme();
  return (
    <View style={styles.part}>
      <Title>{intention}</Title>
      <AppText aria-live="polite" variant="bodyMedium" style={[styles.line, { color: colors.primary }]}>
        {notices[outcome]}
      </AppText>
      {outcome === "completed" || !onKeepIntention ? null : continuationSaved ? (
        <AppText variant="bodySmall" style={[styles.line, { color: colors.onSurfaceVariant }]}>
          {growthStrings.continuationSaved}
        </AppText>
      ) : (
        <AppButton disabled={saving} onPress={onKeepIntention}>
          {growthStrings.keepIntention}
        </AppButton>
      )}
    </View>
  );
}

function Question({ intention, pendingOutcome, saving, isCompact, onOutcome }: Props) {
  const { colors } = useTheme();
  const hasLargeText = useHasLargeText();
  // With "progressed" pending and `saving` false, "completed" and "unable" are disabled and
  // "progressed" can be pressed. With `saving` true no choice can.
  const choices = GROWTH_OUTCOMES.map((outcome) => ({
    label: answers[outcome],
    // An answer that is under way can only be given again.
    disabled: saving || (pendingOutcome !== undefined && pendingOutcome !== outcome),
    onPress: () => {
      // Comes before the handler, so the feedback waits for no save. Giving a pending "completed"
      // again sets it off again.
      if (outcome === "completed") successFeedback();
      onOutcome(outcome);
    },
  }));
  return (
    <View style={styles.part}>
      <AppText accessibilityRole="header" variant="titleMedium" style={styles.line}>
        {closure.question}
      </AppText>
      <Title>{intention}</Title>
      <GlassDialogChoiceList choices={choices} sideBySide={isCompact && !hasLargeText} />
      <AppText variant="bodySmall" style={[styles.line, { color: colors.onSurfaceVariant }]}>
        {appStrings.mentalExercises.mindDump.review.optionalReview}
      </AppText>
    </View>
  );
}

function Title({ children }: { children: string }) {
  return (
    <AppText variant="bodyLarge" style={[styles.line, styles.title]}>
      {children}
    </AppText>
  );
}

const styles = StyleSheet.create({
  part: { gap: 8 },
  line: { textAlign: "center" },
  title: { fontFamily: fontFamilies.medium },
});
