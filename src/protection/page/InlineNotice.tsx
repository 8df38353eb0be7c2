/*
 * Shows a short message in a tinted row with an icon and, if a handler is given, a button. The
 * tone selects the colour of the icon and the text, and is an error unless stated otherwise. As an
 * alert, the row can be announced by a screen reader.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { ActionButton } from "./ActionButton";

interface Props {
  icon: string;
  text: string;
  tone?: "error" | "info";
  /**
   * The button's label, "close" by default; it has no effect without onPress.
   */
  action?: string;
  /** Without it there is no button. */
  onPress?: () => unknown;
}

export function InlineNotice({
  icon,
  text,
  tone = "error",
  action = appStrings.common.close,
  onPress,
}: Props) {
  const { colors } = useTheme();
  const isError = tone === "error";
  // The two digits after the theme's colour are its opacity in hex, about 5 % for the ground and
  // 20 % for the border. This works only while that colour is written as six hex digits. A promise
  // from the handler is not waited for.
  return (
    <View
      role="alert"
      style={[styles.card, { backgroundColor: `${colors.error}0D`, borderColor: `${colors.error}33` }]}
    >
      <Icon color={isError ? colors.error : colors.primary} size={20} source={icon} />
      <AppText
        style={[styles.text, { color: isError ? colors.error : colors.onSurfaceVariant }]}
        variant="bodyMedium"
      >
        {text}
      </AppText>
      {onPress ? (
        <ActionButton compact onPress={() => void onPress()}>
          {action}
        </ActionButton>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    alignItems: "center",
    borderRadius: radius.row,
    borderWidth: 1,
    flexDirection: "row-reverse",
    gap: space.xs,
    paddingLeft: space.xs,
    paddingRight: space.sm,
    paddingVertical: space.xxs,
  },
  text: { flex: 1, paddingVertical: space.xs },
});
