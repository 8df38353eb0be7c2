/*
 * The answers of the steps where the user picks from a list. Each component takes its options and
 * the present choice from the flow's state and reports a press by id, so a step that is returned
 * to shows what was chosen before. Goals, exams and subjects can be several and are toggled; the
 * start and the horizon take one answer each. Hints and pills wait for the same shown flag, and
 * the order given to a pill is its place in the list.
 */
import { StyleSheet } from "react-native";
import { examNames } from "@/cards/packs/examSections";
import { sectionUnits } from "@/cards/packs/examUnits";
import { welcomeText } from "@/cards/packs/welcomeTexts";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { HORIZON_ANSWERS } from "../gate/onboardingRecords";
import { AnswerPill } from "../look/AnswerPill";
import { ChoiceChips } from "../look/ChoiceChips";
import { InPlace } from "../look/InPlace";
import { onboardingSceneColors } from "../look/sceneColors";
import type { Flow } from "./createFlow";
import type { FlowState } from "./flowState";
import { studyOf } from "./flowSteps";

const texts = appStrings.onboarding;

/**
 * The order here is the order on screen. as const keeps each goal a literal, so it can index the
 * texts and be given to toggleGoal.
 */
const GOAL_PILLS = [
  { goal: "cards", icon: "book-open-page-variant-outline" },
  { goal: "focus", icon: "cellphone-lock" },
  { goal: "planning", icon: "calendar-check-outline" },
] as const;
const EXAM_ICON = "school-outline";

export interface AnswersProps {
  flow: Flow;
  state: FlowState;
  /** Enough of the line has shown. */
  shown: boolean;
}

export function Goals({ flow, state, shown }: AnswersProps) {
  // Before any exams are offered the list is null, and the cards pill goes without its detail.
  const { names, more } = examNames(state.offeredExams ?? []);
  return GOAL_PILLS.map(({ goal, icon }, order) => (
    <AnswerPill
      key={goal}
      detail={goal === "cards" && names.length > 0 ? texts.goals.examPacks(names, more) : undefined}
      icon={icon}
      label={texts.goals.options[goal]}
      multiple
      onPress={() => flow.toggleGoal(goal)}
      order={order}
      selected={state.goals.includes(goal)}
      shown={shown}
    />
  ));
}

export function Exams({ flow, state, shown }: AnswersProps) {
  // Read from the flow's own list and not from the shelf, because exams that arrive after the
  // goals have shown must not be offered.
  const exams = state.offeredExams ?? [];
  return (
    <>
      <Hint shown={shown} text={welcomeText(state.shelf.catalog?.texts, "examHint") ?? texts.exam.hint} />
      {exams.map(({ id, title }, order) => (
        <AnswerPill
          key={id}
          icon={EXAM_ICON}
          label={title}
          multiple
          onPress={() => flow.toggleExam(id)}
          order={order}
          selected={state.chosenExams.includes(id)}
          shown={shown}
        />
      ))}
      <AnswerPill
        label={texts.exam.none}
        onPress={flow.chooseNoExam}
        order={exams.length}
        quiet
        shown={shown}
      />
    </>
  );
}

export function Subjects({ flow, state, shown }: AnswersProps) {
  const { catalog } = state.shelf;
  // Only exams that are split into subjects give chips here; one taken as a whole has nothing to
  // choose. With s-1 whole and s-2 split into biology and chemistry, the chips are s-2:bio and
  // s-2:chem. Without a catalog there are none.
  const units = catalog ? studyOf(state).splitExams.flatMap((exam) => sectionUnits(catalog, exam)) : [];
  return (
    <>
      <Hint shown={shown} text={texts.subject.hint} />
      <ChoiceChips
        accessibilityLabel={texts.subject.label}
        items={units.map(({ id, title }) => ({ id, label: title }))}
        multiple
        onPress={flow.toggleSubject}
        selected={state.chosenSubjects}
        shown={shown}
      />
    </>
  );
}

export function StartUnits({ flow, state, shown }: AnswersProps) {
  // A unit is a whole exam or one chosen subject, so s-1 and s-2:chem stand side by side here. The
  // hint changes when subjects are all there is.
  const { units, areAllSubjects } = studyOf(state);
  return (
    <>
      <Hint shown={shown} text={areAllSubjects ? texts.start.hintSubject : texts.start.hint} />
      {units.map(({ id, title }, order) => (
        <AnswerPill
          key={id}
          icon={EXAM_ICON}
          label={title}
          onPress={() => flow.chooseStart(id)}
          order={order}
          selected={id === state.startUnitId}
          shown={shown}
        />
      ))}
    </>
  );
}

export function Horizons({ flow, state, shown }: AnswersProps) {
  // The catalog's wording comes before the app's own, and is given the title of the unit that the
  // user starts with.
  const given = welcomeText(state.shelf.catalog?.texts, "horizonHint", { exam: studyOf(state).unit?.title });
  return (
    <>
      <Hint shown={shown} text={given ?? texts.horizon.hint} />
      {HORIZON_ANSWERS.map((answer, order) => (
        <AnswerPill
          key={answer}
          label={texts.horizon.options[answer]}
          onPress={() => flow.answerHorizon(answer)}
          order={order}
          quiet={answer === "unsure"}
          selected={answer === state.horizonAnswer}
          shown={shown}
        />
      ))}
    </>
  );
}

/**
 * Without a rise the hint appears where it stands, and the place around it carries the margins, so
 * the text style stays free of layout.
 */
function Hint({ text, shown }: { text: string; shown: boolean }) {
  return (
    <InPlace rise={0} shown={shown} style={styles.hintPlace}>
      <AppText style={styles.hint}>{text}</AppText>
    </InPlace>
  );
}

const styles = StyleSheet.create({
  // It belongs to the line above it.
  hintPlace: { marginBottom: space.xs, marginTop: -space.sm },
  hint: {
    color: onboardingSceneColors.inkQuiet,
    fontFamily: fontFamilies.regular,
    fontSize: 15,
    lineHeight: 22,
  },
});
