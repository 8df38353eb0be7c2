/*
 * Draws the help figure for one place and decides what a tap on him does. A tap silences him if he
 * speaks; otherwise it says the word for the moment, opens the chat, opens the topic menu or
 * explains the topic, in that order. Speech and its written form both go through `say`, which
 * marks a line as explained once it has begun. All that is shown or spoken belongs to an occasion,
 * and is cleared when the place changes or the figure is no longer present.
 */
import { type RefObject, useEffect, useState } from "react";
import type { View } from "react-native";
import { ReadinessCompanion } from "@/companion/floating/ReadinessCompanion";
import type { Transcript } from "@/companion/speech/transcript";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import type { Clip } from "@/companion/voice/clip";
import { companionClip } from "@/companion/voice/companionClips";
import { appStrings } from "@/core/texts/appStrings";
import { explainInChat } from "./explainInChat";
import { helpClip } from "./helpClip";
import { isWylaChatTopic, isWylaHelpCue, type WylaHelpCue, type WylaHelpTopic, wylaPageOf } from "./helpCues";
import { markWylaHeard, useWylaHelpPreferences } from "./helpPreferences";
import type { HelpOffer, WylaHelpStore } from "./helpStore";
import { TopicMenu } from "./TopicMenu";
import { useExplanationRequest } from "./useExplanationRequest";
import { useHint, useIntroduction } from "./useIntroduction";
import { useWelcome } from "./useWelcome";
import { useWylaHelpVoice } from "./useWylaHelpVoice";

/** Until the user moves him. In a dialog he always stays there: it has its buttons where a page has none. */
const HOME = { side: "left", y: 1 } as const;
const texts = appStrings.wylaHelp;
const LABELS = {
  explains: { name: texts.help, hint: texts.hint },
  opensChat: { name: appStrings.smartWyla.open, hint: appStrings.smartWyla.pageTouchHint },
};

interface Props extends HelpOffer {
  store: WylaHelpStore;
  topic: WylaHelpTopic;
  visible: boolean;
  /** The claim's id; a dialog's help has none. */
  page?: string;
  pageView?: RefObject<View | null>;
  /** False while he only waits for the next page's claim. */
  claimed?: boolean;
}

/**
 * The welcome and the menu's question explain no place, so they are kept out of the heard list.
 */
function markExplained(cue: string) {
  if (cue !== "onboarding_welcome_wyla" && cue !== "general_choose_help_topic") markWylaHeard(cue);
}

