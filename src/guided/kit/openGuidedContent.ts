import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { openPage } from "@/core/kit/pageNavigation";

/** The one way to open a lesson or a meditation. */
export function openGuidedContent({ id }: { id: string }, mode: "push" | "replace" = "push"): void {
  lightImpactFeedback();
  openPage({ pathname: "/content-player", params: { contentId: id } }, mode);
}

export function openCourse(courseId: string): void {
  openPage({ pathname: "/library-course", params: { courseId } });
}
