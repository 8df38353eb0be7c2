/*
 * Shows the thoughts of one review with a title, a paged list, the result of the last action and a
 * close button. useThoughtReview owns the thoughts and the one action that may run at a time,
 * while useRowPages decides how many rows are drawn. The same list and footer go either into a
 * plain view or into a bottom sheet with a companion and its own scrolling.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { ReviewCompanion } from "./ReviewCompanion";
import { ReviewRow } from "./ReviewRow";
import { ReviewSheet } from "./ReviewSheet";
import { useRowPages } from "./useRowPages";
import { useThoughtReview } from "./useThoughtReview";

const texts = appStrings.mentalExercises.mindDump.review;
/**
 * With 30 thoughts the list draws 12, then 24, then all 30: the count goes up to 36, but `slice`
 * stops at the end and the button for more disappears.
 */
const PAGE_SIZE = 12;

export interface ThoughtReviewProps {
  onDismiss(): void;
  /** Without a sheet, for an owner that frames and scrolls it. */
  embedded?: boolean;
  /**
   * Left out, it is the opposite of `embedded`: a sheet has the button, an embedded review lacks
   * it unless the owner asks.
   */
  showClose?: boolean;
  /**
   * Hears true while a thought is planned or removed, and false afterwards or on unmount. Closing
   * is not reported.
   */
  onBusyChange?(busy: boolean): void;
}

export function ThoughtReview({
  onDismiss,
  embedded,
  showClose = !embedded,
  onBusyChange,
}: ThoughtReviewProps) {
  const { colors } = useTheme();
  const { thoughts, busy, outcome, plan, remove, close } = useThoughtReview(onBusyChange);
  const { rowCount, showMore, followScroll } = useRowPages(PAGE_SIZE);
  const muted = { color: colors.onSurfaceVariant };

  const list = (
    <>
      <AppText accessibilityRole="header" variant="titleLarge">
        {texts.title}
      </AppText>
      <AppText style={[styles.subtitle, muted]} variant="bodyMedium">
        {texts.subtitle}
      </AppText>
      <View role="list">
        {thoughts.slice(0, rowCount).map((thought, index) => (
          <ReviewRow
            disabled={busy !== null}
            isFirst={index === 0}
            isInHand={busy === thought.key}
            key={thought.key}
            onPlan={() => plan(thought)}
            onRemove={() => remove(thought)}
            text={thought.text}
          />
        ))}
      </View>
      {thoughts.length > rowCount ? <AppButton onPress={showMore}>{texts.more}</AppButton> : null}
      {thoughts.length === 0 ? (
        <AppText style={[styles.empty, muted]} variant="bodyLarge">
          {texts.empty}
        </AppText>
      ) : null}
    </>
  );
  // `outcome` is also the key of its message in `texts`, so a new outcome needs a text of the same
  // name. The footer stays outside the ScrollView, which keeps message and button in view on a
  // long list.
  const footer = (
    <View style={styles.footer}>
      {outcome ? (
        <AppText
          role="alert"
          style={[styles.outcome, { color: outcome === "failed" ? colors.error : colors.primary }]}
          variant="bodyMedium"
        >
          {texts[outcome]}
        </AppText>
      ) : null}
      {showClose ? (
        <AppButton
          contentStyle={styles.close}
          disabled={busy !== null}
          mode="contained"
          onPress={() => close(onDismiss)}
        >
          {texts.close}
        </AppButton>
      ) : null}
    </View>
  );

  if (embedded) {
    return (
      <View style={styles.embedded}>
        {list}
        {footer}
      </View>
    );
  }
  // `close` gets the callback that ends the dismissal and calls it once the listed thoughts are
  // saved as seen. If saving fails, the sheet stays open and shows the failure.
  return (
    <ReviewSheet onDismiss={onDismiss} onDismissRequest={close}>
      <ReviewCompanion active={thoughts.length > 0} />
      <ScrollView onScroll={(event) => followScroll(event, thoughts.length)} scrollEventThrottle={100}>
        {list}
      </ScrollView>
      {footer}
    </ReviewSheet>
  );
}

const styles = StyleSheet.create({
  embedded: { alignSelf: "stretch" },
  subtitle: { marginBottom: space.xs, marginTop: space.xxs },
  empty: { paddingVertical: space.lg, textAlign: "center" },
  footer: { gap: space.xs, paddingTop: space.xs },
  outcome: { textAlign: "center" },
  close: { minHeight: touchTarget },
});
