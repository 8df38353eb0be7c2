// How far a movement is from its start at each share of its time.

/** At one speed, as a turn. */
export function evenly(share: number): number {
  return share;
}

/** Out and back, as in breathing. */
export function thereAndBack(share: number): number {
  return (1 - Math.cos(2 * Math.PI * share)) / 2;
}

/** Out, more and more slowly. */
export function outwards(share: number): number {
  return share * (2 - share);
}
