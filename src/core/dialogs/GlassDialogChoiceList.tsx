/*
 * Draws choices as rows of one bordered box, with a hairline between neighbours, and defines the
 * action type that the dialog and its buttons share. A row only calls its `onPress`; closing the
 * dialog is left to the owner.
 */
import { Fragment } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space, typeRoles } from "@/core/look/theme";

export interface GlassDialogAction {
  /** Unique within a dialog. */
  label: string;
  /** Helps to find one among many. */
  icon?: string;
  onPress?: () => void;
  /**
   * Decides between list and button in `GlassDialogActions`. The list itself ignores it and gives
   * its rows the same look.
   */
  tone?: "primary" | "choice" | "danger" | "neutral";
  /**
   * Mutes the label and icon, and blocks presses.
   */
  disabled?: boolean;
  /**
   * In the list it blocks presses as `disabled` does, but the row keeps its normal colours and is
   * announced as busy.
   */
  loading?: boolean;
  accessibilityLabel?: string;
}

interface Props {
  /**
   * Drawn in the given order. An empty array would still draw the box with its border.
   */
  choices: readonly GlassDialogAction[];
  /** For a few short answers where height is scarce. */
  sideBySide?: boolean;
}

/**
 * The divider stands before each row but the first, so three choices get two dividers.
 */
export function GlassDialogChoiceList({ choices, sideBySide = false }: Props) {
  const { colors } = useTheme();
  return (
    <View style={[styles.list, sideBySide && styles.line, { borderColor: colors.outlineVariant }]}>
      {choices.map(
        ({ label, icon, onPress, disabled = false, loading = false, accessibilityLabel }, index) => (
          <Fragment key={label}>
            {index > 0 ? <View style={[styles.divider, { backgroundColor: colors.outlineVariant }]} /> : null}
            <TouchableRipple
              role="button"
              aria-label={accessibilityLabel}
              aria-busy={loading}
              aria-disabled={disabled}
              disabled={disabled || loading}
              onPress={onPress}
              rippleColor={`${colors.primary}14`}
              style={[styles.row, sideBySide && styles.cell]}
            >
              <>
                {icon ? (
                  <View style={styles.icon}>
                    <Icon
                      color={disabled ? colors.onSurfaceDisabled : colors.onSurfaceVariant}
                      size={20}
                      source={icon}
                    />
                  </View>
                ) : null}
                <AppText
                  style={[
                    styles.label,
                    icon !== undefined && styles.besideIcon,
                    { color: disabled ? colors.onSurfaceDisabled : colors.primary },
                  ]}
                >
                  {label}
                </AppText>
              </>
            </TouchableRipple>
          </Fragment>
        ),
      )}
    </View>
  );
}

/**
 * The divider has a hairline as its least height and width, and the box stretches it the other
 * way, so one style serves rows and columns. The icon lies outside the layout, and `besideIcon`
 * leaves equal room on both sides, so the label stays centred without running into it. `overflow`
 * clips the ripple to the round corners.
 */
const styles = StyleSheet.create({
  list: {
    borderRadius: radius.row,
    borderWidth: StyleSheet.hairlineWidth,
    marginBottom: space.xxs,
    overflow: "hidden",
  },
  line: { flexDirection: "row-reverse" },
  divider: { minHeight: StyleSheet.hairlineWidth, minWidth: StyleSheet.hairlineWidth },
  row: { justifyContent: "center", minHeight: 52, paddingHorizontal: space.md },
  cell: { flexGrow: 1, flexShrink: 1, paddingHorizontal: space.xxs },
  icon: { position: "absolute", right: space.md },
  label: { ...typeRoles.label, fontSize: 15, textAlign: "center" },
  besideIcon: { marginHorizontal: space.xl },
});
