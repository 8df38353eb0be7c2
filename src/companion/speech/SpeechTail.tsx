import { StyleSheet, View } from "react-native";
import Svg, { Path } from "react-native-svg";

export const SPEECH_TAIL_LENGTH = 9;
export const SPEECH_TAIL_BASE = 16;
/** Lies inside the bubble, over its border. */
const OVERLAP = 1.5;
const TURNS = { right: "0deg", left: "180deg", bottom: "90deg", top: "-90deg" } as const;

export type TailSide = keyof typeof TURNS;

interface Props {
  /** The bubble's edge that it leaves from. */
  side: TailSide;
  /** Its middle, from the upper or left end of that edge. */
  along: number;
  fill: string;
  stroke: string;
}

/** Points from the bubble in which it stands to the speaker. */
export function SpeechTail({ side, along, fill, stroke }: Props) {
  const width = SPEECH_TAIL_LENGTH + OVERLAP;
  const start = along - SPEECH_TAIL_BASE / 2;
  const box =
    side === "left" || side === "right"
      ? { width, height: SPEECH_TAIL_BASE, top: start }
      : { width: SPEECH_TAIL_BASE, height: width, left: start };
  const outline = `M0 0 Q${0.45 * width} 2.88 ${width} 8 Q${0.45 * width} 13.12 0 ${SPEECH_TAIL_BASE}`;
  return (
    <View style={[styles.box, box, { [side]: -SPEECH_TAIL_LENGTH }]}>
      <View style={{ transform: [{ rotate: TURNS[side] }] }}>
        <Svg height={SPEECH_TAIL_BASE} width={width}>
          <Path d={`${outline} Z`} fill={fill} />
          <Path d={outline} fill="none" stroke={stroke} strokeWidth={1} />
        </Svg>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: "center", justifyContent: "center", pointerEvents: "none", position: "absolute" },
});
