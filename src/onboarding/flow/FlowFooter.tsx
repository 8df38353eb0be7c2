/*
 * Decides what stands at the foot of the screen and draws it. footerOf turns the flow's state into
 * labels and callbacks, or null where a step has no footer, and FlowFooter renders that result
 * without looking at the flow. Keeping them apart lets the caller leave the footer out before
 * anything is mounted. The reminder goes before the finale and the finale before the step, as it
 * does for the answers.
 */
import { StyleSheet } from "react-native";
import { examNames } from "@/cards/packs/examSections";
import { AppText } from "@/core/look/AppText";
import { FittedText } from "@/core/look/FittedText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { Entrance } from "../look/Entrance";
import { InPlace } from "../look/InPlace";
import { SceneAction, type SceneActionProps } from "../look/SceneAction";
import { onboardingSceneColors as colors, sceneTextGlow } from "../look/sceneColors";
import { SceneLink } from "../look/SceneLink";
import type { Flow } from "./createFlow";
import type { FlowState, Step } from "./flowState";
import { canLeaveStep, hasCardsPledge, placeOf, studyOf } from "./flowSteps";

const texts = appStrings.onboarding;

/** The other steps lead on by a pill, or by their scene's own button. */
const ACTION_LABELS: Partial<Record<Step, string>> = {
  opening: texts.opening.start,
  goals: texts.goals.next,
  exam: texts.exam.next,
  subject: texts.subject.next,
  intention: texts.intention.next,
  cards: texts.protection.action,
  impact: texts.cards.action,
  plan: texts.plan.action,
};

interface Footer {
  closing?: string;
  pledge?: string;
  /**
   * disabled is left out of the type because FlowFooter sets it from isActionShown.
   */
  action: Omit<SceneActionProps, "disabled">;
  /**
   * Left out means shown, which is what the reminder and the finale rely on.
   */
  isActionShown?: boolean;
  footnote?: { text: string; isFailure: boolean };
  /**
   * Disabled while the action is loading, so that no second way out can be taken meanwhile.
   */
  link?: { label: string; onPress: () => void };
}

export function footerOf(flow: Flow, state: FlowState, onRestore?: () => void): Footer | null {
  const { reminderAsk, finale, busy } = state;
  // Shared by the buttons that can end the flow. Without as const the haptic would widen to string
  // and no longer fit the action's type.
  const final = { loading: busy, haptic: "none" } as const;
  if (reminderAsk) {
    const label = texts.reminder.action(texts.reminder.time(reminderAsk.timeMinutes));
    return {
      action: { ...final, label, onPress: flow.allowReminder },
      link: { label: texts.reminder.later, onPress: flow.remindLater },
    };
  }
  if (finale) {
    const { unit, picks, pick, failure } = finale;
    // With several packs the chips above already name them, so the short label is enough.
    const label = picks.length > 1 ? texts.finale.actionShort : texts.finale.action(unit.title);
    // Without a failure this is null and the footnote falls back to the picked pack's title. A
    // lost connection has its own text; other failures share one.
    const trouble = failure && texts.finale[failure === "connection" ? "offline" : "failed"];
    // One test on any pack of the unit is enough. A missing catalog or list of tests gives
    // undefined, and the link then leads to browsing.
    const hasTest = state.shelf.catalog?.tests?.some(({ packId }) => unit.packIds.includes(packId));
    return {
      action: { ...final, label, onPress: flow.startFirstCards },
      footnote: { text: trouble ?? texts.finale.pack(pick.title), isFailure: failure !== null },
      link: hasTest
        ? { label: texts.finale.tryTest, onPress: flow.tryTest }
        : { label: texts.finale.browse, onPress: flow.browse },
    };
  }

  const { step, isLast } = placeOf(state);
  const label = ACTION_LABELS[step];
  // start, horizon and protection have no label and so no footer. The intention gets one only when
  // seeded; before that its own pills or field carry it on.
  if (!label || (step === "intention" && state.intentionPhase !== "seeded")) return null;
  const { names, more } = examNames(state.offeredExams ?? [], 1);
  // The offered exams are named only to someone outside the study flow, and not before a card has
  // been graded. With no offered exam there is no first name, and the note is left out.
  const namesPacks = step === "cards" && state.cardGraded && !studyOf(state).isStudyFlow;
  // On any step but the last, isLast is false and spreading it adds nothing. leave is told the
  // step it was pressed on, so a late second press names the old step and not the one that has
  // come since.
  return {
    closing: namesPacks && names[0] ? texts.cards.examPacks(names[0], more) : undefined,
    pledge: step === "impact" ? texts.cards[hasCardsPledge(state) ? "cardsPledge" : "pledge"] : undefined,
    action: { ...(isLast && final), label, onPress: () => flow.leave(step) },
    isActionShown: canLeaveStep(state),
    link: step === "opening" && onRestore ? { label: texts.goals.restore, onPress: onRestore } : undefined,
  };
}

/**
 * A button that is not shown is disabled too, so it cannot be pressed while its place is kept.
 * disabled comes after the spread in order to win over it.
 */
export function FlowFooter({ closing, pledge, action, isActionShown = true, footnote, link }: Footer) {
  return (
    <Entrance duration={320} style={styles.footer}>
      {closing ? (
        <Entrance delay={420} duration={320}>
          <FittedText minimumFontScale={0.8} style={styles.note}>
            {closing}
          </FittedText>
        </Entrance>
      ) : null}
      {pledge ? (
        <AppText role="heading" style={styles.pledge}>
          {pledge}
        </AppText>
      ) : null}
      <InPlace shown={isActionShown}>
        <SceneAction {...action} disabled={!isActionShown} />
      </InPlace>
      {footnote ? (
        <AppText
          aria-live="polite"
          numberOfLines={2}
          style={[styles.note, footnote.isFailure && styles.failure]}
        >
          {footnote.text}
        </AppText>
      ) : null}
      {link ? <SceneLink {...link} disabled={action.loading} /> : null}
    </Entrance>
  );
}

const styles = StyleSheet.create({
  footer: { gap: space.xs },
  pledge: {
    ...sceneTextGlow(),
    color: colors.ink,
    fontFamily: fontFamilies.bold,
    fontSize: 17,
    lineHeight: 26,
    textAlign: "center",
  },
  note: {
    color: colors.inkQuiet,
    fontFamily: fontFamilies.regular,
    fontSize: 14,
    lineHeight: 21,
    textAlign: "center",
  },
  failure: { color: colors.ink, fontFamily: fontFamilies.medium },
});
