import { Children, Fragment, isValidElement, type ReactNode, useId } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space, typeRoles } from "@/core/look/theme";
import { useHasLargeText } from "@/core/look/useHasLargeText";

const OPTION_ICON_SIZE = 20;

interface OptionProps {
  label: string;
  icon: string;
  value?: string;
  /** Opens the setting's chooser; without it the row only tells. */
  onPress?: () => void;
  disabled?: boolean;
  accessibilityLabel?: string;
  valueBelow?: boolean;
}

/** Names one setting of an editor and shows its value. */
export function EditorOptionRow({
  label,
  icon,
  value,
  onPress,
  disabled = false,
  accessibilityLabel = value ? `${label}: ${value}` : label,
  valueBelow: ownValueBelow = false,
}: OptionProps) {
  const { colors } = useTheme();
  const valueBelow = useHasLargeText() || ownValueBelow;
  const ink = { color: colors.onSurface };
  const mutedInk = { color: colors.onSurfaceVariant };
  const content = (
    <View style={[styles.row, valueBelow && styles.roomyRow]}>
      <Icon source={icon} size={OPTION_ICON_SIZE} color={colors.primary} />
      {valueBelow ? (
        <View style={styles.texts}>
          <AppText variant="labelLarge" style={[typeRoles.label, ink]}>
            {label}
          </AppText>
          {value ? (
            <AppText variant="bodyMedium" style={[styles.valueBelow, mutedInk]}>
              {value}
            </AppText>
          ) : null}
        </View>
      ) : (
        <>
          <AppText variant="labelLarge" numberOfLines={1} style={[typeRoles.label, ink]}>
            {label}
          </AppText>
          {value ? (
            <AppText variant="bodyMedium" numberOfLines={1} style={[styles.value, mutedInk]}>
              {value}
            </AppText>
          ) : (
            <View style={styles.value} />
          )}
        </>
      )}
      {onPress ? <Icon source="chevron-left" size={18} color={colors.onSurfaceVariant} /> : null}
    </View>
  );
  if (!onPress)
    return (
      <View accessible aria-label={accessibilityLabel}>
        {content}
      </View>
    );
  return (
    <TouchableRipple
      role="button"
      aria-label={accessibilityLabel}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={disabled && styles.disabled}
    >
      {content}
    </TouchableRipple>
  );
}

interface ChoiceProps {
  label: string;
  description?: string;
  selected?: boolean;
  /** One of several answers, not the only one. */
  multiple?: boolean;
  disabled?: boolean;
  onPress?: () => void;
  leading?: ReactNode;
  trailing?: ReactNode;
  onLongPress?: () => void;
  longPressLabel?: string;
}

/** One answer in a list of answers; its owner keeps what is chosen. */
export function EditorChoiceRow({
  label,
  description,
  selected = false,
  multiple = false,
  disabled = false,
  onPress,
  leading,
  trailing,
  onLongPress,
  longPressLabel,
}: ChoiceProps) {
  const { colors } = useTheme();
  const descriptionId = useId();
  const isFilled = selected && !multiple;
  const hasNamedLongPress = onLongPress !== undefined && longPressLabel !== undefined;
  return (
    <TouchableRipple
      role={multiple ? "checkbox" : "radio"}
      aria-label={label}
      accessibilityHint={description}
      // A browser knows no hints.
      aria-describedby={description && descriptionId}
      aria-disabled={disabled}
      // The browser knows no selected radio button, only a checked one.
      aria-checked={selected}
      accessibilityState={multiple ? { checked: selected, disabled } : { selected, disabled }}
      accessibilityActions={hasNamedLongPress ? [{ name: "longpress", label: longPressLabel }] : undefined}
      onAccessibilityAction={hasNamedLongPress ? onLongPress : undefined}
      disabled={disabled}
      onPress={onPress}
      onLongPress={onLongPress}
      style={[isFilled && { backgroundColor: colors.primaryContainer }, disabled && styles.disabled]}
    >
      <View style={[styles.row, description ? styles.roomyRow : null]}>
        {leading}
        <View style={styles.texts}>
          <AppText
            variant="labelLarge"
            style={[typeRoles.label, { color: isFilled ? colors.onPrimaryContainer : colors.onSurface }]}
          >
            {label}
          </AppText>
          {description ? (
            <AppText
              id={descriptionId}
              variant="bodySmall"
              style={[typeRoles.body, { color: colors.onSurfaceVariant }]}
            >
              {description}
            </AppText>
          ) : null}
        </View>
        {trailing}
        <View style={styles.mark}>
          {multiple ? (
            <Icon
              source={selected ? "check-circle" : "circle-outline"}
              size={22}
              color={selected ? colors.primary : colors.outline}
            />
          ) : selected ? (
            <Icon source="check" size={20} color={colors.primary} />
          ) : null}
        </View>
      </View>
    </TouchableRipple>
  );
}

export function EditorOptionGroup({ children }: { children?: ReactNode }) {
  const { colors } = useTheme();
  return (
    <View style={[styles.group, { backgroundColor: colors.surfaceVariant }]}>
      <DividedRows dividerStyle={styles.optionDivider}>{children}</DividedRows>
    </View>
  );
}

export function EditorChoiceGroup({ children }: { children?: ReactNode }) {
  const { colors } = useTheme();
  return (
    <View style={[styles.group, styles.choiceGroup, { borderColor: colors.outlineVariant }]}>
      <DividedRows dividerStyle={styles.choiceDivider}>{children}</DividedRows>
    </View>
  );
}

function DividedRows({ children, dividerStyle }: { children?: ReactNode; dividerStyle: object }) {
  const { colors } = useTheme();
  const rows = Children.toArray(children).filter(Boolean);
  return rows.map((row, index) => (
    <Fragment key={isValidElement(row) ? row.key : index}>
      {index > 0 ? (
        <View style={[styles.divider, { backgroundColor: colors.outlineVariant }, dividerStyle]} />
      ) : null}
      {row}
    </Fragment>
  ));
}

const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 52,
    paddingHorizontal: space.md,
    paddingVertical: space.xs,
  },
  roomyRow: { paddingVertical: space.sm },
  texts: { flex: 1, gap: 2 },
  value: { flex: 1, textAlign: "left" },
  valueBelow: { lineHeight: 24 },
  disabled: { opacity: 0.5 },
  mark: { alignItems: "center", height: 22, justifyContent: "center", width: 22 },
  group: { borderRadius: radius.row, overflow: "hidden" },
  choiceGroup: { borderWidth: 1 },
  divider: { height: StyleSheet.hairlineWidth },
  /** Starts under the labels. */
  optionDivider: { marginLeft: space.md, marginRight: space.md + OPTION_ICON_SIZE + space.sm },
  choiceDivider: { marginHorizontal: space.md },
});
