/*
 * Shows the help under a marked answer: the note on a wrong pick, the written explanation and, for
 * a missed question, an explanation asked of the companion. The provider makes one explainer and
 * shares it by context, together with the id of the question being checked by the gate. Each
 * missed question reads its own entry in the explainer's states and turns from a button into a
 * note once the text is there. Without the provider the context is null and the companion's part
 * is simply absent.
 */
import { createContext, type PropsWithChildren, use, useState } from "react";
import { StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { pickedNote, type SheetQuestion } from "@/cards/selftests/selfTestSheet";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { usePricedLabel } from "@/companion/usage/usePricedLabel";
import { useWylaGate } from "@/companion/usage/useWylaGate";
import { answerMarkColors } from "@/core/look/colorSets";
import { radius, space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { useLatest } from "@/study/kit/useLatest";
import { useMounted } from "@/study/kit/useMounted";
import { useRowColors } from "@/study/rows/useRowColors";
import { CardText } from "@/study/text/CardText";
import { WylaNote } from "@/study/text/WylaNote";
import { createQuestionExplainer, type QuestionExplainer, questionExplainInput } from "./questionExplain";

const texts = selfTestStrings.answer;

/**
 * Null, the default as well as the value when the companion is unavailable, hides the ask button.
 */
const ExplainerContext = createContext<QuestionExplainer | null>(null);
/** The question whose explanation waits for the wallet. */
const CheckingContext = createContext<string | null>(null);

/** Inside it a missed question can be explained by the companion, where he is there. */
export function QuestionExplainProvider({ title, children }: PropsWithChildren<{ title: string }>) {
  // The gate's dialog is rendered by the provider, so however many questions stand inside, they
  // share one dialog and one check.
  const gate = useWylaGate();
  const getGate = useLatest(gate);
  const isMounted = useMounted();
  // The initialiser runs once per mount, so the explainer and its states outlive re-renders. The
  // title is the one from the first render, while the gate is read through getGate and so can be
  // the current one.
  const [explainer] = useState(() => createQuestionExplainer(title, getGate, isMounted));
  return (
    <ExplainerContext value={isCompanionAvailable() ? explainer : null}>
      <CheckingContext value={gate.checking}>{children}</CheckingContext>
      {gate.dialog}
    </ExplainerContext>
  );
}

export function useMarkColors() {
  return answerMarkColors[useTheme().dark ? "dark" : "light"];
}

interface Props {
  question: SheetQuestion;
  picked: number | null;
  passage: string | null;
  /** Inside a card, whose marked answers hold the note on the wrong pick already. */
  inset?: boolean;
}

/** Under a marked answer: why the pick is wrong, the test's explanation, and the companion's. */
export function SelfTestAnswerHelp({ question, picked, passage, inset = false }: Props) {
  // The canvas colours serve the explanation's box, the mark colours the box of the wrong pick.
  const { colors, canvas } = useRowColors();
  const { wrong } = useMarkColors();
  const explainer = use(ExplainerContext);
  const note = inset ? null : pickedNote(question, picked);
  // A skipped question has a null pick, which differs from the correct index, so it can be
  // explained as well. For a right pick this is false, and React renders nothing.
  const companion = explainer && picked !== question.correct && (
    <WylaExplanation
      explainer={explainer}
      questionId={question.id}
      onAsk={() => explainer.ask(question.id, questionExplainInput(question, picked, passage))}
    />
  );
  const surface = inset
    ? { backgroundColor: canvas.inset, borderColor: canvas.insetBorder }
    : { backgroundColor: canvas.card, borderColor: canvas.cardBorder };
  // The companion's part sits inside the explanation's box if the question has one, and otherwise
  // stands alone without a box.
  return (
    <>
      {note ? (
        <View style={[answerBox, { backgroundColor: wrong.surface, borderColor: wrong.edge }]}>
          <WhyWrongNote note={note} />
        </View>
      ) : null}
      {question.explain ? (
        <View style={[answerBox, layout.row, styles.explanation, surface]}>
          <Icon source="lightbulb-on-outline" size={20} color={colors.primary} />
          <View style={[layout.fill, layout.stack]}>
            <CardText variant="bodyMedium" text={question.explain} />
            {companion}
          </View>
        </View>
      ) : (
        companion
      )}
    </>
  );
}

/**
 * Brings no box of its own: here it is laid in answerBox, in MarkedQuestion under a line within
 * the block of the pick.
 */
export function WhyWrongNote({ note }: { note: string }) {
  return (
    <>
      <StudyText variant="labelLarge" style={{ color: useMarkColors().wrong.ink }}>
        {texts.whyNot}
      </StudyText>
      <CardText variant="bodyMedium" text={note} />
    </>
  );
}

function WylaExplanation({
  explainer,
  questionId,
  onAsk,
}: {
  explainer: QuestionExplainer;
  questionId: string;
  onAsk: () => void;
}) {
  // Undefined until something has been stored for this question, which shows the plain ask button.
  const state = useSignal(explainer.states, (states) => states[questionId]);
  const isBusy = useSignal(explainer.states, explainer.isBusy);
  const checking = use(CheckingContext);
  const askLabel = usePricedLabel(texts.ask);
  // Has to stay below all the hooks, since they must run in the same order on every render. Once
  // done, the note takes the button's place, so the question can't be asked again from here.
  if (state?.status === "done") return <WylaNote reportable text={state.text} />;
  // Covers both waits, the gate's check and the request. If "q1" is being checked, its button
  // shows the asking label, while that of "q2" keeps its own label and is only disabled.
  const isWorking = state?.status === "working" || checking === questionId;
  return (
    <View style={layout.tight}>
      <StudyText tone="error">{state?.status === "failed" && state.message}</StudyText>
      <StudyButton
        compact
        look="tonal"
        icon="star-four-points-outline"
        label={isWorking ? texts.asking : askLabel}
        busy={isWorking}
        disabled={isBusy || checking !== null}
        onPress={onAsk}
        style={layout.start}
      />
    </View>
  );
}

/**
 * MarkedQuestion uses it too. It has a border width but no colours, so each user adds a background
 * and a border colour.
 */
export const answerBox: ViewStyle = {
  borderRadius: radius.row,
  borderWidth: 1,
  gap: space.xxs,
  padding: space.sm,
};

const styles = StyleSheet.create({ explanation: { alignItems: "flex-start" } });
