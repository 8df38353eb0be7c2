// The covers and card pictures of the stand-in's packs, as SVG.
const repeat = (count, draw) => Array.from({ length: count }, (_, index) => draw(index)).join("");
/**
 * `x` is the middle of the words, because of the anchor, and `y` their baseline. `more` goes into
 * the tag as it stands and holds further attributes; without a fill there, the words take the
 * colour of the group around them. `words` is not escaped, so it must already be valid markup.
 */
const text = (x, y, size, words, more = "") =>
  `<text x="${x}" y="${y}" font-size="${size}" text-anchor="middle" ${more}>${words}</text>`;

/** The motif stands in the middle: a row's thumbnail shows only that. */
function cover([top, bottom], title, line, motif) {
  // Later shapes are painted over earlier ones, so the order is background, rings, motif, words,
  // and last the dark strip along the right edge (452 + 28 = 480). The rings have radii of 170,
  // 232, 294 and 356; as half the width is 240, the outer two are cut off at the sides. They are
  // filled discs, so their faint white adds up towards the middle. The motif's group moves the
  // origin to (240, 305), which is why motifs are drawn around 0 0.
  const body = `
    <linearGradient id="sky" x2="0.4" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient>
    <rect width="480" height="640" fill="url(#sky)"/>
    ${repeat(4, (ring) => `<circle cx="240" cy="305" r="${170 + ring * 62}" fill="#fff" opacity="0.05"/>`)}
    <g transform="translate(240 305)" stroke-linecap="round" stroke-linejoin="round">${motif}</g>
    ${text(240, 596, 70, title, 'fill="#FFF8EC"')}
    ${text(240, 66, 30, line, 'fill="#FFF8EC" opacity="0.75"')}
    <rect x="452" width="28" height="640" opacity="0.14"/>`;
  // makeFiles.mjs takes both the viewport and the size of the SVG from these numbers, so they must
  // agree with the background rectangle above.
  return { width: 480, height: 640, body };
}

/**
 * Unlike a cover's motif, `body` is drawn in the coordinates of the whole card, from 0 0 at the
 * top left to 720 450.
 */
function picture(body) {
  const paper = `<rect width="720" height="450" fill="#FFFDF9"/>`;
  // Shapes inherit this dark fill unless they set their own. Words rely on it, while an open line
  // must say fill="none", or the area it bends around is filled too.
  const pen = `fill="#172820" stroke-linecap="round" stroke-linejoin="round"`;
  return { width: 720, height: 450, body: `${paper}<g ${pen}>${body}</g>` };
}

/**
 * Drawn around its own origin, so `place` has to move it. SVG applies the transforms from right to
 * left: "translate(390 335) rotate(-15) scale(0.8)" shrinks it, turns it, and only then moves it.
 * In the path each `t` pair mirrors the curve before it, which gives six half waves of 12, from
 * -36 to 36.
 */
const mitochondrion = (place) => `<g transform="${place}">
  <rect x="-52" y="-24" width="104" height="48" rx="24" fill="#F6B26B" stroke="#B8672A" stroke-width="4"/>
  <path d="M-36 0q6-22 12 0t12 0 12 0 12 0 12 0 12 0" fill="none" stroke="#B8672A" stroke-width="4"/></g>`;

/**
 * The keys come back as the keys of `pictures` in files.json, so after a new or renamed drawing
 * makeFiles.mjs must run before a pack can use it. Repeated shapes are computed from their index:
 * the target's discs have radii of 135, 100, 65 and 30, largest first so that the smaller stay
 * visible, and the two hydrogen atoms stand at x = 205 and 515. The triangle is true to its
 * labels: legs of 400 and 300 units for 8 and 6.
 */
