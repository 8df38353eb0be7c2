/*
 * Lays out the controls under the text field and decides which of them the present moment allows.
 * The toolbar combines the restricted rule, the kind of text being typed, parking, dictation and
 * the busy states of chat and cards flow. The control at its end is then one of three: submitting
 * cards material, saving a parked thought, or `SendOrCall`, which itself chooses between sending,
 * starting a call and ending one. They act through the chat context and keep no state of their
 * own.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { ATTACH_KINDS, type AttachKind } from "@/chat/attachments/attachKinds";
import { AttachMenu } from "@/chat/attachments/AttachMenu";
import { CardsActionPill } from "@/chat/cards/CardsActionPill";
import { CardsPasteButton } from "@/chat/cards/CardsPasteButton";
import { useChat, useChatRule } from "@/chat/host/ChatContext";
import { isRestricted, isUsedUp, momentOf } from "@/chat/host/chatRules";
import { chatTones } from "@/chat/look/chatTones";
import { SEND_BUTTON_SIZE, SendButton } from "@/chat/look/SendButton";
import { useAfterChange } from "@/companion/portrait/motions";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { AppButton } from "@/core/kit/AppButton";
import { DOUBLE_TAP_MS } from "@/core/kit/doubleTap";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { typedSourceOf } from "./composerField";
import { DictationButton } from "./DictationButton";
import { RoundButton } from "./RoundButton";

const texts = appStrings.smartWyla;
/**
 * Typed loosely so that any task key can be looked up; an unknown one gives undefined instead of a
 * type error.
 */
const taskNames: Partial<Record<string, string>> = texts.tools.taskNames;
const starters: Partial<Record<string, { title: string }>> = texts.starters;
const PICTURE_KINDS: readonly AttachKind[] = ["camera", "photos"];

/**
 * Also used by the inline rows in `ComposerArea`, so menu and rows offer the same kinds. Without
 * cards only the two picture kinds are left.
 */
export function useAttachKinds(): readonly AttachKind[] {
  return useSignal(useChat().sheet, (state) => state.cardsEnabled) ? ATTACH_KINDS : PICTURE_KINDS;
}

export function ComposerToolbar() {
  const { engine, composer, flow, scroll, attach, pickImage } = useChat();
  const kinds = useAttachKinds();
  const restricted = useChatRule(isRestricted);
  const isMaterial = useChatRule(typedSourceOf) !== null;
  const parking = useSignal(composer, (state) => state.parking);
  const isDictating = useSignal(composer, (state) => state.dictation !== "ready");
  const dictationRun = useSignal(composer, (state) => state.dictationRun);
  const isBusy = useSignal(engine.state, (chat) => chat.busy);
  const isFlowBusy = useSignal(flow.state, (state) => state.busy !== null);
  // A task with a `recoveryId` takes the attach menu away altogether, whereas a busy chat or flow
  // only disables it.
  const isRecovering = useSignal(flow.state, (state) => state.task?.recoveryId !== undefined);
  // The order of the last choice matters: typed material comes before parking, and parking before
  // dictation. So the cards pill stays visible but disabled during dictation, the park button
  // stays too, and only `SendOrCall` disappears until the phase is "ready".
  return (
    <View style={styles.toolbar}>
      {restricted || parking || isRecovering ? null : (
        <AttachMenu disabled={isBusy || isFlowBusy} kinds={kinds} onPick={attach} />
      )}
      <TaskTag />
      {restricted && !isMaterial && !parking ? (
        <>
          <RoundButton
            disabled={isBusy}
            icon="camera-outline"
            label={texts.tools.camera}
            onPress={() => pickImage(true)}
          />
          <RoundButton
            disabled={isBusy}
            icon="image-outline"
            label={texts.tools.attach}
            onPress={() => pickImage()}
          />
        </>
      ) : null}
      {isMaterial ? <CardsPasteButton flow={flow} /> : <View style={styles.room} />}
      {/* Words that were begun for one text never end in another. */}
      <DictationButton key={`${dictationRun}:${isMaterial}`} />
      {isMaterial ? (
        <CardsActionPill disabled={isDictating || isBusy} flow={flow} onSubmitted={scroll.toEnd} />
      ) : parking ? (
        <ParkButton />
      ) : isDictating ? null : (
        <SendOrCall />
      )}
    </View>
  );
}

