// Shades of a tint, worked out in OKLCH so that a pale colour deepens without turning grey.

function toOklch(hex) {
  const [r, g, b] = [1, 3, 5].map((at) => {
    const value = Number.parseInt(hex.slice(at, at + 2), 16) / 255;
    return value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4;
  });
  const l = Math.cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b);
  const m = Math.cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b);
  const s = Math.cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b);
  const red = 1.9779984951 * l - 2.428592205 * m + 0.4505937099 * s;
  const yellow = 0.0259040371 * l + 0.7827717662 * m - 0.808675766 * s;
  return {
    light: 0.2104542553 * l + 0.793617785 * m - 0.0040720468 * s,
    chroma: Math.hypot(red, yellow),
    hue: (Math.atan2(yellow, red) * 180) / Math.PI,
  };
}

/** `vivid` scales the colourfulness; `lift` makes all shades but the outline lighter or darker. */
export function shadesOf(tint, { vivid = 1, lift: wanted = 0 } = {}) {
  const { light, chroma, hue } = toOklch(tint);
  // Yellow and apricot go muddy as they darken: they stay light, and lean toward orange.
  const isWarm = hue > 48 && hue < 105;
  const lean = isWarm ? -16 : 0;
  const lift = isWarm ? Math.max(wanted, hue > 72 ? 0.045 : 0.015) : wanted;
  const shade = (l, c, h) => `oklch(${Math.min(0.99, l)} ${Math.min(0.17, c * vivid)} ${h})`;
  return {
    edge: shade(light + 0.1 + lift, chroma * 0.6, hue),
    body: shade(light + 0.025 + lift, chroma * 1.15, hue),
    deep: shade(light - 0.11 + lift, chroma * 1.65 + 0.012, hue + lean),
    line: shade(0.53, Math.min(0.1, chroma * 1.3 + 0.02) / Math.max(1, vivid * 0.9), hue + lean * 1.4),
  };
}

export function blend(from, to, share) {
  return `color-mix(in oklab, ${from}, ${to} ${share * 100}%)`;
}

export function blendShades(from, to, share) {
  return Object.fromEntries(Object.keys(from).map((key) => [key, blend(from[key], to[key], share)]));
}

export function veil(colour, opacity) {
  return `rgb(from ${colour} r g b / ${opacity})`;
}
