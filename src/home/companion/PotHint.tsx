import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { StatusPresence } from "@/companion/floating/StatusPresence";
import { SpeechStatusBubble } from "@/companion/speech/SpeechStatusBubble";
import { SPEECH_TAIL_LENGTH, SpeechTail } from "@/companion/speech/SpeechTail";
import { companionSpeechColors } from "@/core/kit/colorSets";
import type { PotStand } from "./potStand";

const MARGIN = 8;
const TAIL_ALONG = 17;

/** A few words at the pot's side. */
export function PotHint({ stand, text, still }: { stand: PotStand; text: string | null; still: boolean }) {
  const { surface, border } = companionSpeechColors(useTheme().dark);
  const left = stand.stage.left + 0.92 * stand.stage.width + SPEECH_TAIL_LENGTH;
  const style = { left, top: stand.potRim - 2 * TAIL_ALONG, maxWidth: stand.scene.width - left - MARGIN };
  const content = (
    <View style={styles.bubble}>
      <SpeechStatusBubble text={text ?? ""} />
      <SpeechTail along={TAIL_ALONG} fill={surface} side="left" stroke={border} />
    </View>
  );
  return <StatusPresence status={text ? { style, content } : null} still={still} />;
}

const styles = StyleSheet.create({ bubble: { maxWidth: "100%" } });
