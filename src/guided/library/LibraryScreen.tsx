/*
 * Shows the library: courses built from the catalog, with a switch between browsing and downloads,
 * a card to resume and chips to filter by topic. LibraryScreen waits for both the catalog and the
 * progress before it mounts Courses, and shows a failure page if the progress cannot be had.
 * Courses keeps the two choices as the user made them and works out on each render which of them
 * can still apply. View, course list, topics and resume card are derived in that order, each from
 * the ones before.
 */
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { AppBackground } from "@/core/background/AppBackground";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { TabHeader } from "@/core/kit/TabHeader";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { GlassSurface } from "@/core/look/GlassSurface";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useGuidedContentCatalog } from "@/guided/GuidedContentProvider";
import { CatalogList } from "@/guided/kit/CatalogList";
import { GuidedText } from "@/guided/kit/GuidedText";
import { BLOCK_GAP, layout, READING_WIDTH } from "@/guided/kit/layout";
import { openCourse } from "@/guided/kit/openGuidedContent";
import { ProgressFailure, ProgressWait } from "@/guided/kit/ProgressFailure";
import { useCatalogRefresh } from "@/guided/kit/useCatalogRefresh";
import { useLearningProgress } from "@/guided/progress/LearningProgressProvider";
import { CourseCard } from "./CourseCard";
import { buildCourses, findResume } from "./courses";
import { ResumeCard } from "./ResumeCard";
import { TopicChips } from "./TopicChips";

/**
 * The values are also the states of chosenView, and "as const" keeps them as literal types so that
 * they fit setChosenView.
 */
const VIEWS = [
  { value: "browse", label: appStrings.learning.browseCourses },
  { value: "saved", label: appStrings.learning.downloads },
] as const;

/** Both belong to features above this one. */
interface Props {
  /**
   * Stands in the list header, so it appears together with the courses and not while waiting.
   */
  banner?: ReactNode;
  help?: ReactNode;
}

export function LibraryScreen({ banner, help }: Props) {
  // Three outcomes follow from these flags. Loaded progress with a loading catalog still waits;
  // progress that is neither ready nor failed waits too; the failure page needs a failure with no
  // progress ready. If saving fails after the progress was loaded, the courses stay and
  // ProgressFailure is placed in their header.
  const isCatalogLoading = useGuidedContentCatalog((view) => view.isCatalogLoading);
  const { ready, saveFailed } = useLearningProgress();
  const isReady = ready && !isCatalogLoading;
  useAppLaunchScreenReady(isReady || saveFailed);
  return (
    <AppBackground backdrop="scene">
      {isReady ? <Courses banner={banner} /> : ready || !saveFailed ? <ProgressWait /> : <Unreadable />}
      {isReady ? help : null}
    </AppBackground>
  );
}

/** The progress could not be read, and without it no course would tell the truth. */
function Unreadable() {
  return (
    <SafeAreaFrame edges={["top", "left", "right"]} style={layout.fill}>
      <View style={[layout.column, styles.unreadable]}>
        <TabHeader title={appStrings.library.title} />
        <ProgressFailure />
      </View>
    </SafeAreaFrame>
  );
}

/**
 * Mounted only while isReady holds. If that turns false, this component goes away and both choices
 * start over.
 */
function Courses({ banner }: Pick<Props, "banner">) {
  const { catalog, downloadedLessonIds } = useGuidedContentCatalog();
  const progress = useLearningProgress((learning) => learning.progress);
  const refresh = useCatalogRefresh();
  const [chosenView, setChosenView] = useState<"browse" | "saved">("browse");
  const [chosenTopic, setChosenTopic] = useState<string | null>(null);

  const downloaded = new Set(downloadedLessonIds);
  // The courses for browsing leave out lessons marked offlineOnly; those can still appear under
  // downloads.
  const online = catalog.items.filter(({ kind, offlineOnly }) => kind === "lesson" && !offlineOnly);
  // With downloads but nothing online, the saved view is shown even if "browse" is chosen. With no
  // downloads it is the browse view, even if "saved" was chosen before the last one went.
  // chosenView itself is not changed, so the choice counts again when it can.
  const showsSaved = downloaded.size > 0 && (chosenView === "saved" || online.length === 0);
  const courses = buildCourses(
    catalog.collections,
    showsSaved ? catalog.items.filter(({ id }) => downloaded.has(id)) : online,
  );
  // A course without a topic adds an empty array, which flatMap removes. The Set drops repeats and
  // keeps the order in which topics first appear.
  const topics = [...new Set(courses.flatMap(({ course }) => course?.topic || []))];
  // With one topic there are no chips, and so no way to take a filter off again.
  const hasChips = topics.length > 1;
  // A chosen topic may be missing after a change of view. It is then ignored rather than cleared,
  // and filters again once a course with that topic is back.
  const topic = hasChips && chosenTopic !== null && topics.includes(chosenTopic) ? chosenTopic : null;
  // Taken from the courses before the topic filter, so choosing a chip does not change the resume
  // card. Changing the view can, since the saved courses hold nothing but downloaded lessons.
  const resume = findResume(courses, progress);

  return (
    <CatalogList
      empty={
        <GuidedText centred style={styles.empty} variant="bodyLarge">
          {appStrings.guidedContent.empty}
        </GuidedText>
      }
      entries={topic === null ? courses : courses.filter(({ course }) => course?.topic === topic)}
      header={
        <View style={styles.header}>
          <TabHeader title={appStrings.library.title} />
          {downloaded.size > 0 ? (
            <GlassSurface style={styles.views} variant="content">
              <SegmentedControl
                onChange={setChosenView}
                options={VIEWS}
                value={showsSaved ? "saved" : "browse"}
              />
            </GlassSurface>
          ) : null}
          {banner}
          {resume ? <ResumeCard {...resume} /> : null}
          <ProgressFailure />
          {hasChips ? <TopicChips onSelect={setChosenTopic} selected={topic} topics={topics} /> : null}
        </View>
      }
      refresh={refresh}
      renderEntry={(course) => <CourseCard course={course} onPress={() => openCourse(course.id)} />}
      rowGap={BLOCK_GAP}
    />
  );
}

const styles = StyleSheet.create({
  unreadable: { gap: BLOCK_GAP, maxWidth: READING_WIDTH, paddingHorizontal: space.gutter },
  header: { gap: space.sm, marginBottom: BLOCK_GAP },
  views: { borderRadius: radius.row },
  empty: { paddingVertical: space.xxxl },
});
