/*
 * Shows the intention in the form its phase asks for: pills while asking, a field while writing,
 * and a ticket from then on. The typed text lives in the flow, so it outlasts a change from one
 * form to another.
 */
import { useEffect } from "react";
import { Keyboard } from "react-native";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { getAppActivity } from "@/platform/appState";
import { onKeyboardChange } from "@/platform/keyboard";
import { AnswerPill } from "../look/AnswerPill";
import { Entrance } from "../look/Entrance";
import { IntentionTicket } from "../scenes/IntentionTicket";
import type { AnswersProps } from "./choiceAnswers";
import { readyIntentionSet } from "./flowSteps";
import { IntentionField } from "./IntentionField";

const texts = appStrings.onboarding.intention;

/** The ready intentions, the field for one's own, or the one that was planted. */
export function IntentionAnswers({ flow, state, shown }: AnswersProps) {
  const { intention, intentionPhase } = state;
  // The function that onKeyboardChange returns is the effect's cleanup. The listener runs in each
  // phase, not only while the field is open.
  useEffect(
    () =>
      onKeyboardChange((phase) => {
        // The keyboard also goes when the app is left, in the middle of a word.
        if (phase === "didHide" && getAppActivity() === "active") flow.leaveField("keyboard");
      }),
    [flow],
  );

  // Planting comes first because dismissing the keyboard sets off the blur and hide handlers,
  // which must find the phase already moved on.
  function submit() {
    flow.plant(intention);
    Keyboard.dismiss();
  }

  if (intentionPhase === "writing") {
    return (
      <IntentionField
        onBlur={() => flow.leaveField("blur")}
        onChange={flow.typeIntention}
        onSubmit={submit}
        value={intention}
      />
    );
  }
  if (intentionPhase !== "asking") {
    return (
      <Entrance duration={380} rise={-space.sm}>
        <IntentionTicket intention={intention} tone="scene" />
      </Entrance>
    );
  }
  // The pill for an own intention takes the next order after the ready ones: with three of them,
  // 3.
  const ready = texts.ready[readyIntentionSet(state.goals)];
  return (
    <>
      {ready.map((label, order) => (
        <AnswerPill key={label} label={label} onPress={() => flow.plant(label)} order={order} shown={shown} />
      ))}
      <AnswerPill
        icon="pencil-outline"
        label={texts.own}
        onPress={flow.writeOwn}
        order={ready.length}
        quiet
        shown={shown}
      />
    </>
  );
}
