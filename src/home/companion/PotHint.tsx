import { useLayoutEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { StatusPresence } from "@/companion/floating/StatusPresence";
import { SpeechStatusBubble } from "@/companion/speech/SpeechStatusBubble";
import { SPEECH_TAIL_LENGTH, SpeechTail } from "@/companion/speech/SpeechTail";
import { companionSpeechColors } from "@/core/look/colorSets";
import { useHome } from "@/home/session/useHome";
import type { PotStand } from "./potStand";

const MARGIN = 8;
const TAIL_ALONG = 17;
/** Below that the words would break into three lines. */
const LEAST_WIDTH = { wyla: 120, pot: 100 };
/** How far a bubble reaches to the right of what it stands over. */
const OVERHANG = 72;

interface Props {
  stand: PotStand;
  text: string | null;
  pointsAt: "wyla" | "pot";
  still: boolean;
}

/** A few words at his side or the pot's, where they cover nothing of the timer; above where the side is too narrow. */
export function PotHint({ stand, text, pointsAt, still }: Props) {
  const { surface, border } = companionSpeechColors(useTheme().dark);
  const { scene, stage, head, figure, pot, potMiddle, potRim } = stand;
  const across = (share: number) => stage.left + share * stage.width;
  const beside =
    pointsAt === "pot"
      ? { side: "left" as const, edge: across(0.92), height: potRim - TAIL_ALONG }
      : {
          side: "right" as const,
          edge: scene.width - across(head.x - head.halfWidth),
          height: stage.top + head.y * stage.height,
        };
  const roomBeside = scene.width - beside.edge - SPEECH_TAIL_LENGTH - MARGIN;
  const isBeside = roomBeside >= LEAST_WIDTH[pointsAt];
  const isAbove = text !== null && !isBeside;
  const { isHinting } = useHome().potScene;
  useLayoutEffect(() => {
    isHinting.set(isAbove);
    return () => isHinting.set(false);
  }, [isAbove, isHinting]);
  const target = pointsAt === "pot" ? potMiddle : across(head.x);
  const overhang = Math.min(OVERHANG, scene.width - MARGIN - target);
  const style = isBeside
    ? {
        [beside.side]: beside.edge + SPEECH_TAIL_LENGTH,
        top: beside.height - TAIL_ALONG,
        maxWidth: roomBeside,
      }
    : {
        right: scene.width - target - overhang,
        bottom: scene.height - Math.min(figure.top, pot.top) + SPEECH_TAIL_LENGTH,
        maxWidth: target + overhang - MARGIN,
      };
  const content = (
    <View style={styles.bubble}>
      <SpeechStatusBubble text={text ?? ""} />
      {isBeside ? (
        <SpeechTail along={TAIL_ALONG} fill={surface} side={beside.side} stroke={border} />
      ) : (
        <View style={[styles.corner, { width: overhang }]}>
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
  corner: { bottom: 0, position: "absolute", right: 0, top: 0 },
});
