import { point } from "./flowerPart";

export type PetalShape = "round" | "pointed" | "notched" | "frill";

/** Commands with their points: along the petal in lengths, across it in widths. */
const OUTLINES: Record<PetalShape, [command: string, ...numbers: number[]][]> = {
  round: [
    ["C", 0.2, -1.2, 1, -1.05, 1, 0],
    ["C", 1, 1.05, 0.2, 1.2, 0, 0],
  ],
  pointed: [
    ["C", 0.3, -1.15, 0.72, -0.75, 1, 0],
    ["C", 0.72, 0.75, 0.3, 1.15, 0, 0],
  ],
  notched: [
    ["C", 0.2, -1.25, 0.98, -1.3, 0.96, -0.35],
    ["Q", 0.8, 0, 0.96, 0.35],
    ["C", 0.98, 1.3, 0.2, 1.25, 0, 0],
  ],
  frill: [
    ["C", 0.3, -1.05, 0.65, -1.1, 0.84, -1],
    ["L", 1, -0.62],
    ["L", 0.9, -0.3],
    ["L", 1.03, 0],
    ["L", 0.9, 0.3],
    ["L", 1, 0.62],
    ["L", 0.84, 1],
    ["C", 0.65, 1.1, 0.3, 1.05, 0, 0],
  ],
};

/** The path of a petal that points away from (cx, cy), its base at the distance `inner`. An angle of -90 is upright. */
export function petal(
  cx: number,
  cy: number,
  angle: number,
  inner: number,
  length: number,
  width: number,
  shape: PetalShape,
): string {
  const cos = Math.cos((angle * Math.PI) / 180);
  const sin = Math.sin((angle * Math.PI) / 180);
  function place(along: number, across: number) {
    const u = inner + along * length;
    const v = across * width;
    return point(cx + u * cos - v * sin, cy + u * sin + v * cos);
  }
  const commands = OUTLINES[shape].map(([command, ...numbers]) => {
    const points = numbers.flatMap((along, at) => (at % 2 === 0 ? place(along, numbers[at + 1]!) : []));
    return command + points.join(" ");
  });
  return `M${place(0, 0)} ${commands.join(" ")} Z`;
}
