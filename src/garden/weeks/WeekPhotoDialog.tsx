/*
 * Previews a week's picture in a dialog and shares it at story size. The card reports when its
 * scene is in, which frees the share button; the share hook supplies the ref for the card, runs
 * `holdStill` before the capture and tells whether it failed. The preview is fitted to the window,
 * while the captured view keeps its own size.
 */
import { useState } from "react";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { STORY_IMAGE_SIZE } from "@/core/kit/shareViewImage";
import { useReduceMotionSetting } from "@/core/kit/useReduceMotion";
import { growthStrings as texts } from "@/core/texts/growthStrings";
import type { MeadowPlacement } from "@/garden/meadow/assignMeadowSlots";
import { ShareError } from "@/garden/views/ShareError";
import { useCardShare } from "@/garden/views/useCardShare";
import { androidApiLevel } from "@/platform/androidApiLevel";
import { useWindowSize } from "@/platform/view/window";
import { weekPhotoScale } from "./weekPhotoScale";
import type { WeekStory } from "./weekStory";
import { WeekStoryCard } from "./WeekStoryCard";

interface Props {
  story: WeekStory;
  placed: readonly MeadowPlacement[];
  /** Its dates in words. */
  week: string;
  onDismiss(): void;
}

export function WeekPhotoDialog({ story, placed, week, onDismiss }: Props) {
  const window = useWindowSize();
  const insets = useSafeAreaInsets();
  // Sharing waits for this, as an earlier capture could lack the lake or the companion.
  const [isReady, setReady] = useState(false);
  // Decided once, by the system's first answer.
  const reduceMotion = useReduceMotionSetting(true);
  const [moving, setMoving] = useState<boolean | null>(null);
  // Setting state while rendering makes React render again at once, and the null test lets that
  // happen a single time. Until the setting is known `moving` is null, so the card shows the
  // figure still.
  if (moving === null && reduceMotion !== null) setMoving(!reduceMotion);

  // Puts the figure into its held pose, so that the picture does not catch it in mid-movement. The
  // two frames give the new state time to be rendered and drawn before the capture. `moving` stays
  // false afterwards, even when the share fails.
  async function holdStill() {
    setMoving(false);
    await nextFrame();
    await nextFrame();
  }
  const { cardRef, isSharing, hasFailed, share } = useCardShare(
    texts.weekPhotoShareTitle,
    STORY_IMAGE_SIZE,
    holdStill,
  );

  return (
    <AppPortal>
      <GlassDialog
        actions={[
          {
            label: texts.weekPhotoShare,
            tone: "primary",
            loading: isSharing,
            disabled: isSharing || !isReady,
            onPress: share,
          },
          { label: texts.gardenClose, onPress: onDismiss },
        ]}
        onDismiss={onDismiss}
        title={texts.weekPhotoTitle}
        visible
      >
        <WeekStoryCard
          accessibilityLabel={texts.weekPhotoPreview(week)}
          cardRef={cardRef}
          moving={moving === true}
          onReady={() => setReady(true)}
          placed={placed}
          scale={weekPhotoScale({
            ...window,
            insets,
            platform: androidApiLevel() === null ? "other" : "android",
          })}
          story={story}
          week={week}
        />
        {hasFailed ? <ShareError>{texts.weekPhotoError}</ShareError> : null}
      </GlassDialog>
    </AppPortal>
  );
}

function nextFrame() {
  return new Promise((resolve) => requestAnimationFrame(resolve));
}
