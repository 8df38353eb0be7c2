import type { PlayLine } from "@/companion/voice/companionVoice";
import { helpClip } from "./helpClip";
import type { WylaHelpCue, WylaPage } from "./helpCues";
import { markWylaHeard } from "./helpPreferences";

const INVITATION = "general_talk_invite";

/** What a page's help hands over to the chat. */
export interface WylaPageRequest {
  page: WylaPage;
  topics: { key: WylaHelpCue; label: string }[];
  greeting: string | null;
  overlay: boolean;
  stop(): void;
  /** Speaks the topic where it can, and answers its words. */
  explain(key: string): string | null;
}

/** It outlives the figure, and so goes by what was `heard` when the chat opened. */
export function explainInChat(cues: readonly WylaHelpCue[], heard: readonly string[], play: PlayLine) {
  const invites = !heard.includes(INVITATION);

  function say([cue, ...rest]: WylaHelpCue[]) {
    if (!cue) return;
    // The chat shows the words, so what is not heard is read.
    const markRead = () => [cue, ...rest].forEach(markWylaHeard);
    const options = { onFinished: () => say(rest), onUnheard: markRead };
    if (!play(helpClip(cue), false, false, () => markWylaHeard(cue), options)) markRead();
  }

  return (key: string): string | null => {
    const cue = cues.find((offered) => offered === key);
    if (!cue) return null;
    const lines: WylaHelpCue[] = invites ? [cue, INVITATION] : [cue];
    say(lines);
    return lines.map((line) => helpClip(line).transcript).join(" ");
  };
}
