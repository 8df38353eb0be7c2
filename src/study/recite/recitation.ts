import { ownEntry } from "@/cards/content/ownEntry";
import type { Card } from "@/cards/content/types";
import { keepRecitedGrade, saveRecitedGrades } from "@/cards/review/recitedGrades";
import type { ReviewGrade } from "@/cards/scheduling/fsrs";
import type { ById } from "@/cards/selftests/selfTestsRecord";
import type { Cards } from "@/cards/store/cards";
import { cardsAssistIssue, cardsAssistRefusal } from "@/companion/cards/cardsAssistIssue";
import { createAsker } from "@/companion/cards/createAsker";
import {
  getRecitation,
  startRecitation,
  stopRecitation,
  subscribeRecitation,
} from "@/companion/cards/recitationSession";
import type { WylaAccess } from "@/companion/usage/usageGate";
import type { WylaGate } from "@/companion/usage/useWylaGate";
import { createQueue } from "@/core/async/queue";
import { createShared } from "@/core/async/shared";
import { captureError } from "@/core/errors/captureError";
import { randomId } from "@/core/hash";
import { asFields, asString } from "@/core/parse";
import { changeFields, createSignal } from "@/core/state/signal";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cutText } from "@/core/texts/cutText";
import {
  createIntentionSpeechSession,
  type IntentionSpeechSession,
  type SpeechSessionState,
} from "@/intentions/speech/intentionSpeechSession";
import { normalizeVoiceText } from "@/intentions/speech/voiceText";
import { explanationOf, issueText, pictureFields } from "@/study/assist/assistRequests";
import { failure, type Notice } from "@/study/kit/NoticeBar";

export const MAX_RECITED_ANSWER = 1500;

const VERDICTS: ById<ReviewGrade> = { again: 1, hard: 2, good: 3 };

interface RecitationState {
  /** Null before it begins; the number of cards once it is over. */
  position: number | null;
  answer: string;
  grading: boolean;
  feedback: string | null;
  grades: ReadonlyMap<string, ReviewGrade>;
  dictation: SpeechSessionState["phase"];
}

/** The companion can grade only what he can read. */
export function canBeRecited(card: Card): boolean {
  return Boolean(
    (card.front || card.frontImage?.alt) && (card.kind === "cloze" || card.back || card.backImage?.alt),
  );
}

export type Recitation = ReturnType<typeof createRecitation>;

