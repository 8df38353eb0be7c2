import { ScrollView, StyleSheet, View } from "react-native";
import { useWylaCardsShelf } from "@/chat/cards/useWylaCardsShelf";
import { ComposerArea } from "@/chat/composer/ComposerArea";
import { VoiceBar } from "@/chat/composer/VoiceBar";
import { WYLA_CHAT_HEADER_HEIGHT } from "@/chat/look/WylaChatHeader";
import { ChatThread, UNDER_HEADER } from "@/chat/thread/ChatThread";
import { useWylaRecordedLowVolume } from "@/companion/help/useWylaHelpVoice";
import { space } from "@/core/look/theme";
import { changeFields, useSignal } from "@/core/state/signal";
import { SpeechVolumeHint } from "@/readiness/guidance/SpeechVolumeHint";
import { ThoughtVaultSheet } from "@/readiness/review/ThoughtVaultSheet";
import { useChat, useChatRule } from "./ChatContext";
import { ChatHeader } from "./ChatHeader";
import type { ChatParts } from "./chatParts";
import { isRestricted } from "./chatRules";
import { ConsentView } from "./ConsentView";
import { ReplyDialogs } from "./ReplyDialogs";
import { StripLine } from "./StripLine";
import { UnreadableTalk } from "./UnreadableTalk";

/** The conversation, or in its place the kept thoughts or the terms. */
export function ChatView() {
  const { engine, sheet } = useChat();
  const vaultOpen = useSignal(sheet, (state) => state.vaultOpen);
  const consent = useSignal(sheet, (state) => state.consentRequest);
  const isOnCardsPage = useSignal(engine.state, (chat) => chat.page?.page === "cards");
  const dueCards = useWylaCardsShelf(!isOnCardsPage);
  const isTalking = useChatRule(showsVoiceBar);
  const isVolumeLow = useWylaRecordedLowVolume();
  const showsThread = !vaultOpen && !consent;
  return (
    <>
      <View style={styles.body}>
        <ChatHeader />
        {showsThread ? <ChatThread dueCards={dueCards} /> : null}
        {consent && !vaultOpen ? <ConsentView kind={consent.kind} /> : null}
        {vaultOpen ? (
          <ScrollView contentContainerStyle={styles.vault}>
            <ThoughtVaultSheet
              embedded
              onDismiss={() => changeFields(sheet, { vaultOpen: false })}
              showClose
              visible
            />
          </ScrollView>
        ) : null}
        <View style={styles.hint}>
          <SpeechVolumeHint visible={isVolumeLow} />
        </View>
      </View>
      {showsThread ? (
        <UnreadableTalk>
          <StripLine />
        </UnreadableTalk>
      ) : null}
      {showsThread ? isTalking ? <VoiceBar /> : <ComposerArea /> : null}
      <ReplyDialogs />
    </>
  );
}

function showsVoiceBar(parts: ChatParts): boolean {
  const { active, status } = parts.engine.state.get();
  // Without commands, a message can be sent only into a running call.
  if (active && isRestricted(parts) && parts.composer.get().writing) return false;
  return active || status === "connecting";
}

const styles = StyleSheet.create({
  body: { flex: 1 },
  vault: { paddingHorizontal: space.gutter, paddingTop: UNDER_HEADER },
  hint: { left: 0, position: "absolute", right: 0, top: WYLA_CHAT_HEADER_HEIGHT },
});
