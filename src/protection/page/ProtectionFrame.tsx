/*
 * Gives the protection pages their common frame: background, safe area, a header with a back
 * button, the content and an optional footer. Header and footer use the same column, which is
 * exported so that a page can align its own content with them.
 */
import type { Href } from "expo-router";
import type { PropsWithChildren, ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppBackground } from "@/core/background/AppBackground";
import { navigateBack } from "@/core/kit/pageNavigation";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { pageHeader, ScreenHeader } from "@/core/kit/ScreenHeader";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

/**
 * Fills a narrow screen and stays centred at 600 on a wide one. The const assertion keeps values
 * such as "center" as literals, which the style types require.
 */
export const protectionColumn = {
  alignSelf: "center",
  maxWidth: 600,
  paddingHorizontal: space.gutter,
  width: "100%",
} as const;

interface Props {
  title: string;
  subtitle?: string;
  /** Where back leads when the page was opened by its address. */
  backFallback: Href;
  /**
   * Stays below the content and does not scroll with a list inside it.
   */
  footer?: ReactNode;
}

export function ProtectionFrame({
  title,
  subtitle,
  backFallback,
  footer,
  children,
}: PropsWithChildren<Props>) {
  const { colors } = useTheme();
  // The footer's line runs across the full width, while what it holds keeps to the column; hence
  // the two nested views.
  return (
    <AppBackground backdrop="canvas">
      <SafeAreaFrame style={styles.fill}>
        <ScreenHeader
          backLabel={appStrings.focusProtection.accessibility.back}
          onBack={() => navigateBack(backFallback)}
          style={[protectionColumn, pageHeader]}
          subtitle={subtitle}
          title={title}
        />
        {children}
        {footer ? (
          <View style={[styles.footer, { borderTopColor: colors.outlineVariant }]}>
            <View style={protectionColumn}>{footer}</View>
          </View>
        ) : null}
      </SafeAreaFrame>
    </AppBackground>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  footer: { borderTopWidth: StyleSheet.hairlineWidth, paddingVertical: space.sm },
});
