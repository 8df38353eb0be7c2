/*
 * Shows a campaign as one pressable picture with a close control on top. Pressing the picture runs
 * the campaign's first button, and the close control goes through the shared closing rule. While
 * the controller is busy, both are disabled and a veil with a spinner covers the picture. A
 * loading error is only reported upwards, where the owner decides what to show in its place.
 */
import { Image } from "expo-image";
import { ActivityIndicator, Pressable, StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import type { CampaignController } from "@/campaigns/presentation/useCampaignPresentation";
import type { Campaign } from "@/campaigns/records/campaign";
import { AppText } from "@/core/look/AppText";
import { dialogCloseDiscColors } from "@/core/look/colorSets";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { closeCampaign } from "./closeButton";

interface Props {
  campaign: Campaign;
  controller: CampaignController;
  /**
   * Width divided by height; with the full width of the window style it fixes the height, since
   * the picture fills its parent and has no size of its own.
   */
  aspectRatio: number;
  onError: () => void;
}

/** A campaign that is its picture alone: the picture is its first button. */
export function CampaignPicture({ campaign, controller, aspectRatio, onError }: Props) {
  const { dark, colors } = useTheme();
  const { busy, preview, act } = controller;
  // The same disc colour lies behind the close icon and the preview label, so that both stay
  // readable on any picture.
  const disc = dialogCloseDiscColors[dark ? "dark" : "light"];
  // Later children lie above earlier ones, so the close control has to follow the picture to
  // receive its own presses. The picture is hidden from screen readers because the pressable
  // speaks for it, with the title as its label and the first button's label as the hint. A
  // campaign without buttons simply has no hint.
  return (
    <View style={[styles.window, { aspectRatio }]}>
      <Pressable
        accessibilityHint={campaign.buttons[0]?.label}
        aria-busy={busy}
        aria-label={campaign.title}
        disabled={busy}
        onPress={() => void act(0)}
        role="button"
        style={StyleSheet.absoluteFill}
      >
        <Image
          accessible={false}
          contentFit="cover"
          onError={onError}
          source={campaign.imageUrl}
          style={StyleSheet.absoluteFill}
          transition={0}
        />
      </Pressable>
      {busy ? (
        <View style={styles.veil}>
          <ActivityIndicator color="#FFFFFF" size="large" />
        </View>
      ) : null}
      {preview ? (
        <View style={[styles.preview, { backgroundColor: disc }]}>
          <AppText variant="labelSmall">{appStrings.campaigns.preview}</AppText>
        </View>
      ) : null}
      <IconButton
        accessibilityLabel={appStrings.common.close}
        containerColor={disc}
        disabled={busy}
        hitSlop={6}
        icon="close"
        iconColor={colors.onSurface}
        onPress={() => closeCampaign(campaign, controller)}
        size={20}
        style={styles.close}
      />
    </View>
  );
}

/**
 * The veil and the preview label let touches through, so the label does not block a press on the
 * picture. The close control is 36 wide, and a hit slop of 6 on each side makes its touch area 48.
 */
const styles = StyleSheet.create({
  window: { overflow: "hidden", width: "100%" },
  veil: {
    alignItems: "center",
    backgroundColor: "rgba(0,0,0,0.35)",
    inset: 0,
    justifyContent: "center",
    pointerEvents: "none",
    position: "absolute",
  },
  preview: {
    alignSelf: "center",
    borderRadius: radius.pill,
    bottom: space.sm,
    paddingHorizontal: space.sm,
    paddingVertical: space.xxs,
    pointerEvents: "none",
    position: "absolute",
  },
  close: { height: 36, left: space.sm, margin: 0, position: "absolute", top: space.sm, width: 36 },
});
