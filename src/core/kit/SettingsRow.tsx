import { Children, type ComponentProps, Fragment, isValidElement, type ReactNode } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { ActivityIndicator, Icon, TouchableRipple, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { radius, space, typeRoles } from "@/core/look/theme";
import { useHasLargeText } from "@/core/look/useHasLargeText";
import { SectionLabel } from "./SectionLabel";
import { ICON_WELL_SIZE, SettingsIconWell } from "./SettingsIconWell";
import { SettingsSwitch } from "./SettingsSwitch";

type Tone = "neutral" | "error";

interface SettingsRowProps {
  title: string;
  description?: string;
  descriptionTone?: "neutral" | "primary" | "error";
  value?: string;
  /** An icon's name, or an element that is drawn as it is. */
  icon?: ReactNode;
  iconRound?: boolean;
  badge?: ReactNode;
  accessory?: "chevron" | "external" | "switch" | "none";
  /** In place of the accessory. */
  trailing?: ReactNode;
  checked?: boolean;
  disabled?: boolean;
  loading?: boolean;
  /** For a row that opens and closes something. */
  expanded?: boolean;
  tone?: Tone;
  /** Also for a switch: its owner turns the setting round. */
  onPress?: () => void;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  accessibilityRole?: ComponentProps<typeof View>["accessibilityRole"];
}

/** One setting, from right to left: its icon, its name and description, its value, and what a press does. */
export function SettingsRow({
  title,
  description,
  descriptionTone = "neutral",
  value,
  icon,
  iconRound,
  badge,
  accessory: ownAccessory,
  trailing,
  checked = false,
  disabled = false,
  loading = false,
  expanded,
  tone = "neutral",
  onPress,
  accessibilityLabel,
  accessibilityHint,
  accessibilityRole,
}: SettingsRowProps) {
  const { colors } = useTheme();
  const hasLargeText = useHasLargeText();
  const accessory = ownAccessory ?? (onPress ? "chevron" : "none");
  const isSwitch = accessory === "switch";
  const chevron = expanded === undefined ? "chevron-left" : expanded ? "chevron-up" : "chevron-down";
  const descriptionColors = {
    neutral: colors.onSurfaceVariant,
    primary: colors.primary,
    error: colors.error,
  };
  const asOneElement = {
    accessible: true,
    "aria-label": accessibilityLabel ?? joinLabels(title, value, description),
  };
  // A screen reader does not reach a button inside an element that it reads as one.
  const standsApart = !onPress && Boolean(trailing);
  const content = (
    <View style={[styles.row, description ? styles.tallRow : null]}>
      {icon ? (
        <View style={disabled && styles.dimmed}>
          <SettingsIconWell icon={icon} tone={tone} round={iconRound} />
        </View>
      ) : null}
      <View style={styles.texts} {...(standsApart && asOneElement)}>
        <View style={styles.titleLine}>
          <AppText
            variant="labelLarge"
            textBreakStrategy="balanced"
            style={[
              styles.title,
              { color: tone === "error" ? colors.error : colors.onSurface },
              disabled && styles.dimmed,
            ]}
          >
            {title}
          </AppText>
          {badge}
        </View>
        {value && hasLargeText ? (
          <AppText variant="bodyMedium" style={[typeRoles.body, { color: colors.onSurfaceVariant }]}>
            {value}
          </AppText>
        ) : null}
        {description ? (
          <AppText
            variant="bodySmall"
            textBreakStrategy="balanced"
            style={[styles.description, { color: descriptionColors[descriptionTone] }]}
          >
            {description}
          </AppText>
        ) : null}
      </View>
      {value && !hasLargeText ? (
        <AppText
          variant="bodyMedium"
          numberOfLines={1}
          style={[styles.value, { color: colors.onSurfaceVariant }]}
        >
          {value}
        </AppText>
      ) : null}
      {trailing ??
        (loading ? (
          <ActivityIndicator size={20} color={colors.primary} />
        ) : isSwitch ? (
          // The row takes the press wherever it falls: two of them would turn the setting back.
          <View style={styles.untouched}>
            <SettingsSwitch value={checked} disabled={disabled} onValueChange={() => onPress?.()} />
          </View>
        ) : accessory === "none" ? null : (
          <View aria-hidden importantForAccessibility="no-hide-descendants" style={disabled && styles.dimmed}>
            <Icon
              source={accessory === "external" ? "open-in-new" : chevron}
              size={accessory === "external" ? 18 : 20}
              color={colors.outline}
            />
          </View>
        ))}
    </View>
  );

  if (!onPress) return <View {...(!standsApart && asOneElement)}>{content}</View>;
  return (
    <TouchableRipple
      accessibilityRole={
        accessibilityRole ?? (isSwitch ? "switch" : accessory === "external" ? "link" : "button")
      }
      aria-label={accessibilityLabel ?? joinLabels(title, value, isSwitch ? undefined : description)}
      accessibilityHint={accessibilityHint}
      aria-disabled={disabled || loading}
      {...(isSwitch ? { "aria-checked": checked } : { "aria-busy": loading, "aria-expanded": expanded })}
      disabled={disabled || loading}
      onPress={onPress}
      style={styles.pressable}
    >
      {content}
    </TouchableRipple>
  );
}

function joinLabels(...texts: (string | undefined)[]): string {
  return texts.filter(Boolean).join(". ");
}

interface GroupProps {
  children?: ReactNode;
  label?: string;
  footer?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** A card of rows; without any row it isn't there at all. */
export function SettingsGroup({ children, label, footer, style }: GroupProps) {
  const { dark } = useTheme();
  const { card, cardBorder } = canvasSurfaceColors[dark ? "dark" : "light"];
  const rows = Children.toArray(children).filter(Boolean);
  if (rows.length === 0) return null;
  return (
    <View style={[styles.group, style]}>
      {label ? <SectionLabel style={styles.label}>{label}</SectionLabel> : null}
      <View style={[styles.card, { backgroundColor: card, borderColor: cardBorder }]}>
        {rows.map((row, index) => (
          <Fragment key={isValidElement(row) ? row.key : index}>
            {index > 0 ? <SettingsDivider underIcon={hasIcon(rows[index - 1]) && hasIcon(row)} /> : null}
            {row}
          </Fragment>
        ))}
      </View>
      {typeof footer === "string" ? <SettingsFootnote>{footer}</SettingsFootnote> : footer}
    </View>
  );
}

function hasIcon(row: ReactNode): boolean {
  return isValidElement<{ icon?: ReactNode }>(row) && Boolean(row.props.icon);
}

/** With `underIcon` it starts under the titles. */
export function SettingsDivider({ underIcon = false }: { underIcon?: boolean }) {
  const { colors } = useTheme();
  return (
    <View
      style={[
        styles.divider,
        { backgroundColor: colors.outlineVariant },
        underIcon && styles.dividerUnderIcon,
      ]}
    />
  );
}

export function SettingsFootnote({ children, tone = "neutral" }: { children?: ReactNode; tone?: Tone }) {
  const { colors } = useTheme();
  const isError = tone === "error";
  return (
    <AppText
      variant="bodySmall"
      textBreakStrategy="balanced"
      aria-live={isError ? "polite" : undefined}
      style={[styles.footnote, { color: isError ? colors.error : colors.onSurfaceVariant }]}
    >
      {children}
    </AppText>
  );
}

const styles = StyleSheet.create({
  pressable: { overflow: "hidden" },
  row: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 56,
    paddingHorizontal: space.md,
    paddingVertical: space.xs,
  },
  tallRow: { minHeight: 64, paddingVertical: space.sm },
  dimmed: { opacity: 0.55 },
  texts: { flex: 1, gap: 2, minWidth: 0 },
  titleLine: { alignItems: "center", flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xs },
  title: { ...typeRoles.label, fontSize: 16, lineHeight: 24 },
  description: { ...typeRoles.body, fontSize: 13, lineHeight: 19 },
  value: { ...typeRoles.body, flexShrink: 0, maxWidth: "45%", textAlign: "left" },
  group: { marginTop: space.section },
  label: { marginBottom: space.xs },
  card: { borderRadius: radius.card, borderWidth: 1, overflow: "hidden" },
  divider: { height: StyleSheet.hairlineWidth, marginRight: space.md },
  dividerUnderIcon: { marginRight: space.md + ICON_WELL_SIZE + space.sm },
  footnote: { lineHeight: 19, marginTop: space.xs, paddingHorizontal: space.md },
  untouched: { pointerEvents: "none" },
});
