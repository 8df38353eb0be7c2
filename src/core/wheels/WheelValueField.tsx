/*
 * Shows a label and its value as one button, which opens a wheel dialog over the screen. The field
 * keeps only whether the dialog is open and how often it was opened; the value belongs to the
 * parent. A choice comes back from the dialog on done, is compared with the current value and is
 * passed on if it differs.
 */
import { useEffect, useId, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { usePresence } from "@/core/kit/usePresence";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { useHasLargeText } from "@/core/look/useHasLargeText";
import { WheelDialog } from "./WheelDialog";
import { joinValueText, listWheelValues, type WheelRange, type WheelValueText } from "./wheelValues";

/**
 * With `options` the rows are exactly those, and `step` is ignored. Otherwise they run from `min`
 * in steps and may stop short of `max`: 0 to 12 by 5 gives 0, 5 and 10.
 */
interface Props extends WheelRange {
  label: string;
  value: number;
  /** Called on Done, and only with another value. */
  onChange: (value: number) => void;
  /**
   * May return undefined for values without a text of their own, which are then shown as the plain
   * number with `suffix`.
   */
  formatValue?: (value: number) => WheelValueText | undefined;
  suffix?: string;
  disabled?: boolean;
  accessibilityLabel?: string;
  /**
   * Should be the same function from render to render. The effect that calls it depends on it, so
   * a new one while the dialog is open brings a false to the old and a true to the new.
   */
  onVisibilityChange?: (isOpen: boolean) => void;
}

/** A number picked from a fixed list. The list must contain the stored value: else Done writes its first. */
export function WheelValueField({
  label,
  value,
  onChange,
  min,
  max,
  step,
  options,
  formatValue,
  suffix,
  disabled = false,
  accessibilityLabel,
  onVisibilityChange,
}: Props) {
  const { colors } = useTheme();
  const [isOpen, setOpen] = useState(false);
  /** Each opening starts anew from the field's value. */
  const [openings, setOpenings] = useState(0);
  // Decides whether the dialog is mounted, while `isOpen` itself goes to it as `visible`.
  const isDialogMounted = usePresence(isOpen);
  // Reports false on mounting as well. The cleanup covers a field that is unmounted while open,
  // which would otherwise leave the parent believing in an open dialog. On an ordinary close,
  // false arrives twice, from the cleanup and from the next run.
  useEffect(() => {
    onVisibilityChange?.(isOpen);
    if (isOpen) return () => onVisibilityChange?.(false);
  }, [isOpen, onVisibilityChange]);

  // A text from `formatValue` is taken whole, so `suffix` isn't added to it. The field and the
  // wheel share this function and show a value alike.
  const format = (shown: number) => formatValue?.(shown) ?? { value: String(shown), suffix };
  const text = format(value);
  const isStacked = useHasLargeText();
  // Ties the button to the pill holding the value, for `aria-describedby`.
  const valueId = useId();

  // The count is the dialog's key, and a new key discards its state. If 30 is stored and the wheel
  // was turned to 45 and cancelled, the next opening starts at 30 again.
  function open() {
    setOpenings(openings + 1);
    setOpen(true);
  }

  // Done on an unchanged value just closes the dialog, without a call to the parent or a tap of
  // feedback.
  function finish(chosen: number) {
    if (chosen !== value) {
      onChange(chosen);
      lightImpactFeedback();
    }
    setOpen(false);
  }

  return (
    <>
      <TouchableRipple
        borderless
        role="button"
        aria-label={accessibilityLabel ?? label}
        aria-valuetext={joinValueText(text)}
        // A browser knows no value of a button.
        aria-describedby={valueId}
        aria-disabled={disabled}
        disabled={disabled}
        rippleColor={`${colors.primary}14`}
        onPress={open}
        style={styles.field}
      >
        <View style={[styles.row, isStacked && styles.stack, disabled && styles.disabled]}>
          <AppText
            variant="bodyMedium"
            style={[styles.label, !isStacked && styles.wide, { color: colors.onSurfaceVariant }]}
          >
            {label}
          </AppText>
          <View id={valueId} style={[styles.pill, { backgroundColor: `${colors.primary}12` }]}>
            <AppText
              variant="titleMedium"
              numberOfLines={1}
              adjustsFontSizeToFit
              style={[styles.value, { color: colors.primary }]}
            >
              {text.value}
            </AppText>
            {text.suffix ? (
              <AppText
                variant="labelSmall"
                numberOfLines={1}
                adjustsFontSizeToFit
                style={[styles.suffix, { color: colors.primary }]}
              >
                {text.suffix}
              </AppText>
            ) : null}
            <View aria-hidden style={styles.mark}>
              <Icon source="unfold-more-horizontal" size={14} color={colors.primary} />
            </View>
          </View>
        </View>
      </TouchableRipple>
      {isDialogMounted ? (
        <AppPortal>
          <WheelDialog
            key={openings}
            visible={isOpen}
            label={label}
            accessibilityLabel={accessibilityLabel ?? label}
            values={listWheelValues({ min, max, step, options })}
            value={value}
            min={min}
            max={max}
            format={format}
            onCancel={() => setOpen(false)}
            onDone={finish}
          />
        </AppPortal>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  // Wider than its words, so that the ripple and the ring of focus keep clear of them.
  field: { borderRadius: 16, marginHorizontal: -8, paddingHorizontal: 8 },
  row: { alignItems: "center", flexDirection: "row-reverse", gap: 8, minHeight: 54 },
  stack: { alignItems: "flex-end", flexDirection: "column" },
  disabled: { opacity: 0.4 },
  label: { fontFamily: fontFamilies.medium },
  wide: { flex: 1 },
  pill: {
    alignItems: "baseline",
    borderRadius: 12,
    flexDirection: "row-reverse",
    gap: 4,
    justifyContent: "center",
    maxWidth: "100%",
    minWidth: 66,
    paddingHorizontal: 10,
    paddingVertical: 6,
  },
  mark: { alignSelf: "center" },
  value: { flexShrink: 1, fontFamily: fontFamilies.bold, writingDirection: "ltr" },
  suffix: { flexShrink: 1, fontFamily: fontFamilies.medium },
});
