import { type ComponentProps, type ReactNode, useLayoutEffect, useState } from "react";
import { PanResponder, StyleSheet, View } from "react-native";
import { Icon, Snackbar, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { useShownMessage } from "./shownMessages";
import { isSwipeDown } from "./swipeDown";

export type SnackbarTone = "info" | "success" | "error";

/** Milliseconds that a message stays. */
export const SNACKBAR_DURATIONS = { info: 4000, action: 6000, error: 7000 } as const;

interface AppSnackbarProps extends Omit<ComponentProps<typeof Snackbar>, "children"> {
  tone?: SnackbarTone;
  children?: ReactNode;
}

const toneIcons = { info: null, success: "check-circle-outline", error: "alert-circle-outline" } as const;

export function AppSnackbar({ tone = "info", children, action, duration, style, ...rest }: AppSnackbarProps) {
  const { colors } = useTheme();
  const swipeHandlers = useSwipeDown(rest.visible, rest.onDismiss);
  // One that stays until it is answered holds nothing up.
  useShownMessage(rest.visible && duration !== Infinity);

  if (typeof children === "string" && children.trim() === "" && !action) return null;

  const icon = toneIcons[tone];
  const isPlainContent = typeof children !== "string" && !icon;
  return (
    <Snackbar
      pointerEvents="auto"
      {...rest}
      {...swipeHandlers}
      action={
        action && {
          textColor: colors.inversePrimary,
          ...action,
          style: [styles.action, action.style],
        }
      }
      duration={duration ?? SNACKBAR_DURATIONS[tone === "error" ? "error" : action ? "action" : "info"]}
      style={[styles.bar, style]}
    >
      {isPlainContent ? (
        children
      ) : (
        <View style={styles.message} role={tone === "error" ? "alert" : undefined}>
          {icon && (
            <Icon
              source={icon}
              size={20}
              color={tone === "error" ? colors.errorContainer : colors.inversePrimary}
            />
          )}
          {typeof children === "string" ? (
            <AppText variant="bodyMedium" style={[styles.text, { color: colors.inverseOnSurface }]}>
              {children}
            </AppText>
          ) : (
            <View style={styles.text}>{children}</View>
          )}
        </View>
      )}
    </Snackbar>
  );
}

function useSwipeDown(visible: boolean, onDismiss: () => void) {
  const [swipe] = useState(createSwipeDown);
  useLayoutEffect(() => swipe.update(visible, onDismiss));
  return swipe.handlers;
}

/** Taps reach what lies in the bar; only a clear movement downwards is taken over from it. */
function createSwipeDown() {
  let canDismiss = false;
  let dismiss = () => {};
  let isDismissed = false;
  return {
    update(visible: boolean, onDismiss: () => void) {
      canDismiss = visible;
      dismiss = onDismiss;
    },
    handlers: PanResponder.create({
      onStartShouldSetPanResponderCapture() {
        isDismissed = false;
        return false;
      },
      onMoveShouldSetPanResponderCapture: (_event, { dx, dy, numberActiveTouches }) =>
        canDismiss && !isDismissed && isSwipeDown(numberActiveTouches, dx, dy),
      onPanResponderGrant() {
        if (!canDismiss || isDismissed) return;
        isDismissed = true;
        dismiss();
      },
    }).panHandlers,
  };
}

const styles = StyleSheet.create({
  bar: { alignSelf: "center", width: "92%", maxWidth: 520, borderRadius: 18, flexDirection: "row-reverse" },
  // The toolkit pulls its action towards a message that it expects at the left.
  action: { marginLeft: 20, marginRight: 0 },
  message: { flexDirection: "row-reverse", alignItems: "center", gap: 8 },
  text: { flex: 1, lineHeight: 22 },
});
