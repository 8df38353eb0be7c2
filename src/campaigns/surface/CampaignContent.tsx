/*
 * Lays out a campaign in full, or the short message shown once its offer has ended. Both get a
 * height limit and the controller: the heading and buttons keep their place while the middle
 * shrinks and scrolls. Presses go back to the controller, as act with the index of a button or as
 * a dismissal, and its busy flag disables the controls meanwhile. The close control in the heading
 * takes over the work of a redundant close button, which is then left out of the row below.
 */
import { Image } from "expo-image";
import { type ComponentProps, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import type { CampaignController } from "@/campaigns/presentation/useCampaignPresentation";
import type { Campaign } from "@/campaigns/records/campaign";
import { CampaignVideo } from "@/campaigns/video/CampaignVideo";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useGuidedContentPlayback } from "@/guided/GuidedContentProvider";
import { CampaignBody } from "./CampaignBody";
import { CampaignCountdown } from "./CampaignCountdown";
import { closeButtonIndex, closeCampaign } from "./closeButton";

const texts = appStrings.campaigns;

interface Props {
  controller: CampaignController;
  maxHeight: number;
  /** Small enough to leave home's field free on a short phone. */
  isCompact?: boolean;
}

/** Title, picture or video, words and buttons; only the part between title and buttons scrolls. */
export function CampaignContent({
  campaign,
  controller,
  maxHeight,
  isCompact = false,
}: Props & { campaign: Campaign }) {
  // The theme is needed here only for the preview label; the other parts fetch their own colours.
  const { colors } = useTheme();
  const { visible, busy, preview, act } = controller;
  // Selecting just this function keeps the component from depending on the rest of the playback
  // value. The video calls it through onPlay, so that guided content does not go on playing beside
  // it.
  const stopPlayback = useGuidedContentPlayback((playback) => playback.stopPlayback);
  // This is -1 when no button qualifies. No index in the row below equals -1, so all buttons are
  // then drawn.
  const closeIndex = closeButtonIndex(campaign);
  // The order of styles matters: the compact values must follow the normal ones to replace them,
  // and the height limit is what makes the scroll area shrink. Keys tie inner state to its
  // subject: a new revision gives a fresh video, and a new end time a fresh countdown. The
  // countdown is mounted only while the campaign is visible, so its timer does not run out of
  // sight. Buttons keep their original index even when one is skipped, because act expects the
  // position in campaign.buttons.
  return (
    <View style={[styles.content, styles.underClose, isCompact && styles.compact, { maxHeight }]}>
      <View style={styles.heading}>
        <AppText
          accessibilityRole="header"
          numberOfLines={3}
          style={[styles.title, styles.fill, isCompact && styles.compactTitle]}
          variant="titleLarge"
        >
          {campaign.title}
        </AppText>
        <IconButton
          accessibilityLabel={appStrings.common.close}
          disabled={busy}
          icon="close"
          onPress={() => closeCampaign(campaign, controller)}
          size={22}
          style={styles.close}
        />
      </View>
      <ScrollView contentContainerStyle={styles.reading} nestedScrollEnabled style={styles.scroll}>
        {campaign.video ? (
          <CampaignVideo
            active={visible}
            campaign={campaign}
            key={`${campaign.id}:${campaign.revision}`}
            onFullscreenChange={controller.setVideoFullscreen}
            onPlay={stopPlayback}
            prepare={controller.prepareVideo}
          />
        ) : campaign.imageUrl ? (
          <Illustration key={campaign.imageUrl} uri={campaign.imageUrl} />
        ) : null}
        <CampaignBody campaign={campaign} />
        {preview ? (
          <AppText style={{ color: colors.tertiary }} variant="labelLarge">
            {texts.preview}
          </AppText>
        ) : null}
        {visible && campaign.showCountdown ? (
          <CampaignCountdown endsAt={campaign.endsAt} key={campaign.endsAt} />
        ) : null}
      </ScrollView>
      <View style={styles.buttons}>
        {campaign.buttons.map(({ label }, index) =>
          index === closeIndex ? null : (
            <WideButton
              disabled={busy}
              key={index}
              loading={busy && index === 0}
              mode={index === 0 ? "contained" : "contained-tonal"}
              onPress={() => void act(index)}
            >
              {label}
            </WideButton>
          ),
        )}
      </View>
    </View>
  );
}

/**
 * Needs no campaign, so it can be shown when the controller holds none any more. Its one button
 * dismisses through a wrapper, which keeps the press event from being passed to dismiss as an
 * argument.
 */
export function EndedOffer({ controller, maxHeight }: Props) {
  const { colors } = useTheme();
  return (
    <View style={[styles.content, { maxHeight }]}>
      <ScrollView contentContainerStyle={styles.reading} style={styles.scroll}>
        <AppText accessibilityRole="header" style={[styles.title, styles.centred]} variant="titleLarge">
          {texts.offerEnded}
        </AppText>
        <AppText
          style={[styles.centred, styles.description, { color: colors.onSurfaceVariant }]}
          variant="bodyMedium"
        >
          {texts.offerEndedDescription}
        </AppText>
      </ScrollView>
      <View style={styles.buttons}>
        <WideButton disabled={controller.busy} mode="contained" onPress={() => controller.dismiss()}>
          {appStrings.common.close}
        </WideButton>
      </View>
    </View>
  );
}

/** A picture that does not load leaves no hole. */
function Illustration({ uri }: { uri: string }) {
  const { colors } = useTheme();
  // The failure is remembered for the life of this instance. The caller uses the address as key,
  // so another picture starts afresh and gets its own try.
  const [hasFailed, setFailed] = useState(false);
  if (hasFailed) return null;
  return (
    <Image
      accessible={false}
      contentFit="cover"
      onError={() => setFailed(true)}
      source={{ uri }}
      style={[styles.picture, { backgroundColor: colors.surfaceVariant }]}
      transition={0}
    />
  );
}

/**
 * The two styles come after the spread props and therefore replace any that a caller passes.
 */
function WideButton(props: ComponentProps<typeof AppButton>) {
  return <AppButton {...props} contentStyle={styles.buttonContent} style={styles.button} />;
}

/**
 * With flexGrow 0 and flexShrink 1 the scroll area is as high as its content while there is room,
 * and gives way first when the height limit is reached. Buttons grow to share a row and wrap to
 * the next when their labels need more width. The reversed heading puts the title at the right and
 * the close control at the left, where the negative margin moves its icon nearer the edge.
 */
const styles = StyleSheet.create({
  content: { flexShrink: 1, gap: space.sm, padding: space.gutter },
  underClose: { paddingTop: space.sm },
  compact: { gap: space.xs, paddingBottom: space.sm },
  compactTitle: { fontSize: 16, lineHeight: 22 },
  heading: { alignItems: "center", flexDirection: "row-reverse", gap: space.xxs },
  fill: { flex: 1 },
  title: { fontFamily: fontFamilies.bold, lineHeight: 30 },
  close: {
    height: touchTarget,
    margin: 0,
    marginLeft: -space.sm,
    width: touchTarget,
    borderRadius: touchTarget / 2,
  },
  scroll: { flexGrow: 0, flexShrink: 1 },
  reading: { gap: space.sm },
  picture: { aspectRatio: 1.8, borderRadius: radius.row, width: "100%" },
  centred: { textAlign: "center" },
  description: { lineHeight: 23 },
  buttons: { flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xs, marginTop: space.xxs },
  button: { borderRadius: 26, flexGrow: 1, maxWidth: "100%" },
  buttonContent: { flexDirection: "row-reverse", minHeight: 52 },
});
