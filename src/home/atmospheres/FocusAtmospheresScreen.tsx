/*
 * Lets the user look at scenes in a preview and put one in force. A press on an option changes
 * local state only; the button then hands the previewed scene to the provider, starts its film's
 * download if that is missing, and ends the preview. The area under the options follows from this:
 * a button for a scene not in force, otherwise a film offer or the status.
 */
import { useIsFocused } from "expo-router";
import { useRef, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { AppBackground } from "@/core/background/AppBackground";
import { type FocusAtmosphereId, isCompanionAtmosphere } from "@/core/background/atmosphereId";
import { useAppBackgroundMotionSuppressed } from "@/core/background/backgroundMotion";
import { useBackgroundPlayback } from "@/core/background/useBackgroundPlayback";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { navigateBack } from "@/core/kit/pageNavigation";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { pageHeader, ScreenHeader } from "@/core/kit/ScreenHeader";
import { AppText } from "@/core/look/AppText";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { TABLET_MIN_WIDTH } from "@/core/look/responsiveLayout";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { hasRemoteMedia } from "@/core/media/remoteMediaCatalog";
import { useRemoteMedia } from "@/core/media/useRemoteMedia";
import { appStrings } from "@/core/texts/appStrings";
import { useWindowSize } from "@/platform/view/window";
import { AtmosphereInfoDialog } from "./AtmosphereInfoDialog";
import { AtmosphereOption } from "./AtmosphereOption";
import { AtmosphereSaveError } from "./AtmosphereSaveError";
import { AtmosphereStatus } from "./AtmosphereStatus";
import { AtmosphereVideoOffer } from "./AtmosphereVideoOffer";
import { ATMOSPHERE_MEDIA } from "./atmosphereVideos";
import { FocusAtmospherePreview } from "./FocusAtmospherePreview";
import { useFocusAtmosphere } from "./FocusAtmosphereProvider";
import { FOCUS_ATMOSPHERES, getFocusAtmosphere } from "./focusAtmospheres";

const texts = appStrings.focusAtmospheres;

/** Shows each scene as the focus screen would, and puts one in force. */
export function FocusAtmospheresScreen() {
  const { colors, dark } = useTheme();
  const { effectiveAtmosphereId, isReady, selectAtmosphere } = useFocusAtmosphere();
  // Null means no look of one's own: the preview then follows the scene in force.
  const [previewedId, setPreviewedId] = useState<FocusAtmosphereId | null>(null);
  const [isApplying, setApplying] = useState(false);
  // The ref stops a second press before the next render; the state beside it disables and animates
  // the button.
  const applying = useRef(false);
  const [showsInfo, setShowsInfo] = useState(false);
  const isFocused = useIsFocused();
  // Playback also depends on this, besides focus, the dialog and a running choice.
  const { isActive, reduceMotion } = useBackgroundPlayback();
  const { isWide, isStacked } = useAtmospheresLayout();

  // Everything below, including the film's media, concerns the scene being looked at, not
  // necessarily the one in force.
  const atmosphere = getFocusAtmosphere(previewedId ?? effectiveAtmosphereId);
  const isInForce = atmosphere.id === effectiveAtmosphereId;
  // Null when remote media are off or the scene has no remote film, and then neither an offer nor
  // a download comes up.
  const mediaKey = (hasRemoteMedia && ATMOSPHERE_MEDIA[atmosphere.id]) || null;
  const media = useRemoteMedia(mediaKey);
  // Waits for the check to finish, so that a film already on the device isn't offered for a
  // moment.
  const isVideoMissing = mediaKey !== null && media.checked && media.uri === null;
  // Also true during a download and for an update of a film that is already there.
  const showsOffer =
    mediaKey !== null && (isVideoMissing || media.downloading || media.offer?.update === true);
  const isDisabled = !isReady || isApplying;
  const { card, cardBorder } = canvasSurfaceColors[dark ? "dark" : "light"];

  // Passes the focus on rather than a plain true, because a screen under another one can stay
  // mounted.
  useAppBackgroundMotionSuppressed(isFocused);

  async function applyPreviewedAtmosphere() {
    // Nothing may be chosen before the provider is ready.
    if (!isReady || applying.current) return;
    selectionFeedback();
    applying.current = true;
    setApplying(true);
    // Awaited before the preview ends; otherwise the screen could fall back to the former scene
    // for a moment.
    await selectAtmosphere(atmosphere.id);
    // Uses the values from the render in which the button was pressed, so the film belongs to the
    // scene just chosen. The download isn't awaited, and the button is free again while it runs.
    if (isVideoMissing) media.download();
    // From here on the preview follows the provider again.
    setPreviewedId(null);
    applying.current = false;
    setApplying(false);
  }

  // The options and their details scroll, while the action area stays outside the scroll view and
  // remains in reach. In the narrow layout the panel's height is capped at 62%, or 72% with
  // stacked options, which leaves the rest to the preview.
  return (
    <AppBackground>
      <SafeAreaFrame style={styles.fill}>
        <ScreenHeader
          backLabel={texts.back}
          onBack={() => navigateBack()}
          title={texts.title}
          trailing={
            <IconButton
              icon="information-outline"
              accessibilityLabel={texts.infoTitle}
              onPress={() => {
                selectionFeedback();
                setShowsInfo(true);
              }}
            />
          }
          style={pageHeader}
        />
        <View style={[styles.body, isWide && styles.wideBody]}>
          <View style={styles.fill}>
            <AppText variant="labelLarge" style={[styles.label, { color: colors.onSurfaceVariant }]}>
              {texts.preview}
            </AppText>
            <PreviewSpace
              atmosphere={atmosphere}
              playVideo={isFocused && isActive && !reduceMotion && !isApplying && !showsInfo}
            />
          </View>
          <View
            style={[
              styles.panel,
              { backgroundColor: card, borderColor: cardBorder },
              isWide ? styles.fill : { maxHeight: isStacked ? "72%" : "62%" },
            ]}
          >
            <ScrollView bounces={false} contentContainerStyle={styles.choice} style={styles.scroll}>
              <View style={isStacked ? styles.stack : styles.row}>
                {FOCUS_ATMOSPHERES.map((option) => (
                  <AtmosphereOption
                    key={option.id}
                    atmosphere={option}
                    isInForce={isReady && option.id === effectiveAtmosphereId}
                    isPreviewed={option.id === atmosphere.id}
                    isStacked={isStacked}
                    disabled={isDisabled}
                    onPress={() => {
                      // The press is felt at once, but it goes no further than this screen's
                      // state.
                      selectionFeedback();
                      setPreviewedId(option.id);
                    }}
                  />
                ))}
              </View>
              <View style={styles.details}>
                <AppText variant="titleMedium" style={styles.title}>
                  {texts.options[atmosphere.id].title}
                </AppText>
                <AppText variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
                  {texts.options[atmosphere.id].description}
                </AppText>
                {isCompanionAtmosphere(atmosphere.id) ? (
                  <AppText variant="bodySmall" style={{ color: colors.onSurfaceVariant }}>
                    {texts.companionNote}
                  </AppText>
                ) : null}
                {isVideoMissing && media.failed ? (
                  <AppText aria-live="polite" variant="bodySmall" style={{ color: colors.error }}>
                    {texts.video.failed}
                  </AppText>
                ) : null}
              </View>
            </ScrollView>
            <View style={styles.action}>
              {!isInForce ? (
                <AppButton
                  mode="contained"
                  disabled={isDisabled}
                  loading={isApplying}
                  onPress={applyPreviewedAtmosphere}
                  contentStyle={styles.use}
                >
                  {texts.useAtmosphere}
                </AppButton>
              ) : showsOffer ? (
                <AtmosphereVideoOffer media={media} />
              ) : (
                <AtmosphereStatus />
              )}
            </View>
          </View>
        </View>
      </SafeAreaFrame>
      <AtmosphereInfoDialog visible={showsInfo} onDismiss={() => setShowsInfo(false)} />
      <AtmosphereSaveError />
    </AppBackground>
  );
}

interface PreviewSpaceProps {
  atmosphere: ReturnType<typeof getFocusAtmosphere>;
  playVideo: boolean;
}

/** Gives the preview the room that is left. */
function PreviewSpace(props: PreviewSpaceProps) {
  // Zero until the first layout, and nothing is drawn until then.
  const [space, setSpace] = useState({ width: 0, height: 0 });
  // The largest 9 to 16 frame that fits, up to 270 wide. A space of 350 by 400 gives min(270, 350,
  // 225) = 225, and the preview makes that 400 high again.
  const width = Math.max(0, Math.min(270, space.width, (space.height * 9) / 16));
  return (
    <View
      onLayout={({ nativeEvent: { layout } }) => setSpace({ width: layout.width, height: layout.height })}
      style={styles.preview}
      testID="atmosphere-preview-space"
    >
      {width > 0 ? <FocusAtmospherePreview {...props} width={width} /> : null}
    </View>
  );
}

/** On a tablet held sideways the panel stands beside the preview; large text needs a row for each scene. */
function useAtmospheresLayout() {
  const { width, height, fontScale } = useWindowSize();
  // Both conditions are needed: a large tablet held upright keeps the single column.
  const isWide = width >= TABLET_MIN_WIDTH && width > height;
  // The room for the options in points, with the same limits of 900 and 520 as the body styles
  // below; change them together.
  const column = isWide ? (Math.min(width, 900) - 52) / 2 : Math.min(width, 520) - 40;
  // Dividing by the font scale measures the room in units of text. A window 390 wide has a column
  // of 350: at scale 1 that leaves 318 and the options share a row, at 1.5 it leaves 212 and they
  // are stacked.
  return { isWide, isStacked: (column - 32) / fontScale < 240 };
}

/**
 * The scroll area takes the height of its content and may shrink but not grow, so a short list
 * leaves no gap above the action and a long one scrolls instead of pushing it out of the panel.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  body: {
    alignSelf: "center",
    flex: 1,
    gap: space.sm,
    maxWidth: 520,
    paddingBottom: space.md,
    paddingHorizontal: space.lg,
    width: "100%",
  },
  wideBody: { flexDirection: "row-reverse", maxWidth: 900 },
  label: { paddingBottom: space.xs, textAlign: "center" },
  preview: { alignItems: "center", flex: 1, justifyContent: "center" },
  panel: { borderRadius: radius.card, borderWidth: 1, overflow: "hidden" },
  scroll: { flexGrow: 0, flexShrink: 1 },
  choice: { gap: space.sm, padding: space.sm },
  row: { flexDirection: "row-reverse", gap: 4 },
  stack: { gap: 4 },
  details: { gap: 4, paddingHorizontal: 4 },
  title: { fontFamily: fontFamilies.bold },
  action: { padding: space.sm, paddingTop: 4 },
  use: { minHeight: touchTarget },
});
