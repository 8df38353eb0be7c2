/*
 * Declares the commands for study cards: their policy, the instructions the service reads, and
 * their arguments. The entries are plain data that inGroup stamps with the group "cards"; limits
 * and options take effect only through whoever reads the table. The texts lean on each other:
 * cards.draft sends requests for more than 6 cards, or lesson material, to cards.prepare, and
 * several ids must come from the lists the context gives under cards.cards, cards.decks and
 * cards.subjects. A renamed command or changed limit therefore has to be followed through the
 * other summaries too.
 */
import { cardsStrings } from "@/core/texts/cardsStrings";
import { inGroup, type CommandNote } from "./commandDeclaration";
import { DATE, ON, TIME } from "./sharedArguments";

/**
 * Shared by cards.refine and cards.explain, which both work on an existing card. "as const" keeps
 * required as the literal true; without it the type would widen to boolean, which
 * ArgumentDeclaration does not accept. The other commands spell out their own id because it means
 * something else there: a deck or chapter in cards.review, a destination or the card to split in
 * cards.draft, an operation in cards.revert.
 */
const CARD_ID = { meaning: "A card id from cards.cards.", required: true } as const;
/**
 * The scope of cards.prepare and cards.draft, where a new deck can arise. It is not required, so
 * the service may leave the subject out. cards.subject declares its own scope instead, because
 * there "free" is allowed only when moving decks. With no literal true in it, this object needs no
 * "as const" to fit the declaration type.
 */
const SUBJECT = { meaning: "New deck's subject: cards.subjects id or free." };
/**
 * Taken from the card editor's strings, so the label quoted to the service is the one the editor's
 * texts use. It is inserted when the module loads, into the value argument of cards.draft and the
 * summary of cards.explain; rewording the label also rewords both instructions.
 */
const EXPLANATION_LABEL = cardsStrings.editor.fromWyla;

/**
 * Argument names come from a fixed set, so one name carries different meanings: target is a card
 * count from 1 to 200 in cards.prepare, a daily pace from 0 to 300 in cards.study, and a card
 * version in cards.draft and cards.refine. In cards.study zero and omission differ: budgetMinutes
 * 0 removes the budget, while leaving it out keeps the old one, so min must stay 0. cards.grade
 * waits for the student on screen and cards.revert is the app's own; the rest may run unasked.
 * Only cards.prepare ends a call.
 */
