/*
 * Puts children on a glass surface under an optional title and subtitle. The title is marked as a
 * header for screen readers. The wrapper around both is left out when neither has text, so that no
 * empty view takes part in the card's layout.
 */
import type { PropsWithChildren } from "react";
import { View } from "react-native";
import { AppText } from "@/core/look/AppText";
import { GlassSurface } from "@/core/look/GlassSurface";
import { MutedText } from "./MutedText";
import { statisticsStyles } from "./statisticsStyles";

export function StatisticsCard({
  title,
  subtitle,
  children,
}: PropsWithChildren<{ title?: string; subtitle?: string }>) {
  return (
    <GlassSurface style={statisticsStyles.card} variant="content">
      {title || subtitle ? (
        <View>
          {title ? (
            <AppText accessibilityRole="header" style={statisticsStyles.title} variant="titleMedium">
              {title}
            </AppText>
          ) : null}
          {subtitle ? <MutedText>{subtitle}</MutedText> : null}
        </View>
      ) : null}
      {children}
    </GlassSurface>
  );
}
