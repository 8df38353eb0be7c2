/*
 * Provides shared pieces of the usage pages: a titled card, a line of text and the switch for
 * automatic extra credit. Card and line only draw what they are given, while the switch reads and
 * writes the store itself, so a caller supplies nothing but its texts.
 */
import type { PropsWithChildren } from "react";
import { StyleSheet, type StyleProp, type TextStyle, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { SettingsFootnote, SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { AppText } from "@/core/look/AppText";
import { canvasCardStyle } from "@/core/look/canvasCardStyle";
import { radius, space, typeRoles } from "@/core/look/theme";

export function UsageCard({
  label,
  footer,
  children,
}: PropsWithChildren<{ label?: string; footer?: string }>) {
  const { dark } = useTheme();
  // Each part is left out when empty, so a card can be a lone label or footer without an empty box
  // between.
  return (
    <View style={styles.group}>
      {label ? <SectionLabel style={styles.label}>{label}</SectionLabel> : null}
      {children ? <View style={canvasCardStyle(styles.card, dark)}>{children}</View> : null}
      {footer ? <SettingsFootnote>{footer}</SettingsFootnote> : null}
    </View>
  );
}

export function UsageLine({
  muted,
  style,
  children,
}: {
  muted?: boolean;
  style?: StyleProp<TextStyle>;
  children: string;
}) {
  const { colors } = useTheme();
  // The caller's `style` comes last and so wins over size and colour, as the credit figure needs
  // for its larger amount.
  return (
    <AppText style={[styles.line, { color: muted ? colors.onSurfaceVariant : colors.onSurface }, style]}>
      {children}
    </AppText>
  );
}

export function AutoExtraSwitch({ texts }: { texts: { autoExtraTitle: string; autoExtraHint: string } }) {
  const autoExtra = useSmartWyla((wyla) => wyla.autoExtra);
  const setAutoExtra = useSmartWyla((wyla) => wyla.setAutoExtra);
  return (
    <SettingsGroup footer={texts.autoExtraHint}>
      <SettingsRow
        title={texts.autoExtraTitle}
        accessory="switch"
        checked={autoExtra}
        onPress={() => setAutoExtra(!autoExtra)}
      />
    </SettingsGroup>
  );
}

const styles = StyleSheet.create({
  group: { marginTop: space.section },
  label: { marginBottom: space.xs },
  card: { borderRadius: radius.card, gap: space.sm, padding: space.lg },
  line: { ...typeRoles.body, fontSize: 15, lineHeight: 24 },
});
