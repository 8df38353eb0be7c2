/*
 * Shows a wheel under a header with a title and the buttons for cancel and done. The header is
 * laid out first while all is transparent; its height decides how many rows fit, and only then
 * does the dialog appear. Turning the wheel changes only the value held here, which goes to the
 * caller on done and is dropped on cancel.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppDialog } from "@/core/dialogs/AppDialog";
import { AppButton } from "@/core/kit/AppButton";
import { useSettledLayout } from "@/core/kit/useSettledLayout";
import { AppText } from "@/core/look/AppText";
import { dialogBorderColors } from "@/core/look/colorSets";
import { fontFamilies } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { ValueWheel } from "./ValueWheel";
import { getWheelLayout } from "./wheelLayout";
import type { WheelValueText } from "./wheelValues";

interface Props {
  visible: boolean;
  label: string;
  accessibilityLabel: string;
  values: readonly number[];
  value: number;
  min: number;
  max: number;
  format: (value: number) => WheelValueText;
  onCancel: () => void;
  /**
   * Gets the pending value even if it was never changed; the caller has to compare.
   */
  onDone: (value: number) => void;
}

/** Stays unseen until its header is measured, so that the wheel never changes its size before the user. */
export function WheelDialog({
  visible,
  label,
  accessibilityLabel,
  values,
  value,
  min,
  max,
  format,
  onCancel,
  onDone,
}: Props) {
  const { colors, dark } = useTheme();
  const { width, height, fontScale } = useResponsiveLayout();
  // `value` is read at mounting only. A caller that wants the dialog to start anew must give it
  // another key.
  const [pending, setPending] = useState(value);
  // Holds what can change the height of the header. It is also the key of the header's view, so a
  // rotation or a new text size mounts that view again and makes it report its layout afresh.
  const layoutKey = JSON.stringify([width, height, fontScale, label]);
  const { ready, snapshot, onLayout } = useSettledLayout({ layoutKey, requiredSlots: ["header"] });
  // Before the first snapshot the header counts as 48 times the text scale. In a window 400 high
  // at scale 1 that leaves 256, room for five rows of 48; a measured header of 70 leaves 234, and
  // the wheel drops to three.
  const layout = getWheelLayout(fontScale, height, snapshot?.header.height);
  // Larger text would leave the title too little room between the two buttons, so it moves to a
  // line above them.
  const hasTitleLine = fontScale > 1.3;
  const title = (
    <AppText
      variant="titleMedium"
      accessibilityRole="header"
      style={[styles.title, !hasTitleLine && styles.titleBetween, { color: colors.onSurface }]}
    >
      {label}
    </AppText>
  );
  // The wheel's key is made of its row height and row count, so a new layout mounts it again and
  // it opens on the right offset. The pending value lives outside it and survives that.
  return (
    <AppDialog
      visible={visible}
      onDismiss={onCancel}
      style={[styles.dialog, dark && { borderColor: dialogBorderColors.dark }, !ready && styles.unseen]}
    >
      {/* Without a view to blur, what lies beneath would show through the wheel. */}
      <View style={[StyleSheet.absoluteFill, { backgroundColor: dark ? "#12231C" : "#F4F9F7" }]} />
      <View
        aria-hidden={!ready}
        importantForAccessibility={ready ? "auto" : "no-hide-descendants"}
        style={[styles.content, { pointerEvents: ready ? "auto" : "none" }]}
      >
        <View key={layoutKey} onLayout={onLayout("header")}>
          {hasTitleLine ? title : null}
          <View style={styles.header}>
            <HeaderButton
              label={appStrings.common.cancel}
              color={colors.onSurfaceVariant}
              onPress={onCancel}
            />
            {hasTitleLine ? null : title}
            <HeaderButton
              label={appStrings.common.done}
              color={colors.primary}
              onPress={() => onDone(pending)}
            />
          </View>
        </View>
        <ValueWheel
          key={`${layout.itemHeight}:${layout.visibleItems}`}
          accessibilityLabel={accessibilityLabel}
          layout={layout}
          values={values}
          pending={pending}
          onPending={setPending}
          min={min}
          max={max}
          format={format}
        />
      </View>
    </AppDialog>
  );
}

function HeaderButton({ label, color, onPress }: { label: string; color: string; onPress: () => void }) {
  return (
    <AppButton compact mode="text" textColor={color} labelStyle={styles.buttonLabel} onPress={onPress}>
      {label}
    </AppButton>
  );
}

/**
 * The unseen state is transparent and not removed from the layout, as the header couldn't be
 * measured otherwise.
 */
const styles = StyleSheet.create({
  dialog: { borderRadius: 30, borderWidth: 1, maxWidth: 390, overflow: "hidden", width: "88%" },
  unseen: { opacity: 0 },
  content: { padding: 16 },
  header: {
    alignItems: "center",
    flexDirection: "row-reverse",
    justifyContent: "space-between",
    minHeight: 46,
  },
  title: { fontFamily: fontFamilies.bold, textAlign: "center" },
  titleBetween: { flex: 1 },
  buttonLabel: { fontFamily: fontFamilies.medium },
});
