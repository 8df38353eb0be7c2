/*
 * Draws the choices that come before cards are made: a photo from the camera or the gallery, a PDF
 * with its pages, the video minutes left, or the notice that another batch is being replaced. The
 * task and its lock come from the flow and the allowance from the companion store. Every choice
 * goes back to the flow, whose new state then draws this area again.
 */
import { useRef } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { ChatPicture } from "@/chat/attachments/ChatPicture";
import { Chip } from "@/chat/look/Chip";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { VideoAllowance } from "@/companion/usage/VideoAllowance";
import { radius, space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { wylaTools as texts } from "@/core/texts/app/wylaTools";
import { useWholeWindow } from "@/platform/keyboard";
import { StudyText } from "@/study/kit/StudyText";
import { ChipRow } from "./cardsChips";
import type { CardsFlow } from "./cardsFlow";
import { isLocked } from "./cardsTask";
import { PdfChoice } from "./PdfChoice";
import { useShownTask } from "./useShownTask";

/** Where a photo or a file's pages are chosen. It leaves the thread most of the sheet. */
export function CardsPreparation({ flow, keyboardShown }: { flow: CardsFlow; keyboardShown: boolean }) {
  const task = useShownTask(flow);
  const isWorking = useSignal(flow.state, ({ working }) => working);
  const locked = useSignal(flow.state, isLocked);
  // A wallet without a video allowance counts as null here, so the one check in `showsMinutes` is
  // enough before the allowance is drawn.
  const allowance = useSmartWyla((wyla) => (wyla.allowance?.video ? wyla.allowance : null));
  const { height } = useWholeWindow();
  const scroller = useRef<ScrollView>(null);
  // All hooks stand above this return, because React needs the same hooks in the same order at
  // each render.
  if (!task || isWorking) return null;
  const { source, material, options } = task;
  const showsMinutes = source === "youtube" && allowance !== null;
  // Other sources have nothing to choose. A YouTube task with no allowance and no batch to replace
  // ends here and takes no height in the sheet.
  if (source !== "pdf" && source !== "photo" && !options.replacing && !showsMinutes) return null;
  // The photo prompt stays after a picture is chosen, while the PDF prompt goes as soon as the
  // task holds a file.
  const isAsking = source === "photo" || (source === "pdf" && !task.pdf);
  // The area takes 32% of the window, at most 240, and half of that beside the keyboard: a height
  // of 600 gives 192 or 96, and 900 gives 240 instead of 288, or 120.
  return (
    <ScrollView
      ref={scroller}
      keyboardShouldPersistTaps="handled"
      // The page fields stand last, and the keyboard that they call makes this area too low for all.
      onLayout={() => keyboardShown && scroller.current?.scrollToEnd({ animated: false })}
      style={[styles.area, { maxHeight: Math.min(height * 0.32, 240) / (keyboardShown ? 2 : 1) }]}
      contentContainerStyle={styles.content}
    >
      {showsMinutes ? (
        <VideoAllowance allowance={allowance} minutesNeeded={task.videoShort?.minutesNeeded} />
      ) : null}
      <StudyText tone="muted">{isAsking && texts.sourcePrompts[source]}</StudyText>
      {source === "pdf" ? <PdfChoice flow={flow} task={task} locked={locked} /> : null}
      {source === "photo" ? (
        <ChipRow>
          <Chip
            icon="camera-outline"
            label={texts.takePhoto}
            disabled={locked}
            onPress={() => flow.pick("camera")}
          />
          <Chip
            icon="image-outline"
            label={texts.choosePhoto}
            disabled={locked}
            onPress={() => flow.pick("image")}
          />
        </ChipRow>
      ) : null}
      {source === "photo" && material?.kind === "image" ? (
        <ChatPicture fit="contain" label={texts.selectedImage} uri={material.image} style={styles.picture} />
      ) : null}
      <StudyText tone="muted" variant="bodySmall">
        {options.replacing && texts.replacing}
      </StudyText>
    </ScrollView>
  );
}

/**
 * A ScrollView grows by default, and `flexGrow: 0` keeps a short choice from filling the whole
 * `maxHeight`.
 */
const styles = StyleSheet.create({
  area: { flexGrow: 0 },
  content: { gap: space.xs, paddingHorizontal: space.xxs },
  picture: { borderRadius: radius.control, height: 116 },
});
