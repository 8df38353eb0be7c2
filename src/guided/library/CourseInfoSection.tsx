/*
 * Draws a section whose header folds its content in and out. The user's choice decides if there is
 * one, otherwise the parent's proposal, so the parent can still open or close it until the first
 * press. Closed content is not rendered at all, so any state inside it is lost on folding.
 */
import { type PropsWithChildren, type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { GlassSurface } from "@/core/look/GlassSurface";
import { space } from "@/core/look/theme";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";

interface Props {
  title: string;
  subtitle?: string;
  /** Beside the chevron; `accessibilityLabel` then says it too. */
  standing?: ReactNode;
  /**
   * Replaces the header's inner texts for a screen reader, so it has to repeat title and subtitle.
   * Without it, only the title is said.
   */
  accessibilityLabel?: string;
  /** Holds until the user toggles the section. */
  isOpenByItself: boolean;
}

export function CourseInfoSection(props: PropsWithChildren<Props>) {
  const { title, subtitle, standing, accessibilityLabel = title, isOpenByItself, children } = props;
  const { colors } = useTheme();
  // Null means not toggled yet. `false` is a choice too, so the line below needs `??`: with `||`,
  // a section that is open by itself could not be closed.
  const [choice, setChoice] = useState<boolean | null>(null);
  const isOpen = choice ?? isOpenByItself;
  return (
    <GlassSurface style={layout.card}>
      <TouchableRipple
        aria-expanded={isOpen}
        aria-label={accessibilityLabel}
        onPress={() => setChoice(!isOpen)}
        role="button"
      >
        <View style={[layout.row, styles.header]}>
          <View style={layout.fill}>
            <GuidedText variant="titleMedium">{title}</GuidedText>
            {subtitle ? (
              <GuidedText tone="muted" variant="bodySmall">
                {subtitle}
              </GuidedText>
            ) : null}
          </View>
          {standing}
          <Icon color={colors.onSurfaceVariant} size={24} source={isOpen ? "chevron-up" : "chevron-down"} />
        </View>
      </TouchableRipple>
      {isOpen ? <View style={styles.content}>{children}</View> : null}
    </GlassSurface>
  );
}

const styles = StyleSheet.create({
  header: { minHeight: 56, paddingHorizontal: space.lg, paddingVertical: space.sm },
  content: { padding: space.xs, paddingTop: 0 },
});
