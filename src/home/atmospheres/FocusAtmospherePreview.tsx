/*
 * Draws a small portrait picture of the focus screen from a scene's poster, its film if allowed,
 * and sample texts around a simplified dial. All sizes of the composition follow from the given
 * width, so the picture keeps its proportions at any scale. For assistive technology it is one
 * image with one label, and its inner parts are hidden.
 */
import { Image } from "expo-image";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import Svg, { Circle } from "react-native-svg";
import { AppBackgroundVideo } from "@/core/background/AppBackgroundVideo";
import { isCompanionAtmosphere } from "@/core/background/atmosphereId";
import { AppText } from "@/core/look/AppText";
import { companionAtmospherePalette } from "@/core/look/companionAtmospherePalette";
import { fontFamilies } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { FocusAtmosphere } from "./focusAtmospheres";
import { useAtmospherePreviewVideo } from "./useAtmosphereVideo";

const texts = appStrings.focusAtmospheres;

const RING_RADIUS = 46;
/**
 * The circumference in units of the 100 by 100 view box, about 289.
 */
const RING_LENGTH = 2 * Math.PI * RING_RADIUS;

interface Props {
  atmosphere: FocusAtmosphere;
  /** In points; the height follows. */
  width: number;
  /**
   * The film also needs a source; without one the poster stays alone.
   */
  playVideo: boolean;
}

/** The focus screen in small, with a sample intention and dial. */
export function FocusAtmospherePreview({ atmosphere, width, playVideo }: Props) {
  const { colors } = useTheme();
  const video = useAtmospherePreviewVideo(atmosphere.id);
  const isCompanion = isCompanionAtmosphere(atmosphere.id);
  // Companions use the light-on-dark palette of their own, the lake a fixed dark green, whatever
  // the app's theme is.
  const ink = isCompanion ? companionAtmospherePalette.onSurface : "#254B40";
  // For a width of 270 the dial is 145.8 across and its time text about 39 points high, in a frame
  // 480 high.
  const dial = width * 0.54;
  // Font scaling is off for the sample texts, since they must fit a frame that doesn't grow with
  // the user's text size. The film is keyed by its source, so another source gets a new player
  // rather than a changed one.
  return (
    <View
      accessible
      role="img"
      aria-label={texts.previewAccessibility(texts.options[atmosphere.id].title)}
      style={[styles.frame, { borderColor: colors.outlineVariant, height: (width * 16) / 9, width }]}
    >
      <View aria-hidden importantForAccessibility="no-hide-descendants" style={StyleSheet.absoluteFill}>
        <Image contentFit="cover" source={atmosphere.poster} style={StyleSheet.absoluteFill} transition={0} />
        {playVideo && video ? (
          <AppBackgroundVideo key={`${video}`} poster={atmosphere.poster} source={video} />
        ) : null}
        <View style={[styles.composition, { top: isCompanion ? "8%" : "30%" }]}>
          <AppText
            allowFontScaling={false}
            style={[styles.text, { color: ink, fontSize: width * 0.045, lineHeight: width * 0.07 }]}
          >
            {texts.sampleIntention}
          </AppText>
          <View style={[styles.dial, { height: dial, width: dial }]}>
            <MiniDialRing isCompanion={isCompanion} />
            <AppText
              allowFontScaling={false}
              style={[styles.time, { color: ink, fontSize: dial * 0.27, lineHeight: dial * 0.29 }]}
            >
              {texts.sampleTime}
            </AppText>
            <AppText
              allowFontScaling={false}
              style={[styles.text, { color: ink, fontSize: width * 0.038, lineHeight: width * 0.055 }]}
            >
              {texts.sampleRound}
            </AppText>
          </View>
        </View>
      </View>
    </View>
  );
}

/** Open at the bottom, like the dial itself. */
function MiniDialRing({ isCompanion }: { isCompanion: boolean }) {
  // 300 of 360 degrees, about 241 of 289 units. The dash pattern adds up to the full
  // circumference, so it doesn't repeat. A circle's stroke starts at three o'clock and runs
  // clockwise; turned by 120 degrees it ends at 60, which centres the 60 degree gap on the bottom.
  const drawn = (RING_LENGTH * 300) / 360;
  return (
    <Svg height="100%" style={StyleSheet.absoluteFill} viewBox="0 0 100 100" width="100%">
      {isCompanion ? <Circle cx={50} cy={50} fill={companionAtmospherePalette.centerSurface} r={35} /> : null}
      <Circle
        cx={50}
        cy={50}
        fill="none"
        r={RING_RADIUS}
        stroke={isCompanion ? companionAtmospherePalette.primary : "#477D66"}
        strokeDasharray={[drawn, RING_LENGTH - drawn]}
        strokeLinecap="round"
        strokeWidth={1.8}
        transform="rotate(120 50 50)"
      />
    </Svg>
  );
}

/**
 * Left and right of 0 stretch the composition across the frame, so that its children can be
 * centred. The time is forced to read from left to right within the right-to-left app.
 */
const styles = StyleSheet.create({
  frame: { backgroundColor: "#14231E", borderRadius: 24, borderWidth: 1, overflow: "hidden" },
  composition: { alignItems: "center", gap: 7, left: 0, position: "absolute", right: 0 },
  dial: { alignItems: "center", gap: 2, justifyContent: "center" },
  text: { fontFamily: fontFamilies.medium, textAlign: "center" },
  time: { fontFamily: fontFamilies.timer, textAlign: "center", writingDirection: "ltr" },
});
