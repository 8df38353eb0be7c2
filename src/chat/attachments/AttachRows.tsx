/*
 * Draws one pressable row for each kind of attachment, with its icon, title and hint, and reports
 * the kind that was pressed. It keeps no state and closes nothing; that is left to the caller.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { chatTones } from "@/chat/look/chatTones";
import { AppText } from "@/core/look/AppText";
import { space, typeRoles } from "@/core/look/theme";
import { wylaChat } from "@/core/texts/app/wylaChat";
import { ATTACH_ICONS, ATTACH_KINDS, type AttachKind } from "./attachKinds";

const texts = wylaChat.attach;

export interface AttachRowsProps {
  /**
   * The rows follow this order. Each kind may appear only once, because it is also the React key.
   */
  kinds?: readonly AttachKind[];
  onPick: (kind: AttachKind) => void;
}

export function AttachRows({ kinds = ATTACH_KINDS, onPick }: AttachRowsProps) {
  const theme = useTheme();
  const { colors } = theme;
  // Shared by the icon's well and the pressed row, so the well blends into the row while it is
  // held down.
  const fill = { backgroundColor: chatTones(theme).fill };
  // A bare array without a container: the caller provides the layout and the element with the menu
  // role for these items.
  return kinds.map((kind) => (
    <Pressable
      key={kind}
      role="menuitem"
      aria-label={texts[kind]}
      accessibilityHint={texts.hints[kind]}
      onPress={() => onPick(kind)}
      style={({ pressed }) => [styles.row, pressed && fill]}
    >
      <View style={[styles.well, fill]}>
        <Icon source={ATTACH_ICONS[kind]} size={20} color={colors.onSurface} />
      </View>
      <View style={styles.words}>
        <AppText numberOfLines={1} style={styles.title}>
          {texts[kind]}
        </AppText>
        <AppText numberOfLines={1} style={[styles.hint, { color: colors.onSurfaceVariant }]}>
          {texts.hints[kind]}
        </AppText>
      </View>
    </Pressable>
  ));
}

/**
 * The row is reversed, so the icon, first in the code, stands to the right of its words in a
 * left-to-right layout.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    borderRadius: 14,
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 56,
    paddingHorizontal: 10,
  },
  well: { alignItems: "center", borderRadius: 18, height: 36, justifyContent: "center", width: 36 },
  words: { flexShrink: 1 },
  title: { ...typeRoles.label, fontSize: 15, lineHeight: 21 },
  hint: { fontSize: 12, lineHeight: 17 },
});
