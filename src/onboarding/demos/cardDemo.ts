import {
  cancelAnimation,
  Easing,
  makeMutable,
  ReduceMotion,
  withDelay,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { lightImpactFeedback, selectionFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import { changeFields, createSignal } from "@/core/state/signal";
import { alwaysEaseOut } from "@/onboarding/look/easeOut";
import { unskipped, whenDone } from "@/onboarding/scenes/sceneMotion";
import { CARD_DEMO_READING, type CardDemoGrade, type CardDemoLayout } from "./cardDemoModel";
import { turnCard } from "./turnCard";

const DROP_MS = 300;
const READY_PAUSE_MS = 600;
const FLIP_MS = 170;
const FLIGHT_MS = 640;

export interface CardDemoState {
  stage: "waiting" | "sending" | "reading" | "ready" | "card" | "flying" | "landed";
  side: "question" | "answer";
  /** The answer has been seen at least once. */
  answered: boolean;
  grade: CardDemoGrade | null;
}

export interface CardDemoCallbacks {
  /** The reading starts. */
  onUpload?(): void;
  /** The answer shows for the first time. */
  onFlip?(): void;
  /** The card has landed. */
  onGrade(grade: CardDemoGrade): void;
}

interface Owner extends CardDemoCallbacks {
  layout: CardDemoLayout;
  reduced: boolean;
}

export type CardDemo = ReturnType<typeof createCardDemo>;

/** Leads from the file to the graded card. Each step starts when the animation before it has ended. */
export function createCardDemo(startsAtCard: boolean, firstOwner: Owner) {
  const state = createSignal<CardDemoState>({
    stage: startsAtCard ? "card" : "waiting",
    side: "question",
    answered: false,
    grade: null,
  });
  /** They live on the animation thread; all but the drag's two run from 0 to 1. */
  const values = {
    dragX: makeMutable(0),
    dragY: makeMutable(0),
    /** The file is held. */
    lift: makeMutable(0),
    /** The file is over the zone. */
    over: makeMutable(0),
    /** The file vanishes into the zone. */
    sent: makeMutable(0),
    reading: makeMutable(0),
    /** The zone gives way to the cards. */
    morph: makeMutable(startsAtCard ? 1 : 0),
    turn: makeMutable(0),
    flight: makeMutable(0),
    /** Under reduced motion the card fades out and in instead of flying. */
    fade: makeMutable(1),
    trail: makeMutable(0),
    pulse: makeMutable(0),
  };
  let owner = firstOwner;
  let isOpen = true;
  let isTurning = false;

  /** An animation's end may already be on its way when the scene is removed. */
  const then = (step: () => void) => whenDone(() => isOpen && step());

  function drop() {
    if (!isOpen || state.get().stage !== "waiting") return;
    changeFields(state, { stage: "sending" });
    lightImpactFeedback();
    values.over.set(withTiming(1, { duration: 120 }));
    values.lift.set(withTiming(0, { duration: 120 }));
    if (!owner.reduced) {
      values.dragX.set(withTiming(0, alwaysEaseOut(DROP_MS)));
      values.dragY.set(withTiming(owner.layout.dropTravel, alwaysEaseOut(DROP_MS)));
    }
    const vanish = unskipped(owner.reduced ? 160 : DROP_MS, Easing.in(Easing.quad));
    values.sent.set(withTiming(1, vanish, then(startReading)));
  }

  function startReading() {
    changeFields(state, { stage: "reading" });
    owner.onUpload?.();
    const steps = CARD_DEMO_READING.map(({ to, ms }) =>
      withTiming(to, unskipped(ms), to === 1 ? then(showReady) : undefined),
    );
    values.reading.set(withSequence(ReduceMotion.Never, ...steps));
  }

  function showReady() {
    changeFields(state, { stage: "ready" });
    successFeedback();
    const entrance = withTiming(1, alwaysEaseOut(owner.reduced ? 220 : 440), then(showCard));
    values.morph.set(withDelay(READY_PAUSE_MS, entrance, ReduceMotion.Never));
  }

  function showCard() {
    changeFields(state, { stage: "card" });
  }

  function flip() {
    if (state.get().stage !== "card" || isTurning) return;
    lightImpactFeedback();
    if (owner.reduced) return showOtherSide();
    isTurning = true;
    turnCard(values.turn, FLIP_MS, showOtherSide, () => (isTurning = false));
  }

  function showOtherSide() {
    if (!isOpen) return;
    const { side, answered } = state.get();
    changeFields(state, { side: side === "question" ? "answer" : "question", answered: true });
    if (!answered) owner.onFlip?.();
  }

  function choose(grade: CardDemoGrade) {
    const { stage, answered } = state.get();
    if (stage !== "card" || !answered) return;
    selectionFeedback();
    changeFields(state, { stage: "flying", grade });
    const arrive = then(() => land(grade));
    if (owner.reduced) values.fade.set(withTiming(0, unskipped(140), arrive));
    else values.flight.set(withTiming(1, unskipped(FLIGHT_MS, Easing.inOut(Easing.cubic)), arrive));
  }

  function land(grade: CardDemoGrade) {
    changeFields(state, { stage: "landed" });
    lightImpactFeedback();
    // Under reduced motion the card has only faded out so far.
    values.flight.set(1);
    values.fade.set(withTiming(1, unskipped(180)));
    values.trail.set(withTiming(1, alwaysEaseOut(owner.reduced ? 200 : 460)));
    if (!owner.reduced) {
      const settle = withTiming(0, unskipped(360, Easing.out(Easing.quad)));
      values.pulse.set(withSequence(withTiming(1, alwaysEaseOut(160)), settle));
    }
    owner.onGrade(grade);
  }

  return {
    state,
    values,
    drop,
    flip,
    choose,
    update(next: Owner) {
      owner = next;
    },
    /** Answers the function that ends it. */
    open() {
      isOpen = true;
      return () => {
        isOpen = false;
        for (const value of Object.values(values)) cancelAnimation(value);
      };
    },
  };
}
