/** Sums such as 0.1 + 0.2 miss their value by less than this. */
const TOLERANCE = 10 * Number.EPSILON;

export interface WheelRange {
  min: number;
  max: number;
  step?: number;
  options?: readonly number[];
}

export function listWheelValues({ min, max, step = 1, options }: WheelRange): number[] {
  if (options) return [...options];
  const count = Math.max(0, Math.floor((max - min) / step) + 1);
  return Array.from({ length: count }, (_, index) => min + index * step);
}

/** The row of the value; 0 for one that isn't in the list. */
export function findWheelIndex(values: readonly number[], value: number): number {
  return Math.max(
    0,
    values.findIndex((candidate) => Math.abs(candidate - value) < TOLERANCE),
  );
}

/** The value whose row is nearest to the middle of the wheel. */
export function getScrolledIndex(offset: number, itemHeight: number, count: number): number {
  return Math.max(0, Math.min(count - 1, Math.round(offset / itemHeight)));
}

/** How a value is shown. */
export interface WheelValueText {
  value: string;
  suffix?: string;
}

export function joinValueText({ value, suffix }: WheelValueText): string {
  return suffix ? `${value} ${suffix}` : value;
}
