/*
 * Shows a picture in a modal and shares that same view as an image. The ref marks the view to
 * capture, its first layout makes the footer ready, and useShare supplies the state that the
 * footer shows and that holds the modal.
 */
import { type ComponentProps, type PropsWithChildren, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { AppText } from "@/core/look/AppText";
import { radius } from "@/core/look/theme";
import { MutedText } from "@/statistics/kit/MutedText";
import { statisticsImageColors } from "@/statistics/kit/statisticsColors";
import { StatisticsModal } from "@/statistics/kit/StatisticsModal";
import { ShareFooter } from "./ShareFooter";
import { shareStatisticsImage } from "./shareStatistics";
import { useShare } from "./useShare";

interface Props {
  title: string;
  hint: string;
  /** Also called as soon as the share sheet is asked to open. */
  onClose: () => void;
}

/** Shows its children as the picture that will be shared. */
export function ImageShareDialog({ title, hint, onClose, children }: PropsWithChildren<Props>) {
  // Points at the inner view, not the rounded frame. That view sets collapsable to false, as
  // Android could otherwise flatten it away and leave nothing to capture.
  const image = useRef<View>(null);
  // Set at the first layout and never reset, so sharing waits until the picture has a size.
  const [isLaidOut, setLaidOut] = useState(false);
  const { run, ...share } = useShare();
  return (
    <StatisticsModal
      footer={
        <ShareFooter
          {...share}
          isReady={isLaidOut}
          onShare={() => void run(() => shareStatisticsImage(image, { onPresent: onClose }))}
        />
      }
      isHeld={share.isSharing}
      onClose={onClose}
      title={title}
    >
      <MutedText>{hint}</MutedText>
      {/* Only the preview is rounded: some apps show a picture's transparent corners as black. */}
      <View style={styles.frame}>
        <View
          collapsable={false}
          onLayout={() => setLaidOut(true)}
          ref={image}
          style={styles.image}
          testID="shared-image"
        >
          {children}
        </View>
      </View>
    </StatisticsModal>
  );
}

/**
 * The caller's style comes last, so it can override the size or line height but keeps the ink
 * colour otherwise.
 */
export function ImageText({ style, ...rest }: ComponentProps<typeof AppText>) {
  return <AppText {...rest} style={[styles.text, style]} />;
}

const styles = StyleSheet.create({
  frame: { borderRadius: radius.card, overflow: "hidden" },
  image: { backgroundColor: statisticsImageColors.background },
  text: { color: statisticsImageColors.ink, fontSize: 14, lineHeight: 24, textAlign: "center" },
});
