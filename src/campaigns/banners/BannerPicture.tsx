/*
 * Shows one banner picture with a close button and an optional ad mark, and passes taps, closing
 * and sight on through callbacks. Two pieces of state steer it: whether the picture has loaded and
 * which banner record last failed; a prefetch with a time limit and the callbacks of the Image
 * both write them. The link takes taps, and the repeated sight check runs, only once the picture
 * is drawn. The close button needs no picture, just the interactive flag.
 */
import { Image } from "expo-image";
import { useEffect, useRef, useState } from "react";
import { ActivityIndicator, Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { getWindowRect, getWindowSize } from "@/platform/view/window";
import type { ImageBanner } from "./imageBanner";

const PICTURE_TIMEOUT_MS = 12_000;
const LOOK_EVERY_MS = 1000;
const PAPER = "#FFFFFFED";
const INK = "#24382F";
const texts = appStrings.imageBanners;

interface Props {
  banner: ImageBanner;
  interactive: boolean;
  busy: boolean;
  onOpen: () => void;
  onClose: () => void;
  onSeen: () => void;
}

/** Fills its slot. Made anew for each picture. */
export function BannerPicture({ banner, interactive, busy, onOpen, onClose, onSeen }: Props) {
  const { colors } = useTheme();
  const box = useRef<View>(null);
  const [isLoaded, setLoaded] = useState(false);
  // Each catalog brings new records, and with them another try.
  const [failed, setFailed] = useState<ImageBanner | null>(null);
  // The failure is tied to the record's identity, not kept as a flag, so a new record for the same
  // picture clears it without a reset.
  const hasFailed = failed === banner;
  const isDrawn = isLoaded && !hasFailed;

  useEffect(() => {
    if (isLoaded) return;
    // Turned off on cleanup, so that a prefetch ending late for an earlier record cannot write its
    // result over the state of the present one.
    let isWanted = true;
    // May run twice for one try: the timer reports false after 12 seconds, and a prefetch that
    // succeeds later reports true, which clears the failure and mounts the Image again.
    function settle(isThere: boolean) {
      if (!isWanted) return;
      setLoaded(isThere);
      setFailed(isThere ? null : banner);
    }
    // On a slow line it may come later, and still shows.
    const timer = setTimeout(settle, PICTURE_TIMEOUT_MS, false);
    Image.prefetch(banner.imageUrl).then(settle, () => settle(false));
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [banner, isLoaded]);

  useEffect(() => {
    if (!interactive || !isDrawn) return;
    // While the picture stays in sight, onSeen is called again at each look, so the receiver has
    // to ignore repeats.
    const timer = setInterval(() => isHalfInSight(box.current) && onSeen(), LOOK_EVERY_MS);
    return () => clearInterval(timer);
  }, [interactive, isDrawn, onSeen]);

  return (
    <View collapsable={false} ref={box} style={StyleSheet.absoluteFill}>
      <Pressable
        accessibilityHint={texts.openHint}
        aria-busy={busy}
        aria-label={banner.accessibilityLabel}
        disabled={!interactive || !isDrawn || busy}
        onPress={onOpen}
        role="link"
        style={StyleSheet.absoluteFill}
      >
        {hasFailed ? null : (
          <Image
            accessible={false}
            contentFit="contain"
            onError={() => setFailed(banner)}
            onLoad={() => setLoaded(true)}
            source={banner.imageUrl}
            style={[StyleSheet.absoluteFill, { opacity: isLoaded ? 1 : 0 }]}
            transition={0}
          />
        )}
      </Pressable>
      {(busy || !isLoaded) && !hasFailed ? (
        <View style={styles.waiting}>
          <ActivityIndicator color={colors.primary} size="small" />
        </View>
      ) : null}
      <Pressable
        aria-label={texts.close}
        disabled={!interactive}
        onPress={onClose}
        role="button"
        style={styles.close}
      >
        <View style={styles.disc}>
          <Icon color={INK} size={19} source="close" />
        </View>
      </Pressable>
      {banner.sponsored ? (
        <View style={styles.mark}>
          <AppText style={styles.markText}>{texts.ad}</AppText>
        </View>
      ) : null}
    </View>
  );
}

/**
 * Height decides, while any overlap in width is enough. In a window 800 high, a picture 180 high
 * at y 700 has 100 in sight and passes the needed 90; at y 720 only 80 are left and it fails. A
 * view without a measured size counts as out of sight.
 */
function isHalfInSight(view: View | null): boolean {
  const rect = getWindowRect(view);
  if (!rect || rect.width <= 0 || rect.height <= 0) return false;
  const window = getWindowSize();
  const seen = Math.min(window.height, rect.y + rect.height) - Math.max(0, rect.y);
  return rect.x < window.width && rect.x + rect.width > 0 && seen >= rect.height / 2;
}

const styles = StyleSheet.create({
  waiting: {
    alignItems: "center",
    inset: 0,
    justifyContent: "center",
    pointerEvents: "none",
    position: "absolute",
  },
  close: {
    alignItems: "center",
    height: 44,
    justifyContent: "center",
    position: "absolute",
    right: 0,
    top: 0,
    width: 44,
  },
  disc: {
    alignItems: "center",
    backgroundColor: PAPER,
    borderRadius: 14,
    height: 28,
    justifyContent: "center",
    width: 28,
  },
  mark: {
    backgroundColor: PAPER,
    borderRadius: 6,
    bottom: 7,
    paddingHorizontal: 7,
    paddingVertical: 2,
    pointerEvents: "none",
    position: "absolute",
    right: 7,
  },
  markText: { color: INK, fontFamily: fontFamilies.medium, fontSize: 11 },
});