/** The help's figure: he explains a place once, and from then on leads to the chat, where there is one. */
export function ActiveHelp(props: Props) {
  const { store, topic, visible, page, claimed = true } = props;
  const chat = useSmartWyla();
  const voice = useWylaHelpVoice(store);
  const { preferences, update } = useWylaHelpPreferences();
  const { heard, tuck } = preferences;
  const isInDialog = page === undefined;
  // An empty `topics` counts as none and falls back to the topic. Duplicates would give the menu
  // two rows with one key.
  const cues = [...new Set(props.topics?.length ? props.topics : [topic])].filter(isWylaHelpCue);
  const place = [topic, page, props.contextKey].join();
  const isPresent = visible && claimed;
  /** Whatever he has begun ends with it. */
  const occasion = isPresent ? place : null;
  const [shown, setShown] = useState<{ occasion: string | null; what: Transcript | "menu" } | null>(null);
  // Reset while rendering rather than in an effect, so that words from the last place are not
  // drawn at the new one.
  if (shown && shown.occasion !== occasion) setShown(null);
  const isMenuOpen = shown?.what === "menu";
  const transcript = shown && shown.what !== "menu" ? shown.what : null;
  // With the chat, which every later tap opens, he says it once in a visit.
  const [toldIn, setToldIn] = useState<string | null>(null);
  const wordOccasion = `${occasion}:${props.word}`;
  // The word has to wait until the topic is explained. With the chat it also gives way once told
  // on this occasion, and the next tap opens the chat.
  const word =
    props.word && heard.includes(topic) && !(chat.enabled && toldIn === wordOccasion) ? props.word : null;
  const opensChat = chat.enabled && !word && (isInDialog || isWylaChatTopic(topic) || heard.includes(topic));
  const { stop } = voice;
  // The cleanup silences him when the occasion changes or the figure unmounts.
  useEffect(() => (occasion === null ? undefined : stop), [occasion, stop]);

  const mayIntroduce = !isInDialog && !props.holdHint && !isWylaChatTopic(topic);
  const { isInviting, isHinting, hideHint, noteHint } = useIntroduction({
    topic,
    place,
    isPresent,
    mayIntroduce,
    heard,
  });
  const [suggestsTalk, suggestTalkIn] = useHint(isInDialog ? null : occasion);
  const takeWelcome = useWelcome(props.welcome);

  /** Aloud where that can be done, in writing otherwise. */
  function say(clip: Clip, onBegun: () => void) {
    // Serves both a voice that refuses at once and one that fails later. The time in the key makes
    // the same text, shown twice, a new transcript.
    function read() {
      const { transcript: text, duration } = clip;
      setShown({ occasion, what: { key: `${topic}:${Date.now()}`, text, duration } });
      onBegun();
    }
    setShown(null);
    const options = { onFinished: () => suggestTalkIn(occasion), onUnheard: read };
    if (voice.play(clip, false, false, onBegun, options)) return;
    stop();
    read();
  }

  // `markExplained` runs when the line begins, not at the tap, so a line that never starts isn't
  // counted as heard.
  const explain = (cue: WylaHelpCue) => say(helpClip(cue), () => markExplained(cue));
  useExplanationRequest(store, { cues, isInDialog, isReady: visible && voice.ready, explain });

  function openChat(greets: boolean) {
    // Speech and bubble end first, as the chat takes over; it gets `stop` and its own `explain`
    // for the same voice.
    stop();
    setShown(null);
    chat.openPage({
      page: wylaPageOf(topic),
      topics: cues.map((key) => ({ key, label: texts.topics[key] })),
      greeting: greets ? texts.transcripts.onboarding_welcome_wyla : null,
      overlay: isInDialog,
      stop,
      explain: explainInChat(cues, heard, voice.play),
    });
  }

  function answerTap() {
    hideHint();
    suggestTalkIn(null);
    // Comes before `takeWelcome`, so a tap that only silences him doesn't use up the greeting.
    if (voice.active) {
      stop();
      return markExplained(topic);
    }
    const greets = takeWelcome();
    if (word) say(companionClip(word), () => setToldIn(wordOccasion));
    else if (opensChat) openChat(greets);
    else if (cues.length > 1) {
      setShown({ occasion, what: "menu" });
      // The result can be ignored, because the menu already shows the question in writing.
      voice.play(helpClip("general_choose_help_topic"));
    } else if (isWylaHelpCue(topic)) explain(topic);
  }

  // A notice would compete with his speech, a transcript or the menu, so it is held back during
  // each of them.
  const isQuiet = !voice.active && shown === null;
  const notice = isHinting ? texts.firstHint : suggestsTalk && opensChat ? texts.talkHint : null;
  return (
    <>
      <ReadinessCompanion
        active={visible}
        invite={isInviting ? topic : null}
        labels={opensChat ? LABELS.opensChat : LABELS.explains}
        listenFirst={opensChat}
        notice={isQuiet ? notice : null}
        onNoticeShown={isHinting ? noteHint : undefined}
        onListen={answerTap}
        onPassPress={answerTap}
        onRead={answerTap}
        onTranscriptDone={() => {
          // Does for words that were read what `onFinished` does for words that were heard.
          setShown(null);
          suggestTalkIn(occasion);
        }}
        onMove={
          isInDialog
            ? undefined
            : (place) => void update((now) => ({ ...now, tuck: place })).catch(() => undefined)
        }
        pageView={props.pageView}
        peek={isInDialog ? HOME : (tuck ?? HOME)}
        placement="help"
        transcript={transcript}
        voice={voice}
      />
      {isMenuOpen ? (
        <TopicMenu
          cues={cues}
          isMuted={voice.muted}
          onChoose={explain}
          onClose={() => {
            setShown(null);
            stop();
          }}
        />
      ) : null}
    </>
  );
}
