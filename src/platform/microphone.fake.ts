/*
 * Keeps a microphone permission in memory. Asking counts the question, awaits `answer` and makes
 * it the state that later checks return.
 */
import type { Microphone, MicrophonePermission } from "./microphone";

const GRANTED: MicrophonePermission = { granted: true, canAskAgain: true };

function createFakeMicrophone() {
  const fake = {
    current: GRANTED,
    /** What the user says when asked; a promise lets them take their time. */
    answer: GRANTED as MicrophonePermission | Promise<MicrophonePermission>,
    questions: 0,

    permission: async (): Promise<MicrophonePermission> => fake.current,
    async askPermission(): Promise<MicrophonePermission> {
      fake.questions += 1;
      // Until the answer settles, `permission` still gives the old state; a rejection leaves that
      // state in place.
      fake.current = await fake.answer;
      return fake.current;
    },
    reset() {
      fake.current = fake.answer = GRANTED;
      fake.questions = 0;
    },
  } satisfies Microphone & Record<string, unknown>;
  return fake;
}

export const microphone = createFakeMicrophone();
