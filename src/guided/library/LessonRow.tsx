/*
 * Draws one lesson of a course as a pressable row with an icon, a numbered title and a line on its
 * type, length and state. The state is worked out from the lesson's progress record and feeds both
 * that line and the icon. Whether onOpen is given decides if the row can be pressed or stands for
 * the lesson already open.
 */
import { Pressable, StyleSheet, View, type ViewProps } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { type GuidedContentItem, mediaTypeOf } from "@/guided/catalog/guidedCatalog";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";
import type { LessonProgress } from "@/guided/progress/learningProgress";
import { numberedLessonTitle } from "./courseLessons";
import { totalMinutes } from "./courses";

/**
 * Used for lessons that are not completed; a completed one shows the check mark whatever its media
 * type. A new media type needs an entry here.
 */
const ICONS = { audio: "headphones", video: "play-circle-outline", text: "text-box-outline" };

interface Props extends Pick<ViewProps, "onLayout"> {
  lesson: GuidedContentItem;
  /** Its place in the whole course, from 1. */
  number: number;
  /**
   * Undefined when the lesson has no record, which makes it "new".
   */
  progress: LessonProgress | undefined;
  /** Sets the row off, with these words. */
  mark?: string;
  /** Without it the row is the lesson that is open. */
  onOpen?: (lesson: GuidedContentItem) => void;
}

/**
 * The pressed tint appends two alpha digits to colors.primary, so that colour must be a six-digit
 * hex string. The background for a mark comes later in the style array and wins over the tint.
 */
export function LessonRow({ lesson, number, progress, mark, onOpen, onLayout }: Props) {
  const { colors } = useTheme();
  const mediaType = mediaTypeOf(lesson);
  // Completed is tested first, so a finished lesson stays "completed" however often it is opened.
  // A lastOpenedAt of 0 counts as never opened.
  const state = progress?.completed ? "completed" : progress?.lastOpenedAt ? "started" : "new";
  const meta = appStrings.learning.lessonMeta(mediaType, totalMinutes([lesson]), state);
  return (
    <Pressable
      aria-label={[lesson.title, meta, mark].filter(Boolean).join(". ")}
      aria-selected={onOpen ? undefined : true}
      disabled={!onOpen}
      onLayout={onLayout}
      onPress={() => onOpen?.(lesson)}
      role="button"
      style={({ pressed }) => [
        layout.row,
        styles.row,
        pressed && { backgroundColor: `${colors.primary}14` },
        mark ? { backgroundColor: colors.primaryContainer } : null,
      ]}
    >
      <Icon
        color={colors.primary}
        size={24}
        source={state === "completed" ? "check-circle" : ICONS[mediaType]}
      />
      <View style={layout.fill}>
        <GuidedText variant="titleSmall">{numberedLessonTitle(lesson.title, number)}</GuidedText>
        <GuidedText tone="muted" variant="bodySmall">
          {meta}
        </GuidedText>
        {mark ? (
          <GuidedText tone="primary" variant="labelMedium" weight="bold">
            {mark}
          </GuidedText>
        ) : null}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { borderRadius: radius.row, minHeight: 52, paddingHorizontal: space.sm, paddingVertical: 10 },
});
