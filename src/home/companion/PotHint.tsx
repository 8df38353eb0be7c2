import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { StatusPresence } from "@/companion/floating/StatusPresence";
import { SpeechStatusBubble } from "@/companion/speech/SpeechStatusBubble";
import { SPEECH_TAIL_LENGTH, SpeechTail } from "@/companion/speech/SpeechTail";
import { companionSpeechColors } from "@/core/look/colorSets";
import type { PotStand } from "./potStand";

const MARGIN = 8;
const TAIL_ALONG = 17;
const LEAST_WIDTH = 100;

interface Props {
  stand: PotStand;
  text: string | null;
  pointsAt: "wyla" | "pot";
  still: boolean;
}

/** A few words over his head or at the pot's side; over the pot where that stands at the edge. */
export function PotHint({ stand, text, pointsAt, still }: Props) {
  const { surface, border } = companionSpeechColors(useTheme().dark);
  const { scene, stage, head, figure, pot, potMiddle, potRim } = stand;
  const left = stage.left + 0.92 * stage.width + SPEECH_TAIL_LENGTH;
  const roomBeside = scene.width - left - MARGIN;
  const isBeside = pointsAt === "pot" && roomBeside >= LEAST_WIDTH;
  const target = pointsAt === "pot" ? potMiddle : stage.left + head.x * stage.width;
  const style = isBeside
    ? { left, top: potRim - 2 * TAIL_ALONG, maxWidth: roomBeside }
    : {
        right: scene.width - target - TAIL_ALONG - MARGIN,
        bottom: scene.height - Math.min(figure.top, pot.top) + SPEECH_TAIL_LENGTH,
        maxWidth: target + TAIL_ALONG,
      };
  const content = (
    <View style={styles.bubble}>
      <SpeechStatusBubble text={text ?? ""} />
      {isBeside ? (
        <SpeechTail along={TAIL_ALONG} fill={surface} side="left" stroke={border} />
      ) : (
        <View style={styles.corner}>
          <SpeechTail along={0} fill={surface} side="bottom" stroke={border} />
        </View>
      )}
    </View>
  );
  return <StatusPresence status={text ? { style, content } : null} still={still} />;
}

const styles = StyleSheet.create({
  bubble: { maxWidth: "100%" },
  // A tail is placed from the left, and the bubble's width is not known.
  corner: { bottom: 0, position: "absolute", right: 0, top: 0, width: TAIL_ALONG + MARGIN },
});
