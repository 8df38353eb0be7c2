import { useEffect, useState } from "react";
import { ReadinessCompanion } from "@/companion/floating/ReadinessCompanion";
import type { Transcript } from "@/companion/speech/transcript";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { appStrings } from "@/core/texts/appStrings";
import { explainInChat } from "./explainInChat";
import { helpClip } from "./helpClip";
import { isWylaChatTopic, isWylaHelpCue, type WylaHelpCue, type WylaHelpTopic, wylaPageOf } from "./helpCues";
import { markWylaHeard, useWylaHelpPreferences } from "./helpPreferences";
import type { HelpOffer, WylaHelpStore } from "./helpStore";
import { TopicMenu } from "./TopicMenu";
import { useHint, useIntroduction } from "./useIntroduction";
import { useWelcome } from "./useWelcome";
import { useWylaHelpVoice } from "./useWylaHelpVoice";

const PEEK = { side: "left", y: 1 } as const;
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
  /** False while he only waits for the next page's claim. */
  claimed?: boolean;
}

function markExplained(cue: string) {
  if (cue !== "onboarding_welcome_wyla" && cue !== "general_choose_help_topic") markWylaHeard(cue);
}

/** The help's figure: he explains a place once, and from then on leads to the chat, where there is one. */
export function ActiveHelp(props: Props) {
  const { store, topic, visible, page, claimed = true } = props;
  const chat = useSmartWyla();
  const voice = useWylaHelpVoice(store);
  const { heard } = useWylaHelpPreferences().preferences;
  const isInDialog = page === undefined;
  const cues = [...new Set(props.topics?.length ? props.topics : [topic])].filter(isWylaHelpCue);
  const opensChat = chat.enabled && (isInDialog || isWylaChatTopic(topic) || heard.includes(topic));

  const place = [topic, page, props.contextKey].join();
  const isPresent = visible && claimed;
  /** Whatever he has begun ends with it. */
  const occasion = isPresent ? place : null;
  const [shown, setShown] = useState<{ occasion: string | null; what: Transcript | "menu" } | null>(null);
  if (shown && shown.occasion !== occasion) setShown(null);
  const isMenuOpen = shown?.what === "menu";
  const transcript = shown && shown.what !== "menu" ? shown.what : null;
  const { stop } = voice;
  useEffect(() => (occasion === null ? undefined : stop), [occasion, stop]);

  const mayIntroduce = !isInDialog && !props.holdHint && !isWylaChatTopic(topic);
  const { isInviting, isHinting, hideHint } = useIntroduction({
    topic,
    place,
    isPresent,
    mayIntroduce,
    heard,
  });
  const [suggestsTalk, suggestTalkIn] = useHint(isInDialog ? null : occasion);
  const takeWelcome = useWelcome(props.welcome);

  function read(cue: WylaHelpCue) {
    const { transcript: text, duration } = helpClip(cue);
    setShown({ occasion, what: { key: `${cue}:${Date.now()}`, text, duration } });
    markExplained(cue);
  }

  /** Aloud where that can be done, in writing otherwise. */
  function explain(cue: WylaHelpCue) {
    setShown(null);
    const options = { onFinished: () => suggestTalkIn(occasion), onUnheard: () => read(cue) };
    if (voice.play(helpClip(cue), false, false, () => markExplained(cue), options)) return;
    stop();
    read(cue);
  }

  function openChat(greets: boolean) {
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
    if (voice.active) {
      stop();
      return markExplained(topic);
    }
    const greets = takeWelcome();
    if (opensChat) openChat(greets);
    else if (cues.length > 1) {
      setShown({ occasion, what: "menu" });
      voice.play(helpClip("general_choose_help_topic"));
    } else if (isWylaHelpCue(topic)) explain(topic);
  }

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
        onListen={answerTap}
        onPassPress={answerTap}
        onRead={answerTap}
        onTranscriptDone={() => {
          setShown(null);
          suggestTalkIn(occasion);
        }}
        peek={PEEK}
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
