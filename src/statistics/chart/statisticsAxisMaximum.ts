const HALVES_WITHIN_AN_HOUR = [60, 120, 300, 600, 900, 1800];

/** The top of the time axis in seconds, such that half of it is a round number of minutes too. */
export function statisticsAxisMaximum(values: readonly number[]): number {
  const most = values.reduce((largest, value) => Math.max(largest, value), 0);
  const half = HALVES_WITHIN_AN_HOUR.find((seconds) => seconds * 2 >= most);
  if (half) return half * 2;
  const step = most <= 14_400 ? 1800 : most <= 86_400 ? 3600 : most <= 604_800 ? 21_600 : 86_400;
  return Math.ceil(most / step) * step;
}
