/*
 * Shows a message's pictures in a modal, one at a time, with a close button and a count when there
 * are several. The gestures own the position, zoom and offset as shared values, which the pages
 * read in animated styles, so a swipe moves them without a render. React state follows after a
 * finished turn and serves the count and the accessibility labels. The window's size flows the
 * other way, from React into the gestures.
 */
import { useLayoutEffect, useState } from "react";
import { Modal, StyleSheet, View } from "react-native";
import { GestureDetector, GestureHandlerRootView } from "react-native-gesture-handler";
import { IconButton } from "react-native-paper";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useOverlayScope } from "@/core/dialogs/overlayScope";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { AppText } from "@/core/look/AppText";
import { darkPaperTheme, radius, space, touchTarget } from "@/core/look/theme";
import { wylaChat } from "@/core/texts/app/wylaChat";
import { useWindowSize } from "@/platform/view/window";
import { ChatPicture } from "./ChatPicture";
import { createPictureGestures, type PictureGestures } from "./pictureGestures";

const texts = wylaChat.attach;
/** Dark in both themes: a pale ground would glare at night. */
const { colors } = darkPaperTheme;

interface Props {
  images: readonly string[];
  /** Null while it is closed. */
  index: number | null;
  onClose: () => void;
}

/** The pictures of one message over the whole screen. */
export function PictureViewer({ images, index, onClose }: Props) {
  const isShown = index !== null && images.length > 0;
  // An index past the end shows the last picture: 5 among 3 pictures gives 2. With no pictures
  // this is -1, but then nothing is mounted that could use it.
  const start = Math.min(index ?? 0, images.length - 1);
  useBackAction(isShown, onClose, useOverlayScope(isShown));
  return (
    <Modal
      transparent
      navigationBarTranslucent
      statusBarTranslucent
      animationType="fade"
      visible={isShown}
      onRequestClose={onClose}
    >
      {isShown ? (
        <Pictures key={`${start}/${images.length}`} images={images} start={start} onClose={onClose} />
      ) : null}
    </Modal>
  );
}

/**
 * The start and the number of pictures are read once, on mounting. The key given by the parent
 * mounts this afresh when either changes; without it the gestures would keep the old bounds.
 */
function Pictures({ images, start, onClose }: Omit<Props, "index"> & { start: number }) {
  const { width, height } = useWindowSize();
  const top = useSafeAreaInsets().top + space.xs;
  // Lags behind the gestures' own page, which has already moved when this is set, so no layout may
  // depend on it.
  const [current, setCurrent] = useState(start);
  const [gestures] = useState(() => createPictureGestures(start, images.length - 1, setCurrent));
  // The size starts at 0 by 0, where the slightest swipe would count as a turn and a zoomed
  // picture could not be moved. A layout effect fills it in before the first paint and again when
  // the window turns.
  useLayoutEffect(() => gestures.size.set({ width, height }), [gestures, width, height]);
  const count = images.length > 1 ? texts.pictureOf(current + 1, images.length) : null;
  // A zoomed picture runs on under the controls.
  const plate = `${colors.background}B3`;
  return (
    // A modal is a window of its own, which the app's root for gestures does not reach.
    <GestureHandlerRootView style={[styles.fill, { backgroundColor: colors.background }]}>
      <GestureDetector gesture={gestures.gesture}>
        <View collapsable={false} style={styles.fill}>
          {images.map((uri, place) => (
            <Page
              key={place}
              gestures={gestures}
              label={place === current ? (count ?? texts.image) : undefined}
              place={place}
              uri={uri}
              width={width}
            />
          ))}
        </View>
      </GestureDetector>
      <IconButton
        icon="close"
        accessibilityLabel={texts.closePicture}
        containerColor={plate}
        iconColor={colors.onSurface}
        onPress={onClose}
        style={[styles.close, { top }]}
      />
      {count ? (
        <View style={[styles.count, { backgroundColor: plate, top: top + space.xs }]}>
          <AppText aria-live="polite" variant="labelLarge" style={{ color: colors.onSurface }}>
            {count}
          </AppText>
        </View>
      ) : null}
    </GestureHandlerRootView>
  );
}

interface PageProps {
  gestures: PictureGestures;
  uri: string;
  place: number;
  width: number;
  /** Only the picture in view has one. */
  label: string | undefined;
}

/**
 * Places a page by its distance from the current one. In a window 400 wide with page 1 current,
 * place 0 sits at 400, place 1 at 0 and place 2 at -400, so a swipe to the right brings the next
 * picture.
 */
function Page({ gestures: { page, swipe, scale, x, y }, uri, place, width, label }: PageProps) {
  const placed = useAnimatedStyle(() => {
    // Zoom and offset belong to the current picture; its neighbours follow the swipe alone. The
    // offsets stand before the scale in the transform, so they are not multiplied by it.
    const isCurrent = page.get() === place;
    return {
      transform: [
        { translateX: (page.get() - place) * width + swipe.get() + (isCurrent ? x.get() : 0) },
        { translateY: isCurrent ? y.get() : 0 },
        { scale: isCurrent ? scale.get() : 1 },
      ],
    };
  });
  return (
    <Animated.View aria-hidden={label === undefined} style={[StyleSheet.absoluteFill, placed]}>
      <ChatPicture fit="contain" label={label} uri={uri} style={styles.fill} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1, overflow: "hidden" },
  close: {
    borderRadius: radius.pill,
    height: touchTarget,
    left: space.xs,
    margin: 0,
    position: "absolute",
    width: touchTarget,
  },
  count: {
    borderRadius: radius.pill,
    justifyContent: "center",
    minHeight: 32,
    paddingHorizontal: space.sm,
    pointerEvents: "none",
    position: "absolute",
    right: space.sm,
  },
});
