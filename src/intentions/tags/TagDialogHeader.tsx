/*
 * Lays out a dialog's title and hint beside a close button. It keeps no state and only passes the
 * press on, so the owner does the closing.
 */
import { StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { space, typeRoles } from "@/core/look/theme";

interface Props {
  title: string;
  hint: string;
  /**
   * Disables the close button, so the dialog cannot be closed from here in the meantime.
   */
  isBusy: boolean;
  closeLabel: string;
  onClose: () => void;
}

/** Says at the right what the dialog is for, and closes it at the left. */
export function TagDialogHeader({ title, hint, isBusy, closeLabel, onClose }: Props) {
  const { colors } = useTheme();
  return (
    <View style={styles.header}>
      <View style={styles.titles}>
        <AppText accessibilityRole="header" variant="titleLarge" style={{ color: colors.onSurface }}>
          {title}
        </AppText>
        <AppText style={[typeRoles.secondary, { color: colors.onSurfaceVariant }]}>{hint}</AppText>
      </View>
      <IconButton
        icon="close"
        iconColor={colors.onSurfaceVariant}
        accessibilityLabel={closeLabel}
        disabled={isBusy}
        onPress={onClose}
        style={styles.close}
      />
    </View>
  );
}

/**
 * flex-start keeps the close button at the top when the title or hint wraps, and flex: 1 gives the
 * texts the width that the button leaves.
 */
const styles = StyleSheet.create({
  header: {
    alignItems: "flex-start",
    flexDirection: "row-reverse",
    gap: space.xs,
    paddingLeft: space.xs,
    paddingRight: space.xl,
    paddingTop: space.sm,
  },
  titles: { flex: 1, gap: 2, paddingTop: space.xs },
  close: { margin: 0 },
});
