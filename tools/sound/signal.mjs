// What the cues and the ambient loops are both made of.

/** The same seed gives the same sound on every machine. */
export function seeded(seed) {
  let state = seed >>> 0;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let x = Math.imul(state ^ (state >>> 15), state | 1);
    x ^= x + Math.imul(x ^ (x >>> 7), x | 61);
    return ((x ^ (x >>> 14)) >>> 0) / 2 ** 32;
  };
}

export function noise(length, random) {
  return Float64Array.from({ length }, () => random() * 2 - 1);
}

/**
 * Filters a sound that repeats for ever: the filter runs round it twice and only the second lap is
 * kept, so the end already knows the start and the loop has no seam.
 * `hz` is a number, or a function of the sample's index that repeats with the sound.
 */
export function loopFilter(input, rate, kind, hz, q = Math.SQRT1_2) {
  const output = new Float64Array(input.length);
  const cutoff = typeof hz === "function" ? hz : null;
  let g = cutoff ? 0 : Math.tan((Math.PI * hz) / rate);
  let a = 0;
  let b = 0;
  for (let lap = 0; lap < 2; lap += 1) {
    for (let i = 0; i < input.length; i += 1) {
      if (cutoff) g = Math.tan((Math.PI * cutoff(i)) / rate);
      const high = (input[i] - (1 / q + g) * a - b) / (1 + g / q + g * g);
      const band = g * high + a;
      const low = g * band + b;
      a = g * high + band;
      b = g * band + low;
      output[i] = kind === "low" ? low : kind === "high" ? high : band / q;
    }
  }
  return output;
}

export function peak(samples) {
  return samples.reduce((most, x) => Math.max(most, Math.abs(x)), 0);
}

export function scale(samples, factor) {
  return samples.map((x) => x * factor);
}
