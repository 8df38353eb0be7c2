/*
 * Declares the two commands that produce an answer in written chat, a long text and a quiz
 * question, as data for the shared command table.
 */
import { inGroup } from "./commandDeclaration";

/**
 * The right choice travels as a line number counted from one, so "2" means the second line of
 * notes. Allowing a fifth choice means changing both the options and the wording of notes.
 */
export const ANSWER_COMMANDS = inGroup("answers", {
  "answer.write": {
    policy: "direct",
    summary:
      "Written chat only: a reply over about 200 words goes here, topic in text, one short sentence in message; the full answer streams. Never with other actions.",
    args: { text: { meaning: "The topic, in a few words.", required: true } },
  },
  "quiz.ask": {
    policy: "direct",
    summary:
      "Written chat only: multiple-choice quiz, one action per question, up to 5 per reply. From their material or dialogue.",
    args: {
      text: { meaning: "The question.", required: true },
      notes: { meaning: "2 to 4 choices, one per line, without letters.", required: true },
      value: {
        meaning:
          "The line number of the right choice in notes; solve the question first, then count the lines.",
        required: true,
        options: { "1": "First line.", "2": "Second line.", "3": "Third line.", "4": "Fourth line." },
      },
      criteria: { meaning: "Why it is right, naming the right choice, one short sentence." },
    },
  },
});