export const CARD_COMMANDS = inGroup("cards", {
  "cards.reminder": {
    policy: "direct",
    summary:
      "Explicit requests only: set the single daily reminder for learned due cards, never per-deck or as a suggestion. Omitted values stay unchanged; initial time is 1200 (20:00). Require enabled or time. Permission is on screen; refusal/failure is not success. Pauses after seven unopened due days, resumes on opening, defers during focus/breaks.",
    args: {
      enabled: { meaning: "true to enable, false to disable. Omit to keep its current state." },
      time: TIME,
    },
  },
  "cards.prepare": {
    policy: "direct",
    endsConversation: true,
    summary:
      "Turn provided material into cards, including requests for more than 6 cards, in ONE action. From our conversation: key=text, value=dialogue, id=the exact dialogue row ids containing the requested material; the app reads their full local text and starts generation under its usage gates. Resolve the requested explanation/topic, not automatically the latest reply. If ambiguous or unavailable, ask one question; never invent material. target is the requested count, not a default: aim for it only if distinct ideas suffice, never pad or duplicate. Without a count cover distinct ideas (usually 3..6 for a short explanation). Lesson in the current message: value=message. Other sources open preparation for the student to start; PDF up to 20 pages. Topic only: offer packs or ask for material. Keep existing preparation; claim no drafts before results.",
    args: {
      key: {
        meaning: "Source if specified; omit to let the user choose.",
        options: {
          text: "Lesson text.",
          youtube: "YouTube link with available captions; no audio/video analysis.",
          pdf: "PDF file.",
          photo: "Page photo.",
        },
      },
      value: {
        meaning: "Material already given.",
        options: {
          message: "In the current user message.",
          dialogue: "In the named rows of the current dialogue; starts generation with usage safeguards.",
        },
      },
      id: {
        meaning:
          "Required with value=dialogue: 1..8 exact dialogue row ids, comma-separated. Select only the requested material; never a receipt. Otherwise omit.",
      },
      target: {
        meaning:
          "Requested card count; omit for one per distinct idea. Never silently reduce a larger request to 6.",
        min: 1,
        max: 200,
      },
      scope: SUBJECT,
    },
  },
  "cards.review": {
    policy: "direct",
    summary:
      "Open a nonempty available deck/chapter. Today follows its daily exam/time plan (first-pass coverage, not mastery). Free previews without learning, history or schedule changes; student chooses next/repeat. More learns extra new cards. Never grade free practice or widen chapter scope.",
    args: {
      id: { meaning: "A deck id or a chapter id from cards.decks.", required: true },
      value: {
        meaning: "Review mode.",
        required: true,
        options: {
          today: "Daily study target.",
          free: "Available cards, no rescheduling.",
          more: "Up to 7 extra new cards.",
        },
      },
    },
  },
  "cards.study": {
    policy: "direct",
    summary:
      "Explicit study edits; omissions stay. The exam date sets a countdown and drives the plan (the pace from the date, and the reviews before the exam); a daily pace of new cards applies while no date is set. Budget includes reviews, permits continuing, promises no mastery. Work with the cards and chapters that the context marks available, report gaps in the scope and never claim full exam coverage. Keep the chosen scope, the FSRS state and the history. No options opens customization.",
    args: {
      id: { meaning: "Available deck id from cards.decks.", required: true },
      date: { meaning: "Exam day; omit to keep. All decks of its subject get it too." },
      clear: {
        meaning: "Remove; not with date.",
        options: { date: "Clear exam (whole subject too), keep spaced repetition." },
      },
      budgetMinutes: {
        meaning: "Whole daily minutes, 1..1440 (15h = 900); zero removes budget.",
        min: 0,
        max: 1440,
      },
      target: {
        meaning: "New cards a day while no exam date is set, 1..300; zero removes it; default 15.",
        min: 0,
        max: 300,
      },
      value: {
        meaning: "New-card ordering.",
        options: { sequence: "Content creation order.", chapters: "Proportional coverage across chapters." },
      },
      key: {
        meaning: "Order inside each review/free-practice batch; due cards stay chosen by priority.",
        options: {
          mixed: "Changes every day (default).",
          sequence: "Creation order, for sequences such as verses or steps.",
        },
      },
      text: {
        meaning:
          "Available chapter ids, comma-separated; __loose__ for unfiled cards, all for every chapter. At least one must remain.",
      },
    },
  },
  "cards.enable": {
    policy: "direct",
    summary: `Show or hide the optional cards tab («${cardsStrings.title}»). When cards.offerAvailable=true, cards.tabEnabled=false and the user mentions an exam, studying or memorizing, you may suggest cards.enable once with intent=suggestion; never repeat it after a refusal.`,
    args: { enabled: ON },
  },
  "cards.draft": {
    policy: "direct",
    summary:
      "One draft, approved by the student: a card they dictate, or a small set from this dialogue (usually 3..6 if no count, fewer if fewer ideas). Respect an explicit count; never pad or duplicate; explain any shortfall. More than 6 or lesson material: ONE cards.prepare action with the material and requested count, never truncate to 6 or ask the student to copy it. Split via card id + target version; never split picture cards.",
    args: {
      text: { meaning: "Question; cloze hides words in {{double braces}}.", required: true },
      notes: { meaning: "Answer; null for cloze." },
      criteria: { meaning: "Optional hint." },
      value: {
        meaning: `Optional explanation you add beyond the material, shown as «${EXPLANATION_LABEL}».`,
      },
      key: { meaning: "Shared batch title." },
      kind: {
        meaning: "Card type.",
        options: { basic: "Question and answer.", cloze: "Fill in the hidden words." },
      },
      id: { meaning: "Deck/chapter destination, or source card id for a split." },
      target: { meaning: "The split card's version." },
      scope: SUBJECT,
    },
  },
  "cards.subject": {
    policy: "direct",
    summary:
      "Manage subjects (cards.subjects). Create and move = ONE create with id. Moves only own decks (cards.decks own=true); packs stay with their exam.",
    args: {
      key: {
        meaning: "Change.",
        required: true,
        options: {
          create: "New subject named text; optional date; id puts decks in it.",
          date: "Set date, or clear=date, for scope.",
          rename: "Rename custom scope to text.",
          move: "Put decks id in scope.",
        },
      },
      scope: { meaning: "cards.subjects id; free only with move." },
      text: { meaning: "Subject name, max 60 chars." },
      date: DATE,
      clear: { meaning: "With key=date.", options: { date: "Remove the exam day." } },
      id: { meaning: "Own deck ids, comma-separated." },
    },
  },
  "cards.refine": {
    policy: "direct",
    summary:
      "Improve text only; pictures stay (null for a picture-only side). A concurrent student edit wins; yours becomes an alternative.",
    args: {
      id: CARD_ID,
      target: { meaning: "The card's version from context.", required: true },
      text: { meaning: "Improved front." },
      notes: { meaning: "Improved back." },
      criteria: { meaning: "Improved hint." },
    },
  },
  "cards.explain": {
    policy: "direct",
    summary: `Save a short explanation on a card as «${EXPLANATION_LABEL}».`,
    args: { id: CARD_ID, text: { meaning: "The explanation.", required: true } },
  },
  "cards.grade": {
    policy: "on_screen",
    summary:
      "Only while cards.recitation is in the context: grade the card just recited, with intent=suggestion; the student confirms or changes it on screen.",
    args: {
      id: { meaning: "The recited card id.", required: true },
      value: {
        meaning: "How it was recalled.",
        required: true,
        options: {
          again: "Not recalled.",
          hard: "Recalled with difficulty or a hint.",
          good: "Recalled clearly.",
        },
      },
    },
  },
  "cards.revert": {
    policy: "internal",
    summary: "The app's own undo of a card change.",
    args: { id: { meaning: "The card operation id.", required: true } },
  },
});

/**
 * A rule for the whole group, kept apart from the summaries because it concerns asking, explaining
 * and grading alike. A side may hold only a picture, so empty text with frontImage=true still
 * means there is something on the front. It has to agree with cards.refine, which takes null for a
 * picture-only side, and with cards.draft, which refuses to split picture cards. If a command that
 * changes pictures is added, the last sentence becomes false.
 */
export const CARD_NOTES: CommandNote = {
  group: "cards",
  text: "frontImage/backImage=true in cards.cards or cards.recitation marks an unseen picture; empty text is not an empty side. frontImageText/backImageText describes it: use it to ask, explain and grade, never claim to see it. Without it never describe the picture. No command adds or removes a picture.",
};
