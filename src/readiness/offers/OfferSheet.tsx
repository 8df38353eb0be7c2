/*
 * Wraps a bottom sheet around a title, a subtitle and a body that the caller draws through a
 * function. That function receives two ways out: `open`, which tells the owner to close and then
 * goes to a route, and `dismiss`, which comes from the dialog itself. Whether the sheet is visible
 * stays with the owner, as no state is kept here.
 */
import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { useWindowSize } from "@/platform/view/window";
import { openExercise } from "@/readiness/hub/openExercise";

export interface OfferSheetProps {
  visible: boolean;
  onDismiss(): void;
}

interface Props extends OfferSheetProps {
  title: string;
  subtitle: string;
  /**
   * The type admits only strings that begin with `/readiness/`, a query included:
   * `/readiness/recall?from=focus` compiles, `/settings` does not.
   */
  children(ways: { open(route: `/readiness/${string}`): void; dismiss(): void }): ReactNode;
}

/**
 * One function for all renders, so the dialog is handed the same reference each time. The content
 * has a scroll view of its own to take the drags.
 */
const never = () => false;

/** A sheet on home that leads to exercises. It closes before one opens. */
export function OfferSheet({ visible, onDismiss, title, subtitle, children }: Props) {
  const { colors } = useTheme();
  // A window 800 high leaves the content 600; what is taller scrolls inside the sheet.
  const maxHeight = useWindowSize().height * 0.75;

  function open(route: `/readiness/${string}`) {
    lightImpactFeedback();
    // Both calls run within the same tap: nothing here waits for the sheet to be gone before the
    // route is requested.
    onDismiss();
    openExercise(route);
  }

  return (
    <SwipeDismissableDialog
      canStartContentDrag={never}
      enterFromBottom
      onDismiss={onDismiss}
      opaque
      presentation="bottom-sheet"
      style={styles.sheet}
      visible={visible}
    >
      {({ dismiss }) => (
        <ScrollView contentContainerStyle={styles.content} style={{ maxHeight }}>
          <View style={styles.heading}>
            <AppText accessibilityRole="header" style={styles.title} variant="titleLarge">
              {title}
            </AppText>
            <AppText style={{ color: colors.onSurfaceVariant }} variant="bodyMedium">
              {subtitle}
            </AppText>
          </View>
          {children({ open, dismiss })}
        </ScrollView>
      )}
    </SwipeDismissableDialog>
  );
}

const styles = StyleSheet.create({
  sheet: { maxWidth: 560, width: "100%" },
  content: { gap: space.xxs, paddingBottom: space.sm, paddingHorizontal: space.gutter },
  heading: { gap: space.xxs, paddingBottom: space.xs },
  title: { fontFamily: fontFamilies.bold },
});
