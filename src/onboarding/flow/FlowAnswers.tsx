/*
 * Chooses what the user can touch under the companion's line and wires it to the flow. The
 * reminder question is looked at first, then the finale, then the step, so a question laid over a
 * step takes the place of that step's answers. Nothing is remembered here: a press calls the flow,
 * the flow changes its state, and the next render chooses again. The footer makes its choice in
 * the same order, and the two must stay in step.
 */
import { StyleSheet } from "react-native";
import { packChipLabel } from "@/cards/packs/examUnits";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { SceneCardsDemo } from "../demos/SceneCardsDemo";
import { SceneShieldDemo } from "../demos/SceneShieldDemo";
import { ChoiceChips } from "../look/ChoiceChips";
import { Entrance } from "../look/Entrance";
import { onboardingSceneColors, sceneTextGlow } from "../look/sceneColors";
import { ScenePlanReady } from "../scenes/ScenePlanReady";
import { SceneReminder } from "../scenes/SceneReminder";
import { SceneWeekImpact } from "../scenes/SceneWeekImpact";
import { type AnswersProps, Exams, Goals, Horizons, StartUnits, Subjects } from "./choiceAnswers";
import { toDemoPreset } from "./demoCard";
import { placeOf, studies, studyOf } from "./flowSteps";
import { planOf } from "./flowTexts";
import { IntentionAnswers } from "./IntentionAnswers";

const texts = appStrings.onboarding;

/** What stands under the companion's line. */
export function FlowAnswers({ soundOn, ...props }: AnswersProps & { soundOn: boolean }) {
  // soundOn is split off so that the choice components get no more than the shared answer props;
  // Protection alone is given it back.
  const { flow, state, shown } = props;
  const { reminderAsk, finale, openingTexts, busy } = state;
  if (reminderAsk) {
    const { times, timeMinutes } = reminderAsk;
    return (
      <SceneReminder
        disabled={busy}
        onSelect={flow.pickTime}
        selected={timeMinutes}
        shown={shown}
        times={times}
      />
    );
  }
  if (finale) {
    // One pack is no choice, so nothing stands here then and the footer's button starts it. The
    // chips take a list, hence the pick wrapped in an array.
    return finale.picks.length > 1 ? (
      <ChoiceChips
        accessibilityLabel={texts.finale.chooseLabel}
        disabled={busy}
        items={finale.picks.map((pack) => ({ id: pack.id, label: packChipLabel(pack) }))}
        onPress={flow.pickPack}
        selected={[finale.pick.id]}
        shown={shown}
      />
    ) : null;
  }
  // There is no default branch: a step added to the type but not here would render nothing.
  switch (placeOf(state).step) {
    case "opening":
      return openingTexts ? (
        <Entrance delay={200} duration={420}>
          <AppText style={styles.subtitle}>{openingTexts.subtitle}</AppText>
        </Entrance>
      ) : null;
    case "goals":
      return <Goals {...props} />;
    case "exam":
      return <Exams {...props} />;
    case "subject":
      return <Subjects {...props} />;
    case "start":
      return <StartUnits {...props} />;
    case "horizon":
      return <Horizons {...props} />;
    case "intention":
      return <IntentionAnswers {...props} />;
    case "protection":
      return <Protection {...props} soundOn={soundOn} />;
    case "cards":
      return <Cards {...props} />;
    case "impact":
      return (
        <SceneWeekImpact intention={state.intention} memorize={studies(state.goals)} onBloom={flow.bloom} />
      );
    case "plan":
      // The fields of planOf become the scene's props by name, so a field renamed in one place
      // must be renamed in the other.
      return <ScenePlanReady {...planOf(state)} />;
  }
}

function Protection({ flow, state, soundOn }: AnswersProps & { soundOn: boolean }) {
  // Where the platform cannot block apps the demo is still shown, but with the other note under
  // it.
  const canBlockApps = useFocusProtection(({ nativeStatus }) => nativeStatus.platformAvailable);
  // The scene's own button leaves the step, which is why the footer has no label for protection.
  const { action, honest, honestUnavailable } = texts.protection;
  return (
    <SceneShieldDemo
      action={{ label: action, onPress: () => flow.leave("protection") }}
      honest={canBlockApps ? honest : honestUnavailable}
      intention={state.intention}
      locked={state.locked}
      onLock={flow.lock}
      soundOn={soundOn}
    />
  );
}

function Cards({ flow, state }: AnswersProps) {
  const { exams } = studyOf(state);
  const preset = state.demoPick ? toDemoPreset(state.demoPick.card) : undefined;
  // True when exams were chosen but no sample card of theirs was found. The note about sources and
  // the hint to drag then fill the gap; with a sample both are left out.
  const isBridged = exams.length > 0 && !preset;
  // Worked out even when it is not used: with no exam at all it holds the wording for several, and
  // isBridged keeps that off the screen.
  const sources = exams.length === 1 ? texts.exam.bridgeOne(exams[0]!.title) : texts.exam.bridgeMany;
  return (
    <SceneCardsDemo
      dragHint={isBridged ? texts.exam.dragHint : undefined}
      onFlip={flow.flipCard}
      onGrade={flow.keepCard}
      onUpload={flow.readFile}
      preset={preset}
      sourcesNote={isBridged ? sources : undefined}
    />
  );
}

const styles = StyleSheet.create({
  subtitle: {
    ...sceneTextGlow(),
    color: onboardingSceneColors.inkSoft,
    fontFamily: fontFamilies.regular,
    fontSize: 17,
    lineHeight: 28,
  },
});
