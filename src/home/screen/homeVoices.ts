interface VoiceRule {
  /** "rest": only while nothing runs. "front": during a session too. */
  when: "rest" | "front";
  /** Once shown it stays until it is done, as a dialog does; otherwise it gives way, as a card does. */
  stays: boolean;
}

/** What speaks up on home without being asked. One at a time, and an earlier row goes first. */
const HOME_VOICES = {
  welcome: { when: "rest", stays: true },
  commitmentNotice: { when: "front", stays: true },
  whatsNew: { when: "rest", stays: true },
  thoughtReview: { when: "front", stays: true },
  booster: { when: "front", stays: true },
  campaign: { when: "rest", stays: true },
  reminderOffer: { when: "rest", stays: false },
  updateCard: { when: "rest", stays: false },
  reviewPrompt: { when: "front", stays: false },
  pageHelp: { when: "front", stays: false },
} satisfies Record<string, VoiceRule>;

export type HomeVoice = keyof typeof HOME_VOICES;

interface HomeScene {
  isInFront: boolean;
  isAtRest: boolean;
  /** A dialog or sheet is open. */
  isCovered: boolean;
  isMenuOpen: boolean;
}

export function staysOnceShown(voice: HomeVoice): boolean {
  return HOME_VOICES[voice].stays;
}

/** Which of those that have something to say may show; `staying` is the one that has begun and stays. */
export function chooseHomeVoice(
  waiting: readonly HomeVoice[],
  staying: HomeVoice | null,
  { isInFront, isAtRest, isCovered, isMenuOpen }: HomeScene,
): HomeVoice | null {
  if (!isInFront) return null;
  if (staying && waiting.includes(staying)) return staying;
  if (isCovered) return null;
  const voices = Object.keys(HOME_VOICES) as HomeVoice[];
  const next = voices.find(
    (voice) => waiting.includes(voice) && (isAtRest || HOME_VOICES[voice].when === "front"),
  );
  return next && !(isMenuOpen && staysOnceShown(next)) ? next : null;
}