function TaskTag() {
  const theme = useTheme();
  const tones = chatTones(theme);
  const { composer, cancelTask } = useChat();
  const parking = useSignal(composer, (state) => state.parking);
  const key = useSignal(composer, (state) => state.taskKey) ?? "";
  // Parking wins over a chosen task. Otherwise the name comes from the tools, then from the
  // starters, and a key known to neither shows no tag.
  const label = parking ? texts.parkMode : (taskNames[key] ?? starters[key]?.title);
  if (!label) return null;
  return (
    <Pressable
      aria-label={parking ? texts.cancelPark : texts.tools.cancelTask}
      hitSlop={8}
      onPress={cancelTask}
      role="button"
      style={({ pressed }) => [styles.tag, { backgroundColor: pressed ? tones.pressed : tones.fill }]}
    >
      <AppText numberOfLines={1} style={styles.tagLabel} variant="labelMedium">
        {label}
      </AppText>
      <Icon color={theme.colors.onSurfaceVariant} size={14} source="close" />
    </Pressable>
  );
}

function SendOrCall() {
  const { engine, composer, thread, send, talk } = useChat();
  // A picture alone is enough to send; spaces alone are not.
  const isEmpty = useSignal(composer, ({ text, pictures }) => text.trim() === "" && pictures.length === 0);
  const hasVoice = useSmartWyla((wyla) => wyla.voice);
  const isBlocked = useSmartWyla((wyla) => isUsedUp(wyla.usageBudget));
  const isBusy = useSignal(engine.state, (chat) => chat.busy);
  const isInCall = useSignal(engine.state, (chat) => chat.active);
  const hasCommands = useSignal(engine.state, (chat) => chat.supportsCommands);
  const isSending = useSignal(thread.state, (state) => state.isSending);
  // The call button comes up under the finger that has just pressed "send".
  const wasJustSent = useAfterChange(isEmpty, DOUBLE_TAP_MS, isEmpty);
  // Comes before the check for voice, so a running call can be ended even if voice is no longer
  // offered. Once something is typed, the send button takes this place and the call goes on.
  if (isEmpty && isInCall)
    return <RoundButton icon="phone-hangup" label={texts.end} look="quiet" onPress={engine.onEnd} />;
  if (isEmpty && hasVoice) {
    // Only a used-up budget changes the look to "quiet". The other reasons to disable are passing
    // ones and merely dim the button.
    return (
      <RoundButton
        disabled={isBlocked || isBusy || isSending || wasJustSent}
        icon="waveform"
        label={texts.startVoice}
        look={isBlocked ? "quiet" : "filled"}
        onPress={talk}
      />
    );
  }
  // Reached with content, or with an empty field when voice isn't offered; in that case the button
  // is shown disabled. A chat without command support can send only during a call: with text
  // typed, `supportsCommands` false and `active` false, it stays disabled.
  return (
    <SendButton
      blocked={isBlocked}
      disabled={isBlocked || isEmpty || isSending || (!hasCommands && !isInCall)}
      label={isBlocked ? texts.sendBlocked(appStrings.wylaUsageBudget.exhausted) : texts.send}
      onPress={send}
    />
  );
}

function ParkButton() {
  const { composer, park } = useChat();
  const isInFlight = useSignal(composer, (state) => state.isParkInFlight);
  // Waits for dictation to finish, so that a thought isn't saved while its words are still coming
  // in.
  const isReady = useSignal(composer, ({ text, dictation }) => text.trim() !== "" && dictation === "ready");
  // Changes only the accessibility label, which in a focus round also speaks of the return; the
  // visible text is the same.
  const isInRound = useChatRule(momentOf) === "focusRound";
  return (
    <AppButton
      accessibilityLabel={isInRound ? texts.parkSaveReturn : texts.parkSave}
      compact
      contentStyle={styles.park}
      disabled={!isReady || isInFlight}
      loading={isInFlight}
      mode="contained"
      onPress={park}
    >
      {isInFlight ? texts.parkSaving : texts.parkSave}
    </AppButton>
  );
}

/**
 * `park` takes its height from the send button, so the row keeps its height when one replaces the
 * other.
 */
const styles = StyleSheet.create({
  toolbar: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs },
  room: { flex: 1 },
  tag: {
    alignItems: "center",
    borderRadius: radius.pill,
    flexDirection: "row-reverse",
    flexShrink: 1,
    gap: 6,
    height: 32,
    paddingHorizontal: space.sm,
  },
  tagLabel: { flexShrink: 1 },
  park: { minHeight: SEND_BUTTON_SIZE, paddingHorizontal: space.xs },
});
