/*
 * Shows what a timed test involves, with its number of questions, its minutes and a list of
 * points, and offers to start it or leave it for later. It changes nothing in the run itself:
 * starting is handed to the caller.
 */
import { View } from "react-native";
import { type SelfTestRun } from "@/cards/selftests/selfTestsRecord";
import { minutesLeft } from "@/cards/selftests/selfTestStatus";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { layout } from "@/study/kit/layout";
import { Panel } from "@/study/kit/Panel";
import { StudyButton } from "@/study/kit/StudyButton";
import { PageScroll, StudyPage } from "@/study/kit/StudyPage";
import { StudyText } from "@/study/kit/StudyText";
import { StripIcon } from "@/study/rows/StripSurface";

/** Before a timed test: its clock starts only when the user says so. */
export function SelfTestIntro({
  frame,
  run,
  onStart,
}: {
  /**
   * The frame is spread onto the page as it is, and its back handler also serves the "later"
   * button, so both ways out do the same.
   */
  frame: { title: string; onBack: () => void };
  run: SelfTestRun;
  onStart: () => void;
}) {
  const { intro } = selfTestStrings.run;
  const footer = (
    <>
      <StudyButton label={intro.start} onPress={onStart} />
      <StudyButton compact look="text" label={intro.later} onPress={frame.onBack} />
    </>
  );
  // When no minutes can be given for the run, the heading shows 0. Each line of text is its own
  // key, so the lines have to differ from one another.
  return (
    <StudyPage {...frame} footer={footer}>
      <PageScroll>
        <Panel>
          <View style={layout.row}>
            <StripIcon plain icon="timer-outline" />
            <StudyText variant="titleMedium" style={layout.fill}>
              {intro.kind(run.order.length, minutesLeft(run) ?? 0)}
            </StudyText>
          </View>
          {intro.lines.map((line) => (
            <View key={line} style={layout.row}>
              <StudyText aria-hidden tone="primary">
                •
              </StudyText>
              <StudyText tone="muted" style={layout.fill}>
                {line}
              </StudyText>
            </View>
          ))}
        </Panel>
      </PageScroll>
    </StudyPage>
  );
}
