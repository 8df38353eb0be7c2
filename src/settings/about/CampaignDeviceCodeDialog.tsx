/*
 * Shows the device's code in a dialog and copies it on request. A press on copy moves `status` to
 * `copying` and then to `copied` or `error`, and the button and the line below the code follow
 * from that one value. The dialog does not close itself after copying; closing is left to the
 * owner through `onDismiss`.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { withTick } from "@/core/kit/withTick";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { copyCode } from "@/settings/support/copyCode";

const texts = appStrings.preferences.appInformation;

interface Props {
  /**
   * Null when there is no code: the box then says so and the copy button is disabled.
   */
  deviceCode: string | null;
  onDismiss: () => void;
}

export function CampaignDeviceCodeDialog({ deviceCode, onDismiss }: Props) {
  const { colors } = useTheme();
  // One value instead of several flags, so that success and failure cannot show together. It
  // begins at `idle` each time the dialog is mounted.
  const [status, setStatus] = useState<"idle" | "copying" | "copied" | "error">("idle");
  const isCopying = status === "copying";

  async function copy() {
    // Set before the wait, this disables the button against a second press and takes away the
    // outcome of an earlier copy.
    setStatus("copying");
    // `copyCode` reports success by its result; a falsy one shows the failure text, and the button
    // can be pressed again.
    setStatus((await copyCode(deviceCode)) ? "copied" : "error");
  }

  return (
    <AppPortal>
      <GlassDialog
        actions={[
          {
            label: texts.copyDeviceCode,
            tone: "primary",
            disabled: !deviceCode || isCopying,
            loading: isCopying,
            onPress: withTick(copy),
          },
          { label: texts.close, onPress: onDismiss },
        ]}
        description={texts.deviceCodeDescription}
        icon="cellphone-key"
        onDismiss={onDismiss}
        title={texts.deviceCodeTitle}
        visible
      >
        <View style={[styles.box, { borderColor: colors.outlineVariant }]}>
          {deviceCode ? (
            <AppText numberOfLines={1} selectable style={[styles.centred, styles.code]}>
              {deviceCode}
            </AppText>
          ) : (
            <AppText style={styles.centred} variant="bodyMedium">
              {texts.deviceCodeUnavailable}
            </AppText>
          )}
        </View>
        {status === "copied" || status === "error" ? (
          <AppText
            aria-live="polite"
            style={[
              styles.centred,
              styles.outcome,
              { color: status === "copied" ? colors.primary : colors.error },
            ]}
            variant="bodySmall"
          >
            {status === "copied" ? texts.copied : texts.copyFailed}
          </AppText>
        ) : null}
      </GlassDialog>
    </AppPortal>
  );
}

/**
 * The code is laid out from left to right whatever the language's direction, so that its
 * characters keep their order.
 */
const styles = StyleSheet.create({
  box: { borderRadius: radius.control, borderWidth: 1, padding: space.sm },
  centred: { textAlign: "center" },
  code: { fontFamily: fontFamilies.medium, fontSize: 12, writingDirection: "ltr" },
  outcome: { marginTop: space.xs },
});