export const drawings = {
  aptitudeCover: cover(
    ["#2E6F8E", "#16324F"],
    "القدرات",
    "التأسيس الشامل",
    `${repeat(4, (ring) => `<circle r="${135 - ring * 35}" fill="${["#FCEDDD", "#E2734B"][ring % 2]}"/>`)}
     <path d="M0 0 128-128" stroke="#16324F" stroke-width="11"/>
     <path d="M100-100v-40l34-34v40h40l-34 34z" fill="#FEB34D"/>`,
  ),
  biologyCover: cover(
    ["#5B9A5E", "#1D4D3A"],
    "الأحياء",
    "الثانوية العامة",
    `<g transform="rotate(28)"><path d="M0-165C125-80 125 70 0 128-125 70-125-80 0-165" fill="#E3F2C9"/>
     <path d="M0-165C125-80 125 70 0 128z" fill="#BFE09B"/>
     <path d="M0-118V168${repeat(4, (vein) => `M${-34 - vein * 9} ${-98 + vein * 44}L0 ${-62 + vein * 50}L${34 + vein * 9} ${-98 + vein * 44}`)}"
       fill="none" stroke="#3F7F4C" stroke-width="8"/></g>`,
  ),
  chemistryCover: cover(
    ["#7C66B0", "#35295C"],
    "الكيمياء",
    "الثانوية العامة",
    `<path d="M-34-120v85L-118 105q-14 32 22 32H96q36 0 22-32L34-35v-85" fill="#fff" fill-opacity="0.14"/>
     <path d="M-72 28-118 105q-14 32 22 32H96q36 0 22-32L72 28q-36-18-72 0t-72 0" fill="#FEB34D"/>
     <path d="M-50-120H50M-34-120v85L-118 105q-14 32 22 32H96q36 0 22-32L34-35v-85" fill="none" stroke="#FCEDDD" stroke-width="12"/>
     <g fill="#FCEDDD"><circle cx="-30" cy="88" r="13"/><circle cx="34" cy="68" r="8"/><circle cx="4" cy="-22" r="10"/>
     <circle cx="-8" cy="-72" r="7"/><circle cx="12" cy="-160" r="12"/><circle cx="-16" cy="-196" r="7"/></g>`,
  ),
  englishCover: cover(
    ["#DD7A52", "#8A3434"],
    "الإنجليزية",
    "كلمات بنطقها",
    `<path d="M-95-135H45q45 0 45 45v60q0 45-45 45H-55l-48 42 6-42q-43 0-43-45v-60q0-45 45-45" fill="#FCEDDD"/>
     ${text(-25, -22, 112, "Aa", 'fill="#8A3434"')}
     <path d="M30-4h80q38 0 38 38v44q0 38-36 38l5 36-42-36H30q-38 0-38-38V34q0-38 38-38" fill="#FEB34D"/>
     ${text(70, 72, 84, "ع", 'fill="#6B2626"')}`,
  ),
  triangle: picture(`
    <path d="M170 365H570V65z" fill="#D8ECE4" stroke="#326B57" stroke-width="7"/>
    <path d="M534 365v-36h36" fill="none" stroke="#326B57" stroke-width="4"/>
    ${text(370, 418, 44, "8")}${text(612, 232, 44, "6")}${text(335, 195, 56, "؟", 'fill="#B65D3C"')}`),
  cell: picture(`
    <path d="M120 230C100 90 270 35 380 55S600 130 585 255 440 420 320 400 135 340 120 230" fill="#E4F1DC" stroke="#4F8A55" stroke-width="8"/>
    <circle cx="300" cy="215" r="72" fill="#CDC2EA" stroke="#6A57A0" stroke-width="6"/><circle cx="315" cy="205" r="24" fill="#6A57A0"/>
    ${mitochondrion("translate(475 200) rotate(50)")}${mitochondrion("translate(390 335) rotate(-15) scale(0.8)")}
    ${repeat(11, (dot) => `<circle cx="${330 + 165 * Math.cos(1.9 + dot * 0.32)}" cy="${225 + (118 + (dot % 3) * 12) * Math.sin(1.9 + dot * 0.32)}" r="5" fill="#4F8A55"/>`)}
    <path d="M645 95 515 182m10-24-10 24h27" fill="none" stroke="#172820" stroke-width="6"/>${text(670, 85, 56, "؟", 'fill="#B65D3C"')}`),
  water: picture(`
    <path d="M205 315 360 190 515 315" fill="none" stroke="#899A92" stroke-width="22"/>
    <circle cx="360" cy="190" r="92" fill="#D9604C"/>${text(360, 216, 84, "O", 'fill="#fff"')}
    ${repeat(2, (side) => `<circle cx="${205 + side * 310}" cy="315" r="58" fill="#DCEBF5" stroke="#6E9BBA" stroke-width="4"/>${text(205 + side * 310, 333, 56, "H")}`)}`),
  circuit: picture(`
    <path d="M345 350H140V130h130l15-26 30 52 30-52 30 52 30-52 30 52 15-26h130V350H378" fill="none" stroke="#2F5D73" stroke-width="7"/>
    <path d="M345 305v90M378 328v44" stroke="#2F5D73" stroke-width="9"/>
    ${text(360, 76, 42, "4 Ω")}${text(360, 282, 42, "12 V")}`),
};
