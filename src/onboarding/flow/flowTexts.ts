/*
 * Turns the flow state into words: the companion's line, the opening texts and the plan. Nothing
 * here changes the state, so the same state gives the same words. The line follows the overlay,
 * the step and the beats seen so far. The opening and the plan ask `welcomeText` for the server's
 * wording first and fall back to the app's own strings.
 */
import { examNames, examTotals } from "@/cards/packs/examSections";
import { startPacks } from "@/cards/packs/examUnits";
import { welcomeText } from "@/cards/packs/welcomeTexts";
import { appStrings } from "@/core/texts/appStrings";
import { onboardingRecordings, type RecordingId } from "../speech/onboardingRecordings";
import type { Beat, FlowState, Shelf } from "./flowState";
import { hasCardsPledge, placeOf, studies, studyOf } from "./flowSteps";

const texts = appStrings.onboarding;

interface FlowLine {
  /** Null while the companion says nothing. */
  text: string | null;
  /**
   * Set only on lines that `spoken` builds; a line put together from app strings has text alone.
   */
  speechId?: RecordingId;
  /** The longer of a step's two lines. */
  reserve?: string;
}

/** What the companion says at this moment. */
export function lineOf(state: FlowState): FlowLine {
  const { goals, reminderAsk, finale, demoPick } = state;
  const isNew = state.version === "new";
  const { splitExams, unit, areAllSubjects } = studyOf(state);

  function until(beat: Beat, ask: FlowLine, answer: FlowLine): FlowLine {
    // Length is counted in characters, and a tie keeps the question. Both lines need a text here,
    // since null would throw. The reserve is the same before and after the beat, so the switch
    // from one line to the other does not alter it.
    const reserve = answer.text!.length > ask.text!.length ? answer.text! : ask.text!;
    return { ...(state.beats.includes(beat) ? answer : ask), reserve };
  }

  // The overlays are tested before the step, and in the same order as in `placeOf`, because the
  // step beneath them stays current.
  if (reminderAsk)
    return { text: texts.reminder[reminderAsk.kind === "cards" ? "titleCards" : "titleFocus"] };
  if (finale)
    return { text: finale.picks.length > 1 ? texts.finale.choose(finale.unit.title) : texts.finale.ready };
  switch (placeOf(state).step) {
    case "opening":
      return { text: state.openingTexts?.title ?? null };
    case "goals":
      return spoken(isNew ? "welcomeV6" : "welcome");
    case "exam":
      return { text: texts.exam.ask };
    case "subject":
      // Only the first split exam is named, even when several were chosen.
      return { text: texts.subject.ask(splitExams[0]?.title ?? "") };
    case "start":
      return { text: areAllSubjects ? texts.start.askSubject : texts.start.ask };
    case "horizon":
      return { text: texts.horizon.ask(unit?.title ?? "") };
    case "intention": {
      const line = until("planted", spoken("intentionAsk"), spoken("intentionSprouted"));
      const isAsking = state.intentionPhase === "asking" || state.intentionPhase === "writing";
      // Between planting and the "planted" beat he is silent: the phase is "sprouting" or "seeded"
      // and the text is null. The reserve is still passed on, so the length of the coming line is
      // known during the silence.
      return isAsking || state.beats.includes("planted") ? line : { text: null, reserve: line.reserve };
    }
    case "protection":
      return until("protected", spoken("protectionAsk"), spoken("protection"));
    case "cards": {
      const ask = spoken(studies(goals) ? "cardsMemorize" : "cardsGeneral");
      if (!isNew) return until("kept", ask, spoken("cards"));
      // In the new flow the question carries no `speechId`, even when there is no pick and its
      // text falls back to the recording's transcript.
      return until(
        "kept",
        { text: demoPick ? texts.exam.demoAsk(demoPick.name) : ask.text },
        spoken("cardsV6"),
      );
    }
    case "impact":
      return spoken(hasCardsPledge(state) ? "impactCards" : "impact");
    case "plan":
      return spoken("planV6");
  }
}

