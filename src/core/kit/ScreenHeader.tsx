import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { screenTitleVariant } from "./screenTitleVariant";

export const HEADER_HEIGHT = 56;

/** Where the header of a page stands in its column, the same on every page. */
export const pageHeader = { paddingHorizontal: space.xs, paddingTop: space.xs };

interface Props {
  title: string;
  onBack?: () => void;
  backLabel?: string;
  backIcon?: string;
  /** For a dialog, which closes at the left. */
  onClose?: () => void;
  closeLabel?: string;
  size?: "standard" | "inline";
  subtitle?: string;
  /** In place of the theme's, over a scene of its own. */
  colors?: { text: string; secondary: string };
  trailing?: ReactNode;
  style?: StyleProp<ViewStyle>;
  /** Two lines at most, smaller when it is long. */
  longTitle?: boolean;
  oneLine?: boolean;
}

/** From right to left: back, the title with its subtitle, the screen's own controls. */
export function ScreenHeader({
  title,
  onBack,
  backLabel,
  backIcon = "arrow-right",
  onClose,
  closeLabel,
  size = "standard",
  subtitle,
  colors,
  trailing,
  style,
  longTitle = false,
  oneLine = false,
}: Props) {
  const theme = useTheme();
  const text = colors?.text ?? theme.colors.onSurface;
  const secondary = colors?.secondary ?? theme.colors.onSurfaceVariant;
  const isStandard = size === "standard";
  return (
    <View style={[styles.header, oneLine && styles.oneLine, subtitle ? styles.withSubtitle : null, style]}>
      {onClose && !onBack ? null : (
        <IconButton
          icon={backIcon}
          iconColor={backIcon === "close" ? secondary : text}
          accessibilityLabel={backLabel}
          onPress={onBack}
          style={styles.button}
        />
      )}
      <View
        style={[
          styles.text,
          onClose && !onBack && styles.first,
          subtitle ? { paddingTop: isStandard ? 4 : 8 } : null,
        ]}
      >
        <AppText
          accessibilityRole="header"
          accessibilityLabel={longTitle || oneLine ? title : undefined}
          variant={longTitle ? screenTitleVariant(title, size) : isStandard ? "headlineSmall" : "titleMedium"}
          numberOfLines={oneLine ? 1 : longTitle ? 2 : undefined}
          ellipsizeMode="tail"
          textBreakStrategy={longTitle && !oneLine ? "balanced" : undefined}
          style={{ color: text, fontFamily: isStandard ? fontFamilies.extraBold : fontFamilies.bold }}
        >
          {title}
        </AppText>
        {subtitle ? (
          <AppText
            variant="bodySmall"
            textBreakStrategy="balanced"
            style={[styles.subtitle, { color: secondary }]}
          >
            {subtitle}
          </AppText>
        ) : null}
      </View>
      {trailing}
      {onClose ? (
        <IconButton
          icon="close"
          iconColor={secondary}
          accessibilityLabel={closeLabel}
          onPress={onClose}
          style={styles.button}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: "row-reverse", alignItems: "center", gap: 4, minHeight: HEADER_HEIGHT },
  oneLine: { height: HEADER_HEIGHT },
  withSubtitle: { alignItems: "flex-start" },
  button: { margin: 0 },
  text: { flex: 1 },
  first: { paddingRight: 12 },
  subtitle: { lineHeight: 20, marginTop: 2 },
});
