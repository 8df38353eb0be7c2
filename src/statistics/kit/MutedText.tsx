/*
 * Provides two text styles for the statistics pages: a quiet small one, and an error that screen
 * readers announce.
 */
import type { ComponentProps } from "react";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { statisticsStyles } from "./statisticsStyles";

type Props = ComponentProps<typeof AppText>;

export function MutedText({ style, ...rest }: Props) {
  // The default variant stands before the caller's props so that they can replace it, and the
  // caller's style comes last.
  return <AppText variant="bodySmall" {...rest} style={[statisticsStyles.muted, roomy(rest), style]} />;
}

export function AlertText({ style, ...rest }: Props) {
  const { colors } = useTheme();
  return (
    <AppText
      aria-live="polite"
      role="alert"
      variant="bodyMedium"
      {...rest}
      style={[{ color: colors.error }, style]}
    />
  );
}

/** Arabic needs more room between small lines than the type scale gives. */
function roomy({ variant }: Pick<Props, "variant">) {
  // A caller that picks a variant keeps that variant's own line height.
  return variant ? null : { lineHeight: 19 };
}
