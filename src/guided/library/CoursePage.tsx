/*
 * Shows one course: its introduction, outcomes, prerequisites and curriculum in a scrolling
 * column. Until the stored progress is ready, a waiting view stands in for that column. The column
 * then sits in a StableReveal, which is released when CourseIntroduction reports that it has been
 * measured. The same progress value goes down to the introduction and the curriculum, and it
 * decides whether the two info sections open by themselves.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppBackground } from "@/core/background/AppBackground";
import { navigateBack } from "@/core/kit/pageNavigation";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { pageHeader, ScreenHeader } from "@/core/kit/ScreenHeader";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { StableReveal } from "@/core/waiting/StableReveal";
import { GuidedText } from "@/guided/kit/GuidedText";
import { BLOCK_GAP, layout, READING_WIDTH } from "@/guided/kit/layout";
import { ProgressFailure, ProgressWait } from "@/guided/kit/ProgressFailure";
import { useLearningProgress } from "@/guided/progress/LearningProgressProvider";
import { CourseCurriculum } from "./CourseCurriculum";
import { CourseInfoSection } from "./CourseInfoSection";
import { CourseIntroduction } from "./CourseIntroduction";
import { type Course, courseProgress, outcomeLines } from "./courses";

const texts = appStrings.learning;

export function CoursePage({ course }: { course: Course }) {
  const { colors } = useTheme();
  const { progress, ready, saveFailed } = useLearningProgress();
  // Goes from false to true and is not set back here. CourseScreen gives the page a key made of
  // the course id, so another course mounts a new page and is measured afresh.
  const [isMeasured, setMeasured] = useState(false);
  // A course without a description does not wait for onMeasured. With a description, nothing but
  // that callback turns this true, so CourseIntroduction has to keep calling it.
  const isRevealed = isMeasured || !course.description;
  // A failed save counts as ready too, so the launch does not depend on progress that may not
  // arrive.
  useAppLaunchScreenReady((ready && isRevealed) || saveFailed);
  // Computed even before progress is ready, but the sections that take it mount after that, so
  // their first value comes from loaded progress.
  const isNew = !courseProgress(course, progress).started;
  // A course without outcomes gives an empty list, and the section is then left out together with
  // its title.
  const outcomes = outcomeLines(course.course?.outcomes ?? "");
  const prerequisites = course.course?.prerequisites;

  return (
    <AppBackground>
      <SafeAreaFrame style={layout.fill}>
        <ScreenHeader
          backLabel={appStrings.guidedContent.back}
          longTitle
          onBack={() => navigateBack("/library")}
          style={[layout.column, styles.header]}
          title={course.title}
        />
        {ready ? (
          <StableReveal ready={isRevealed} style={layout.fill}>
            <ScrollView contentContainerStyle={[layout.column, styles.content]}>
              <CourseIntroduction course={course} onMeasured={() => setMeasured(true)} progress={progress} />
              <ProgressFailure />
              {outcomes.length > 0 ? (
                <CourseInfoSection isOpenByItself={isNew} title={texts.outcomes}>
                  {outcomes.map((outcome, index) => (
                    <View key={index} style={[layout.row, styles.outcome]}>
                      <Icon color={colors.primary} size={20} source="check" />
                      <GuidedText style={layout.fill}>{outcome}</GuidedText>
                    </View>
                  ))}
                </CourseInfoSection>
              ) : null}
              {prerequisites ? (
                <CourseInfoSection isOpenByItself={isNew} title={texts.prerequisites}>
                  <GuidedText style={styles.prerequisites}>{prerequisites}</GuidedText>
                </CourseInfoSection>
              ) : null}
              <CourseCurriculum course={course} progress={progress} />
            </ScrollView>
          </StableReveal>
        ) : (
          <ProgressWait />
        )}
      </SafeAreaFrame>
    </AppBackground>
  );
}

const styles = StyleSheet.create({
  header: { ...pageHeader, maxWidth: READING_WIDTH },
  content: { gap: BLOCK_GAP, maxWidth: READING_WIDTH, padding: space.gutter, paddingTop: space.xs },
  outcome: { alignItems: "flex-start", paddingBottom: space.xs, paddingHorizontal: space.sm },
  prerequisites: { paddingBottom: space.xs, paddingHorizontal: space.sm },
});