function spoken(speechId: RecordingId): FlowLine {
  return { speechId, text: onboardingRecordings[speechId].transcript };
}

/** The server's wording where it has one. */
export function openingTextsOf({ exams, catalog }: Shelf): { title: string; subtitle: string } {
  const { opening } = texts;
  const given = catalog?.texts;
  // A catalog that is still loading (null) and one without exams (an empty list) both get the
  // wording without exams.
  if (!exams?.length) {
    return {
      title: welcomeText(given, "openingTitleNone") ?? opening.titleNone,
      subtitle: welcomeText(given, "openingSubtitleNone") ?? opening.subtitleNone,
    };
  }
  const { names, more } = examNames(exams);
  return {
    title: welcomeText(given, "openingTitleExams") ?? opening.titleExams,
    subtitle:
      welcomeText(given, "openingSubtitleExams", { exams: opening.examList(names, more) }) ??
      opening.subtitleExams(names, more),
  };
}

export function planOf(state: FlowState): { title: string; lines: string[]; note?: string } {
  const { plan } = texts;
  const given = state.shelf.catalog?.texts;
  const values = planValues(state);
  const ready = welcomeText(given, "studySubtitle", values) ?? readyLine(state);
  return {
    title: welcomeText(given, "studyHeadline", values) ?? planTitle(state),
    lines: [ready, plan.time],
    note: state.goals.includes("focus") ? plan.focus : undefined,
  };
}

/** What the server's wording of the plan may name. Without an exam there is neither a name nor a number. */
function planValues(state: FlowState): { exam: string; count: string } {
  const { exams, units } = studyOf(state);
  // The names come from the units as soon as there are any, and from the chosen exams until then.
  const { names, more } = examNames(units.length > 0 ? units : exams);
  // The set counts a pack once even if units share it: units with packs a, b and b, c add up the
  // cards of three packs, not four.
  const packIds = new Set(units.flatMap((unit) => unit.packIds));
  const packs = state.shelf.catalog?.packs.filter(({ id }) => packIds.has(id)) ?? [];
  const cards = packs.reduce((sum, { cardCount }) => sum + cardCount, 0);
  return { exam: texts.opening.examList(names, more), count: cards > 0 ? String(cards) : "" };
}

function planTitle(state: FlowState): string {
  const { exams, units } = studyOf(state);
  if (units.length > 1) return texts.plan.titleUnits(units.map(({ title }) => title));
  // Reached with one unit or none. A single unit gives the title; without units, a single chosen
  // exam does. Several exams without units fall through to the general titles.
  const only = units[0] ?? (exams.length === 1 ? exams[0] : null);
  if (only) return texts.plan.titleOne(only.title);
  return exams.length > 0 ? texts.plan.titleMany : texts.plan.titleNone;
}

function readyLine(state: FlowState): string {
  const { plan } = texts;
  const { catalog } = state.shelf;
  const { exams, units, unit } = studyOf(state);
  if (!catalog || exams.length === 0) return plan.readyNone;
  // With several units the sentence names the one to start with and then the others. `unit` is an
  // element of `units`, so comparing by identity leaves out just that one.
  if (unit && units.length > 1) {
    const others = units.filter((other) => other !== unit).map(({ title }) => title);
    return plan.readyStartMany(unit.title, others);
  }
  // Here there is at most one unit. If there is none, or it has no start pack, the text falls back
  // to the pack totals of the chosen exams.
  const first = unit && startPacks(catalog, unit, state.horizonAnswer)[0];
  if (first) {
    return state.horizonAnswer === "soon"
      ? plan.readySoon(first.title)
      : plan.readyAhead(unit.packIds.length, first.title);
  }
  const { packs } = examTotals(catalog, state.chosenExams);
  const { names, more } = examNames(exams, 2);
  // `names[0]` relies on the early return above, which has already dealt with an empty list of
  // exams.
  return exams.length === 1 ? plan.readyOne(names[0]!, packs) : plan.readyMany(names, more, packs);
}
