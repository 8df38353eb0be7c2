/*
 * Finds the course named by the route's courseId and hands it to CoursePage, or shows that the
 * content is unavailable.
 */
import { useLocalSearchParams } from "expo-router";
import { AppBackground } from "@/core/background/AppBackground";
import { useGuidedContentCatalog } from "@/guided/GuidedContentProvider";
import { ContentUnavailable } from "@/guided/kit/ContentUnavailable";
import { ProgressWait } from "@/guided/kit/ProgressFailure";
import { CoursePage } from "./CoursePage";
import { buildCourses } from "./courses";

export function CourseScreen() {
  const { courseId } = useLocalSearchParams();
  const { catalog, hasLibrary, isCatalogLoading } = useGuidedContentCatalog();
  const [course] = buildCourses(
    catalog.collections.filter(({ id }) => id === courseId),
    catalog.items,
  );
  if (isCatalogLoading) {
    return (
      <AppBackground>
        <ProgressWait />
      </AppBackground>
    );
  }
  // A matching collection without lessons was dropped by buildCourses, so it ends as unavailable,
  // like an unknown id.
  return course && hasLibrary ? <CoursePage course={course} key={course.id} /> : <ContentUnavailable />;
}
