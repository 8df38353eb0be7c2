/*
 * Lays out the foot of the chat while a call runs: the face, a line of words beside a level meter,
 * and buttons to mute, switch to writing or end. The parts share one engine, taken from the chat
 * context, which they read through two signals, state and levels, and steer through its callbacks.
 * Sound levels are read only in Stage and Level, which keeps that subscription out of the
 * component that holds the buttons.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useChat } from "@/chat/host/ChatContext";
import { GLAD_MS } from "@/chat/host/ChatHeader";
import { useStatusLine } from "@/chat/host/useStatusLine";
import { WylaFace } from "@/chat/look/WylaFace";
import { wylaAuraState } from "@/companion/portrait/aura";
import { useAfterChange } from "@/companion/portrait/motions";
import { AppButton } from "@/core/kit/AppButton";
import { DoubleTapGuard, useDoubleTapGuard } from "@/core/kit/DoubleTapGuard";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { RoundButton } from "./RoundButton";
import { VoiceBars } from "./VoiceBars";

const texts = appStrings.smartWyla;
const FACE_SIZE = 104;

/** The foot of the chat during a call. His face stands here, where a long thread cannot carry it away. */
export function VoiceBar() {
  const { colors } = useTheme();
  const { engine, turnToWriting } = useChat();
  const isListening = useSignal(engine.state, (chat) => chat.status === "listening");
  const muted = useSignal(engine.state, (chat) => chat.muted);
  // Called in every render, as hooks must be, though its result is shown only when the chat is not
  // listening. It may be null, and then the words stay blank.
  const line = useStatusLine();
  // "End" comes up under the finger that has just begun the call.
  const isGuarded = useDoubleTapGuard(true);
  // Shown only while listening. Mute takes precedence there, so the user is not invited to speak
  // into a muted microphone.
  const invitation = muted ? texts.microphoneMuted : texts.line.speakNow;
  return (
    <View style={styles.bar}>
      <Stage />
      <View style={styles.line}>
        <Level />
        <AppText
          numberOfLines={2}
          style={[styles.words, { color: colors.onSurfaceVariant }]}
          variant="bodyMedium"
        >
          {isListening ? invitation : line?.text}
        </AppText>
      </View>
      <View style={styles.controls}>
        <RoundButton
          icon={muted ? "microphone-off" : "microphone-outline"}
          label={muted ? texts.unmuteMicrophone : texts.muteMicrophone}
          look={muted ? "filled" : "quiet"}
          onPress={engine.onMute}
        />
        <AppButton
          accessibilityLabel={texts.writeInstead}
          contentStyle={styles.write}
          icon="keyboard-outline"
          mode="outlined"
          onPress={turnToWriting}
        >
          {texts.writeInstead}
        </AppButton>
        <AppButton mode="outlined" onPress={() => void engine.onEnd()} textColor={`${colors.error}D9`}>
          {texts.end}
        </AppButton>
      </View>
      {isGuarded ? <DoubleTapGuard /> : null}
    </View>
  );
}

/**
 * The face doubles as the interrupt button. It accepts a press only while the status is
 * "speaking"; at other times the Pressable is disabled and a tap does nothing.
 */
function Stage() {
  const { engine } = useChat();
  const { status, microphoneOpen, issue, delight } = useSignal(engine.state);
  const { inputLevel, outputLevel, followUp } = useSignal(engine.levels);
  // The duration is the chat header's own constant, so changing it there also changes how long the
  // gladness lasts here.
  const isGlad = useAfterChange(delight, GLAD_MS);
  // These four inputs are fixed during a call, so the state passed to the face varies only with
  // status, followUp and microphoneOpen.
  const awake = { enabled: true, engaged: true, resting: false, introducing: false };
  return (
    <Pressable
      aria-label={texts.interrupt}
      disabled={status !== "speaking"}
      onPress={engine.onInterrupt}
      role="button"
    >
      <WylaFace
        glad={isGlad}
        inputLevel={inputLevel}
        outputLevel={outputLevel}
        size={FACE_SIZE}
        state={wylaAuraState({ ...awake, status, followUp, microphoneOpen })}
        troubled={issue !== null}
      />
    </Pressable>
  );
}

function Level() {
  const { engine } = useChat();
  const level = useSignal(engine.levels, (levels) => levels.inputLevel);
  // Both conditions are needed: while listening with a closed microphone, the bars fall back to
  // their resting height whatever the level says.
  const active = useSignal(engine.state, (chat) => chat.status === "listening" && chat.microphoneOpen);
  return <VoiceBars active={active} level={level} />;
}

/**
 * In a left-to-right layout, row-reverse puts the first child on the right: the meter right of its
 * words, the mute button right of the others. flexShrink lets long words wrap beside the meter.
 */
const styles = StyleSheet.create({
  bar: { alignItems: "center", gap: space.xs, paddingHorizontal: space.md, paddingTop: space.xs },
  line: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs },
  words: { flexShrink: 1 },
  controls: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm },
  write: { flexDirection: "row-reverse" },
});
