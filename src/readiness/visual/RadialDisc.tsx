import { useId } from "react";
import Svg, { Circle, Defs, RadialGradient, Stop } from "react-native-svg";

interface Props {
  radius: number;
  color: string;
  stops: readonly (readonly [offset: number, opacity: number])[];
}

/** A disc of one colour that thins out along its radius. It is drawn once; its parent moves it. */
export function RadialDisc({ radius, color, stops }: Props) {
  const id = useId().replace(/\W/g, "");
  return (
    <Svg height={2 * radius} width={2 * radius}>
      <Defs>
        <RadialGradient id={id}>
          {stops.map(([offset, opacity]) => (
            <Stop key={offset} offset={offset} stopColor={color} stopOpacity={opacity} />
          ))}
        </RadialGradient>
      </Defs>
      <Circle cx={radius} cy={radius} fill={`url(#${id})`} r={radius} />
    </Svg>
  );
}
