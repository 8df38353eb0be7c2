/*
 * Shows a card's picture in a frame, either a square thumbnail or a box whose height is worked out
 * from the screen, and opens it over the whole screen on a press. The picture's address is read
 * through a subscription, so one that arrives late appears by itself. A single content element
 * serves both the frame and the viewer, so a load that fails in either turns both to words.
 */
import { Image } from "expo-image";
import { type PropsWithChildren, useState, useSyncExternalStore } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import type { CardImage } from "@/cards/content/types";
import { cardImageUri, subscribeCardImages } from "@/cards/images/cardImages";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { useGuardedLayer } from "@/core/kit/LayerGuard";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { radius, space, touchTarget } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { ArrivalFade } from "@/study/kit/ArrivalFade";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";

const texts = cardsStrings.images;
const THUMBNAIL = 2 * touchTarget;

/** A card's picture, which opens over the whole screen. Its owner keys it by the picture's id. */
export function CardImageView({ image, thumbnail = false }: { image: CardImage; thumbnail?: boolean }) {
  const { colors } = useTheme();
  const { width, height, contentMaxWidth, fontScale } = useResponsiveLayout();
  // React compares snapshots with Object.is, so cardImageUri has to give an equal value for as
  // long as nothing has changed.
  const stored = useSyncExternalStore(subscribeCardImages, () => cardImageUri(image.id));
  // Nothing sets this back to false: after a failed load the words stay for the life of the
  // component. That is why the key matters, since another picture then starts with fresh state.
  const [hasFailed, setFailed] = useState(false);
  const [isOpen, setOpen] = useState(false);
  const uri = hasFailed ? null : stored;
  const content = (
    <FittedPicture uri={uri} alt={image.alt} lines={thumbnail ? 3 : 4} onError={() => setFailed(true)} />
  );
  const frame = [styles.frame, { backgroundColor: colors.surfaceVariant }];

  // Takes the spacing of both sides off the narrower of the screen and the content's limit. It
  // serves only to work out the height; the frame is not given this width.
  const shownWidth = Math.max(touchTarget, Math.min(width, contentMaxWidth) - 2 * (space.gutter + space.xl));
  // At most 22% of the screen's height, and less with enlarged text: a height of 800 gives 176,
  // and 88 at a font scale of 2. A scale below 1 doesn't raise it.
  const tallest = (0.22 * height) / Math.max(1, fontScale);
  // Keeps the picture's proportions up to that limit. At a width of 300, a 4 by 3 picture asks for
  // 225 and is held to 176. A very flat picture still gets the height of a touch target.
  const shownHeight = Math.max(touchTarget, Math.min((shownWidth * image.height) / image.width, tallest));
  return (
    <>
      {thumbnail ? (
        <Pressable
          role="button"
          aria-label={uri ? texts.open : texts.missing}
          accessibilityHint={image.alt}
          disabled={!uri}
          onPress={() => setOpen(true)}
          style={[frame, styles.thumbnail]}
          testID="card-image-frame"
        >
          {content}
        </Pressable>
      ) : (
        <View style={[frame, { height: shownHeight }]} testID="card-image-frame">
          {content}
          {uri ? (
            <IconButton
              icon="arrow-expand"
              size={18}
              accessibilityLabel={texts.open}
              containerColor={colors.surface}
              onPress={() => setOpen(true)}
              style={styles.expand}
            />
          ) : null}
        </View>
      )}
      {isOpen ? (
        <AppPortal>
          <Viewer credit={image.credit} onClose={() => setOpen(false)}>
            {content}
          </Viewer>
        </AppPortal>
      ) : null}
    </>
  );
}

/** The whole picture inside its parent, or words in its place. */
export function FittedPicture({
  uri,
  alt,
  lines,
  onError,
}: {
  uri: string | null;
  alt?: string;
  lines?: number;
  onError: () => void;
}) {
  // No address means not stored yet or failed to load. An empty alt text falls back to the general
  // words too.
  if (!uri) {
    return (
      <StudyText centred tone="muted" variant="bodySmall" numberOfLines={lines} style={styles.words}>
        {alt || texts.missing}
      </StudyText>
    );
  }
  // The image fills its parent absolutely, so the parent has to bring the size. Without an alt
  // text it is no accessibility element of its own.
  return (
    <Image
      source={{ uri }}
      contentFit="contain"
      transition={0}
      accessible={Boolean(alt)}
      accessibilityLabel={alt && texts.described(alt)}
      onError={onError}
      style={StyleSheet.absoluteFill}
    />
  );
}

/**
 * Mounted only while the picture is open, hence the constant true for both hooks. The frame
 * accepts touches as responder, so one that no child takes ends there.
 */
function Viewer({ credit, onClose, children }: PropsWithChildren<{ credit?: string; onClose: () => void }>) {
  const { colors } = useTheme();
  useBackAction(true, onClose);
  useGuardedLayer(true);
  return (
    <ArrivalFade style={StyleSheet.absoluteFill}>
      <SafeAreaFrame
        aria-modal
        onStartShouldSetResponder={() => true}
        style={[layout.fill, { backgroundColor: colors.background }]}
        testID="card-image-viewer"
      >
        <IconButton icon="close" accessibilityLabel={texts.close} hitSlop={space.sm} onPress={onClose} />
        <View style={[layout.fill, layout.centred]}>{children}</View>
        <StudyText centred tone="muted" variant="bodySmall" style={styles.words}>
          {credit && texts.credit(credit)}
        </StudyText>
      </SafeAreaFrame>
    </ArrivalFade>
  );
}

const styles = StyleSheet.create({
  frame: { alignItems: "center", borderRadius: radius.control, justifyContent: "center", overflow: "hidden" },
  thumbnail: { alignSelf: "flex-end", height: THUMBNAIL, width: THUMBNAIL },
  expand: { bottom: 0, left: 0, position: "absolute" },
  words: { padding: space.xs },
});
