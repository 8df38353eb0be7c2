export const TREMOR_INTERVAL_MS = 50;
/** A sensor at rest never reads exactly zero. */
const NOISE = 0.02;
const SMOOTHING = 0.35;

/** The turning round the device's x and y axes, in radians a second. */
export type TremorListener = (x: number, y: number) => void;

/** Takes raw readings, and tells them smoothed and without the sensor's noise. */
export function createTremorFilter(listener: TremorListener): TremorListener {
  let smooth = { x: 0, y: 0 };
  const gate = (rate: number) => (Math.abs(rate) < NOISE ? 0 : rate);
  return (x, y) => {
    smooth = { x: smooth.x + SMOOTHING * (x - smooth.x), y: smooth.y + SMOOTHING * (y - smooth.y) };
    listener(gate(smooth.x), gate(smooth.y));
  };
}
