/*
 * Paints an ellipse that fills its box, with one colour whose opacity follows the given stops
 * outwards.
 */
import { useId } from "react";
import Svg, { Defs, Ellipse, RadialGradient, Stop } from "react-native-svg";

interface Props {
  width: number;
  height: number;
  color: string;
  /** From the centre to the rim. */
  stops: readonly (readonly [offset: number, opacity: number])[];
}

/** A light or a shadow on the ground. */
export function SoftEllipse({ width, height, color, stops }: Props) {
  // Each instance needs its own gradient id, or ellipses could share a fill. React's ids can hold
  // characters such as colons, which are stripped for use inside `url(#…)`.
  const id = `soft${useId().replace(/\W/g, "")}`;
  return (
    <Svg height={height} width={width}>
      <Defs>
        <RadialGradient cx="50%" cy="50%" id={id} r="50%">
          {stops.map(([offset, opacity]) => (
            <Stop key={offset} offset={offset} stopColor={color} stopOpacity={opacity} />
          ))}
        </RadialGradient>
      </Defs>
      <Ellipse cx={width / 2} cy={height / 2} fill={`url(#${id})`} rx={width / 2} ry={height / 2} />
    </Svg>
  );
}