/** The user answers each card in their own words, and the companion suggests its grade. */
export function createRecitation(
  cards: readonly Card[],
  getCards: () => Cards,
  getGate: () => WylaGate,
  onNotice: (notice: Notice | null) => void,
) {
  const state = createSignal<RecitationState>({
    position: null,
    answer: "",
    grading: false,
    feedback: null,
    grades: new Map(),
    dictation: "ready",
  });
  /** A second save, after one that failed part of the way, must not grade these again. */
  const recorded = new Set<string>();
  const inTurn = createQueue();
  const ask = createAsker();
  let sitting = randomId();
  let isLeft = false;
  let speech: IntentionSpeechSession | null = null;
  let stopFollowing = () => {};

  function endDictation(): void {
    speech?.dispose();
    speech = null;
    changeFields(state, { dictation: "ready" });
  }

  function goTo(position: number): void {
    endDictation();
    changeFields(state, { position, answer: "", feedback: null });
  }

  function choose(cardId: string, grade: ReviewGrade): void {
    changeFields(state, { grades: new Map(state.get().grades).set(cardId, grade) });
    if (!recorded.has(cardId)) void keepRecitedGrade(cardId, grade);
  }

  /** A grade that he gives in a conversation counts like that of a sent answer: chosen, but not saved. */
  function followSuggestions(): () => void {
    let known = getRecitation()?.suggested;
    return subscribeRecitation(() => {
      const suggested = getRecitation()?.suggested;
      for (const [cardId, grade] of suggested ?? []) {
        if (known?.get(cardId) === grade) continue;
        choose(cardId, grade);
        const { position, feedback } = state.get();
        if (cards[position ?? -1]?.id !== cardId || feedback !== null) continue;
        endDictation();
        changeFields(state, { feedback: "" });
      }
      known = suggested;
    });
  }

  async function send(access = getGate().access()): Promise<void> {
    const { position, answer, grading, feedback } = state.get();
    const card = cards[position ?? -1];
    if (!card || grading || feedback !== null || !answer.trim()) return;
    endDictation();
    onNotice(null);
    changeFields(state, { grading: true });
    try {
      const asked = { card: { front: card.front, back: card.back }, ...pictureFields(card) };
      const reply = await ask({ mode: "grade", text: answer.trim(), sitting, ...asked }, access);
      getGate().applyUsage(reply);
      const grade = ownEntry(VERDICTS, asString(asFields(reply.result)?.verdict) ?? "");
      if (grade && !state.get().grades.has(card.id)) choose(card.id, grade);
      if (isLeft) recordLeft();
      changeFields(state, { grading: false, feedback: explanationOf(reply) });
    } catch (error) {
      changeFields(state, { grading: false });
      const issue = cardsAssistIssue(error);
      const text = issueText(issue);
      const again = (next: WylaAccess) => void send(next);
      if (issue === "balance") getGate().refused(getGate().points.recite, again, access);
      else if (!getGate().offerExtra(cardsAssistRefusal(error)?.dailyLimit, again, access) && text)
        onNotice(failure(text));
    }
  }

  /** Each is read when its turn comes: the user may have corrected it meanwhile. */
  function* unrecorded(): Generator<readonly [string, ReviewGrade]> {
    for (const { id } of cards) {
      const grade = state.get().grades.get(id);
      if (grade && !recorded.has(id)) yield [id, grade];
    }
  }

  /** Answers how many cards have their grade now. */
  const record = () =>
    inTurn(async () => {
      await saveRecitedGrades(unrecorded(), getCards().grade, (id) => recorded.add(id));
      return recorded.size;
    });

  /** Each grade was paid for, so those that nobody saved are kept, wherever the user has gone. */
  function recordLeft(): void {
    record().catch((error: unknown) =>
      captureError(error, {
        operation: "cards.recitation.save",
        safeMessage: "Could not save the grades of a recitation that was left",
      }),
    );
  }

  function start(): void {
    sitting = randomId();
    recorded.clear();
    startRecitation(cards.map(({ id, kind, front, back }) => ({ id, kind, front, back })));
    stopFollowing();
    stopFollowing = followSuggestions();
    changeFields(state, { grades: new Map() });
    goTo(0);
  }

  /** The grades of the recitation before it were paid for, too, and are saved first. */
  const saveAndStart = createShared(() =>
    record().then(
      () => isLeft || start(),
      () => onNotice(failure(cardsStrings.review.saveFailed)),
    ),
  );

  return {
    state,
    choose,
    send: () => void send(),
    type: (answer: string) => changeFields(state, { answer }),
    endDictation,

    /** In a call he may have heard the cards that follow, too. */
    next(): void {
      const heard = getRecitation()?.suggested;
      const from = (state.get().position ?? 0) + 1;
      const open = cards.slice(from).findIndex(({ id }) => !heard?.has(id));
      goTo(open < 0 ? cards.length : from + open);
    },

    begin: () =>
      getGate().gate(
        getGate().points.recite,
        () => void (state.get().grades.size > 0 ? saveAndStart() : start()),
        "recite",
      ),

    /** What is heard goes behind what was typed. */
    dictate(): void {
      if (state.get().dictation === "listening") return speech?.stop();
      endDictation();
      const base = state.get().answer;
      speech = createIntentionSpeechSession(({ phase, transcript, error }) => {
        const heard = normalizeVoiceText(transcript);
        const answer = cutText([base.trimEnd(), heard].filter(Boolean).join(" "), MAX_RECITED_ANSWER);
        changeFields(state, { dictation: phase, ...(heard && { answer }) });
        if (error && error !== "noSpeech")
          onNotice({ text: cardsStrings.recite.dictationFailed, tone: "info" });
      });
      speech.start();
    },

    async save(): Promise<number> {
      const count = await record();
      stopRecitation();
      return count;
    },

    /** An answer that is still being graded is saved once its grade has come. */
    close(): void {
      isLeft = true;
      endDictation();
      stopFollowing();
      stopRecitation();
      recordLeft();
    },
  };
}
