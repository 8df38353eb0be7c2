// The companion as an SVG drawing in a square of 100: a gentle figure of pale stone in a green robe, lit from
// the upper left. The head's middle is at (50, 44); the robe runs out of the square's lower edge.

export const SKIN = "#C5C9C2";
const EDGE = "#3E4A45";

const eye = (x) => `
  <circle cx="${x}" cy="47" r="7.4" fill="#39403B" />
  <circle cx="${x}" cy="47" r="5.3" fill="url(#glow)" />
  <circle cx="${x - 1.7}" cy="45.1" r="1.5" fill="#FFFBEF" />`;

// Flecks of the stone, kept clear of the eyes.
const flecks = [
  [33, 27, 1.1],
  [61, 21, 0.8],
  [70, 32, 1.2],
  [66, 35, 0.6],
  [29, 59, 0.8],
  [57, 65, 1],
  [44, 22, 0.6],
]
  .map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}" fill="#8F978E" opacity="0.4" />`)
  .join("");

export const stoneFigure = `
  <defs>
    <radialGradient id="stone" cx="0.34" cy="0.26" r="0.85">
      <stop stop-color="#E9EBE4" /><stop offset="0.5" stop-color="${SKIN}" /><stop offset="1" stop-color="#949E97" />
    </radialGradient>
    <radialGradient id="glow" cx="0.45" cy="0.42">
      <stop stop-color="#FFE9B0" /><stop offset="1" stop-color="#F2A640" />
    </radialGradient>
    <linearGradient id="robe" x2="1" y2="0.5">
      <stop stop-color="#93BDA3" /><stop offset="1" stop-color="#527F6B" />
    </linearGradient>
  </defs>
  <g stroke="${EDGE}" stroke-width="1.3" stroke-linejoin="round" stroke-linecap="round">
    <path d="M 16 102 C 17 84 28 71 50 71 C 72 71 83 84 84 102 Z" fill="url(#robe)" />
    <path d="M 33 74 Q 44 88 58 102 M 67 74 Q 60 84 50 93" fill="none" stroke-width="1" opacity="0.55" />
    <ellipse cx="52" cy="75" rx="19" ry="5.5" fill="#2F4A3E" stroke="none" opacity="0.3" />
    <ellipse cx="50" cy="44" rx="33" ry="30.5" fill="url(#stone)" />
  </g>
  ${flecks}${eye(37.5)}${eye(62.5)}`;
