import { useEffect, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { AppBackground } from "@/core/background/AppBackground";
import { navigateBack } from "@/core/kit/pageNavigation";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { pageHeader, ScreenHeader } from "@/core/kit/ScreenHeader";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { GlassSurface } from "@/core/look/GlassSurface";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { type GuidedContentItem, mediaTypeOf } from "@/guided/catalog/guidedCatalog";
import { useGuidedContentCatalog, useGuidedContentPlayback } from "@/guided/GuidedContentProvider";
import { ContentUnavailable } from "@/guided/kit/ContentUnavailable";
import { GuidedButton } from "@/guided/kit/GuidedButton";
import { GuidedText } from "@/guided/kit/GuidedText";
import { BLOCK_GAP, layout, READING_WIDTH } from "@/guided/kit/layout";
import { openCourse, openGuidedContent } from "@/guided/kit/openGuidedContent";
import { courseLessonGroups, orderedCourseLessons } from "@/guided/library/courseLessons";
import { useLearningProgress } from "@/guided/progress/LearningProgressProvider";
import { LessonActionBar } from "./LessonActionBar";
import { LessonBody } from "./LessonBody";
import { LessonHeading } from "./LessonHeading";
import { LessonOutline, type OutlineProps } from "./LessonOutline";
import { LessonOutlineSheet } from "./LessonOutlineSheet";
import { useLessonDetails } from "./useLessonDetails";

const texts = appStrings.learning;
const WIDTH_WITH_PANEL = 1040;
const LEAST_WIDE_HEIGHT = 600;

export function LessonScreen({ item }: { item: GuidedContentItem }) {
  const { hasColumns, height } = useResponsiveLayout();
  const catalog = useGuidedContentCatalog((view) => view.catalog);
  const { progress, ready, visitLesson } = useLearningProgress();
  const lesson = useLessonDetails(item);
  const isRefused = lesson.failure === "unavailable" || lesson.failure === "region";
  const [isPanelOpen, setPanelOpen] = useState(true);
  const [isSheetShown, setSheetShown] = useState(false);
  const isWide = hasColumns && height >= LEAST_WIDE_HEIGHT;
  if (isWide && isSheetShown) setSheetShown(false);

  useAppLaunchScreenReady(true);
  useStopWhenRefused(item.id, isRefused);
  useEffect(() => {
    if (ready) visitLesson(item.id);
  }, [ready, item.id, visitLesson]);

  if (isRefused) return <ContentUnavailable regional={lesson.failure === "region"} />;

  const course = catalog.collections.find(({ id }) => id === item.collectionId);
  const unit = course?.course?.units.find(({ id }) => id === item.lesson?.unitId);
  const lessons = orderedCourseLessons(catalog.items, course, item.collectionId);
  const index = lessons.findIndex(({ id }) => id === item.id);
  const hasOutline = lessons.length > 1;
  const showsPanel = hasOutline && isWide && isPanelOpen;
  const column = [layout.column, { maxWidth: showsPanel ? WIDTH_WITH_PANEL : READING_WIDTH }];
  const onOpenCourse = course && (() => openCourse(course.id));
  const outline: OutlineProps = {
    groups: courseLessonGroups(lessons, course),
    lessons,
    currentId: item.id,
    progress,
    onOpenLesson: (other) => openGuidedContent(other, "replace"),
  };

  return (
    <AppBackground>
      <SafeAreaFrame style={layout.fill}>
        <ScreenHeader
          backLabel={appStrings.guidedContent.back}
          onBack={() => navigateBack("/library")}
          oneLine
          size="inline"
          style={[column, pageHeader]}
          title={course?.title ?? appStrings.library.title}
          trailing={
            hasOutline ? (
              <IconButton
                accessibilityLabel={texts.curriculum}
                aria-expanded={isWide ? isPanelOpen : isSheetShown}
                icon="format-list-numbered"
                onPress={() => (isWide ? setPanelOpen(!isPanelOpen) : setSheetShown(true))}
              />
            ) : null
          }
        />
        <ScrollView contentContainerStyle={[column, styles.content]}>
          <LessonHeading count={lessons.length} item={item} number={index + 1} unitTitle={unit?.title} />
          <View style={styles.body}>
            {showsPanel ? <SidePanel {...outline} onOpenCourse={onOpenCourse} /> : null}
            <LessonBody {...lesson} item={item} />
          </View>
        </ScrollView>
        <View style={column}>
          <LessonActionBar
            canComplete={mediaTypeOf(item) !== "text" || lesson.details !== null}
            index={index}
            lessons={lessons}
          />
        </View>
      </SafeAreaFrame>
      {hasOutline && !isWide ? (
        <LessonOutlineSheet
          {...outline}
          onClose={() => setSheetShown(false)}
          onOpenCourse={onOpenCourse}
          visible={isSheetShown}
        />
      ) : null}
    </AppBackground>
  );
}

function useStopWhenRefused(id: string, isRefused: boolean) {
  const isSelected = useGuidedContentPlayback((playback) => playback.selectedId === id);
  const stopPlayback = useGuidedContentPlayback((playback) => playback.stopPlayback);
  useEffect(() => {
    if (isRefused && isSelected) stopPlayback();
  }, [isRefused, isSelected, stopPlayback]);
}

function SidePanel({ onOpenCourse, ...outline }: OutlineProps & { onOpenCourse?: () => void }) {
  return (
    <GlassSurface style={[layout.card, styles.panel]}>
      <View style={[layout.row, styles.panelHeader]}>
        <GuidedText role="heading" style={layout.fill} variant="titleMedium">
          {texts.curriculum}
        </GuidedText>
        {onOpenCourse ? (
          <GuidedButton compact onPress={onOpenCourse}>
            {texts.courseOverview}
          </GuidedButton>
        ) : null}
      </View>
      <LessonOutline {...outline} />
    </GlassSurface>
  );
}

const styles = StyleSheet.create({
  content: { gap: BLOCK_GAP, padding: space.gutter, paddingTop: space.xxs },
  body: { alignItems: "flex-start", flexDirection: "row-reverse", gap: BLOCK_GAP },
  panel: { padding: space.xs, width: 280 },
  panelHeader: { minHeight: 48, paddingRight: space.sm },
});
