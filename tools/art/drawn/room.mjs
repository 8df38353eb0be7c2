// The companions' room, with the window left open for the town. The app seats Wyla at column 570: on row 958 of
// the desk and on row 928 of the sill.
import { seeded } from "../strokes.mjs";
import { along, box, oval, penFor } from "./pen.mjs";
import { drawResting, drawWriting } from "./people.mjs";

/** The pointed arch of the window, grown by `out`. */
const arch = (out, foot) =>
  `M${104 - out} ${foot} V390 C${104 - out} ${230 - out * 0.6} ${250 - out * 0.5} ${160 - out} 360 ${96 - out * 1.2}` +
  `C${470 + out * 0.5} ${160 - out} ${616 + out} ${230 - out * 0.6} ${616 + out} 390 V${foot}Z`;

/**
 * The path holds the whole 720 by 1280 sheet and the arch as a second outline, which keeps the
 * window open. Inside, the arches go from the widest to the narrowest (44, 16, then 1), so each
 * lies over the one before.
 */
function wall(pen, foot) {
  const solid = box(0, 0, 720, 1280) + arch(0, foot);
  pen.shape(solid, pen.ramp(0, 0, 0, 1280, "#232a40", "#32374c", "#514750", "#221d2a"), () => {
    pen.fill(arch(44, foot), "#ffffff0c");
    pen.line(arch(44, foot), "#14162680", 1.5);
    // A band of small stars in the plaster, round the arch.
    for (const side of [-1, 1])
      for (let step = 0; step < 15; step += 1) {
        // The curve is given for the left half. Side -1 keeps its column and side 1 mirrors it
        // about 360, so 74 becomes 646. Dividing by 14 lets the 15 steps run from 0 to 1, both
        // included.
        const [x, y] = along([74, 390, 74, 212, 235, 130, 360, 60], step / 14);
        for (const degrees of [0, 45])
          pen.placed({ x: 360 + side * (360 - x), y, degrees }, () => pen.fill(box(-4, -4, 8, 8), "#77706a"));
      }
    pen.fill(arch(16, foot + 12), pen.ramp(0, 100, 0, foot, "#3c3038", "#4d3632", "#86563a"));
    pen.line(arch(16, foot + 12), "#191522", 2);
    pen.line(arch(1, foot), pen.ramp(0, 100, 0, foot, "#7d8fb0", "#6c7898", "#e0a870"), 3);
  });
}

function curtain(pen) {
  const cloth = "M-10 0 H128 C132 220 128 470 58 690 C76 780 84 900 82 1060 H-10Z";
  pen.placed({ x: 8 }, () => pen.fill(cloth, "#0d0f1c70", 8));
  pen.shape(cloth, pen.ramp(0, 0, 0, 1060, "#23394a", "#2e5058", "#4a6a62", "#26343c"), () => {
    for (let fold = 0; fold < 5; fold += 1) {
      // The folds lie 26 columns apart at the top and 11 at the tie, so the last runs from 110 in
      // to 46. Below the tie each spreads to one and a half times its waist, here 69.
      const [top, waist] = [6 + fold * 26, 2 + fold * 11];
      pen.stroke([top, -260, top + 4, 220, top, 480, waist, 700], 13, "#12202f90", 1.5);
      pen.stroke([top + 12, -200, top + 16, 220, top + 11, 480, waist + 5, 690], 5, "#8fb4b030", 1.2);
      pen.stroke([waist, 690, waist + 8, 780, waist * 1.5, 900, waist * 1.5, 1200], 8, "#12202f90", 1.5);
    }
  });
  pen.rim(cloth, 2, 0, "#a9c8e650");
  pen.line("M-4 676 Q30 700 60 690", "#b78d55", 6);
}

function plant(pen, x, y) {
  // The fixed seed gives the same plant on every run. Each call moves the sequence on, so adding
  // or dropping one changes all the leaves after it.
  const chance = seeded(9);
  for (let i = 0; i < 17; i += 1) {
    const [angle, long] = [-Math.PI / 2 + (chance() - 0.55) * 2, 26 + 50 * chance()];
    // Rows grow downwards, so an angle of -90 degrees points up: a length of 50 then puts the tip
    // at row y - 86.
    const [tipX, tipY] = [x + Math.cos(angle) * long * 0.7, y - 36 + Math.sin(angle) * long];
    pen.line(`M${x} ${y - 34} Q${x} ${tipY + 8} ${tipX} ${tipY}`, "#2c4a3e", 1.3);
    // A leaf points up in its own axes and turns 1.7 times as fast as its stalk: an upright stalk,
    // at -90, gives -3 degrees, and leaves further out droop.
    pen.placed({ x: tipX, y: tipY, degrees: ((angle * 180) / Math.PI) * 1.7 + 150 }, () => {
      const leaf = "M0 3 C-13 0 -9 -15 0 -24 C9 -15 13 0 0 3Z";
      pen.fill(leaf, ["#2b4f46", "#3d6a52", "#5b8459"][i % 3]);
      pen.line("M0 2 V-18", "#b5cc9050", 0.8);
    });
  }
  // The pot comes after the leaves because it has to cover the stalks' roots at row y - 34.
  pen.fill(
    `M${x - 19} ${y - 36} h38 l-5 34 q-14 5 -28 0Z`,
    pen.ramp(x - 20, 0, x + 20, 0, "#5a3836", "#a86446"),
  );
  pen.fill(box(x - 21, y - 40, 42, 8), pen.ramp(x - 20, 0, x + 20, 0, "#6a433c", "#c07c54"));
}

function books(pen, x, y) {
  ["#36535c", "#8a4a42", "#a4824e"].forEach((cover, i) => {
    const [left, top, long] = [x + [0, 7, 3][i], y - 13 * (i + 1), 74 - 7 * i];
    pen.fill(box(left, top, long, 12.4), cover);
    pen.fill(
      box(left + 4, top + 2.4, long - 4, 7.6),
      pen.ramp(left, 0, left + long, 0, "#85796f", "#c9b596"),
    );
  });
}

function lamp(pen, x, y) {
  const brass = pen.ramp(x - 20, 0, x + 20, 0, "#6a4428", "#f0c070", "#7a5030");
  pen.fill(oval(x, y, 24, 5), "#3a201860", 2);
  pen.fill(
    `M${x - 20} ${y} q2 -7 15 -9 c-14 -14 -10 -32 2 -42 v-24 h6 v24 c12 10 16 28 2 42 q13 2 15 9 q-20 6 -40 0Z`,
    brass,
  );
  // The stem ends at row y - 75, inside the shade, whose lower corners are at y - 70. So the shade
  // has to be painted after it.
  const shade = `M${x - 25} ${y - 130} q25 -5 50 0 l20 60 q-45 10 -90 0Z`;
  pen.shape(shade, pen.round(x, y - 88, 62, "#fffbe2", "#ffe2a0", "#f0a656"), () => {
    for (let pleat = -4; pleat <= 4; pleat += 1)
      pen.line(`M${x + pleat * 5.6} ${y - 134} L${x + pleat * 10.4} ${y - 62}`, "#c8782c28", 1);
    pen.rim(shade, 0, 3, "#c47a3890");
  });
}

function lantern(pen, x, y) {
  pen.placed({ x, y }, () => {
    const brass = pen.ramp(-20, 0, 20, 0, "#4c3226", "#b98446", "#5c3c28");
    pen.fill("M-17 -8 L-22 -58 H22 L17 -8Z", pen.round(0, -28, 36, "#fffbe2", "#ffd488", "#e08c40"));
    pen.line(
      "M-17 -8 L-22 -58 M17 -8 L22 -58 M-7 -8 L-9 -48 Q0 -64 9 -48 L7 -8 M-21 -48 Q-15 -62 -9 -48 M21 -48 Q15 -62 9 -48",
      "#6a4428",
      2,
    );
    // Foot and roof go over the glass: the bars end at rows -8 and -58, just under the edges at -9
    // and -56.
    pen.fill(
      "M-21 1 l3 -10 h36 l3 10 q-21 4 -42 0Z M-25 -56 v-5 C-16 -66 -16 -78 -3 -86 h6 C16 -78 16 -66 25 -61 v5Z",
      brass,
    );
    pen.line(oval(0, -92, 6), "#96683a", 2);
    for (const hole of [-10, 0, 10]) pen.fill(oval(hole, -67, 1.4), "#ffe2a0");
  });
}

/** A wooden top from row `back` to row `front`, lit round the column `light`. */
function board(pen, back, front, light) {
  const chance = seeded(21);
  pen.fill(box(-20, front, 760, 56), "#120e1aa0", 12);
  pen.shape(
    box(0, back, 720, front - back),
    pen.round(light, back + 40, 460, "#e0a260", "#a2643c", "#5c3c34", "#3c2c32"),
    () => {
      for (let i = 0; i < 46; i += 1) {
        // The grain starts between columns -200 and 600 and runs on for 300, so it crosses both
        // sides of the sheet.
        const [x, y] = [800 * chance() - 200, back + (front - back) * chance()];
        pen.stroke([x, y, x + 90, y - 2, x + 180, y + 2, x + 300, y], 1.4, "#3c201830");
      }
    },
  );
  pen.fill(box(0, front, 720, 17), pen.ramp(0, 0, 720, 0, "#281e28", "#40292a", "#5c3a2e", "#382628"));
  pen.line(`M0 ${front} H720`, pen.ramp(0, 0, 720, 0, "#55424a", "#7c5540", "#f0b878", "#7c5540"), 1.6);
}

function notebook(pen) {
  pen.fill("M336 920 L462 918 L492 968 L346 972Z", "#5c2f2c");
  pen.fill("M340 918 Q372 910 400 918 L418 966 Q384 958 350 968Z", "#efd9ae");
  pen.fill(
    "M400 918 Q428 909 458 916 L486 964 Q450 957 418 966Z",
    pen.ramp(404, 0, 440, 0, "#dfc090", "#fff0c8"),
  );
  // Each line starts 2.6 columns further right for 7 rows down, which is the slant of the page's
  // inner edge, 18 columns over 48 rows.
  for (let row = 0; row < 4; row += 1)
    pen.line(`M${412 + row * 2.6} ${923 + row * 7} q20 -6 ${row === 3 ? 20 : 42} -2`, "#6a544870", 0.9);
}

function chair(pen) {
  const wood = pen.ramp(130, 0, 340, 0, "#2c2029", "#4a2f2c", "#7a4c34");
  pen.fill("M126 1172 Q236 1150 346 1172 V1194 Q236 1214 126 1194Z", wood);
  // The slats draw together towards column 230: 178 ends at 183.2 and 292 at 285.8. Their tops at
  // row 1090 lie under the rail, which is therefore painted later.
  for (const x of [178, 216, 254, 292]) pen.line(`M${x} 1090 L${x * 0.9 + 23} 1186`, wood, 8);
  pen.line("M140 1080 L148 1190 L138 1290 M330 1080 L324 1190 L334 1290", wood, 13);
  const rail =
    "M128 1062 Q124 1052 138 1052 Q236 1072 332 1052 Q346 1052 342 1062 L338 1092 Q236 1114 132 1092Z";
  pen.fill(rail, wood);
  pen.rim(rail, 1, -2, pen.ramp(130, 0, 340, 0, "#7d8fb060", "#f0b878c0"));
}

/** A woven band of lozenges along a row. */
function weave(pen, row, size, paint) {
  // A lozenge is two sizes wide and the step is 2.6, so size 20 gives 40 columns of pattern and 12
  // of gap.
  for (let x = 0; x < 740; x += size * 2.6)
    pen.fill(
      `M${x - size} ${row} l${size} ${-size * 0.55} l${size} ${size * 0.55} l${-size} ${size * 0.55}Z`,
      paint,
    );
  for (const side of [-1, 1]) pen.line(`M0 ${row + side * size * 0.9} H720`, paint, 2);
}

function rug(pen, top) {
  pen.fill(box(0, top, 720, 1280 - top), pen.ramp(0, top, 0, 1280, "#38232c", "#6a3838", "#4a2a32"));
  weave(pen, top + 34, 11, "#c8985c50");
  weave(pen, top + 104, 20, "#27444c90");
  // With a top of 1130 this band falls at row 1312, below the rug's end at 1280; with 1060 it lies
  // at 1242 and shows.
  weave(pen, top + 182, 15, "#c8985c50");
}

function cushion(pen, place, [dark, lit]) {
  const outline = "M-66 -52 Q0 -66 66 -52 Q58 0 68 52 Q0 64 -68 52 Q-58 0 -66 -52Z";
  pen.placed(place, () => {
    pen.fill(oval(0, 56, 76, 12), "#150f1c90", 6);
    pen.shape(outline, pen.round(0, -24, 104, lit, dark), () => {
      for (const size of [34, 22, 8])
        pen.line(`M${-size} 0 L0 ${-size} L${size} 0 L0 ${size}Z`, "#ecc48c70", 2);
    });
    pen.rim(outline, 0, -2, "#ffd9a080");
  });
}

function sleepingCat(pen) {
  const fur = pen.ramp(0, -56, 0, 4, "#e8b070", "#b87444", "#6c4238");
  pen.fill(oval(2, 2, 70, 10), "#150f1ca0", 5);
  const body = "M-44 0 C-56 -30 -24 -56 14 -54 C48 -52 68 -30 60 -6 C52 6 -20 6 -44 0Z";
  pen.shape(body, fur, () => {
    for (const x of [-8, 8, 24, 40])
      pen.stroke([x - 6, -60, x + 4, -48, x + 8, -38, x + 6, -24], 6, "#8a4c3090", 0.6);
  });
  pen.rim(body, 0, -2, "#ffe2b0");
  const head =
    "M-64 -14 C-67 -22 -66 -28 -63 -33 L-65 -50 L-50 -41 Q-43 -43 -36 -41 L-22 -50 L-22 -32 C-16 -20 -20 -2 -42 -1 C-54 -1 -61 -6 -64 -14Z";
  pen.placed({ x: 3, y: 1 }, () => pen.fill(head, "#50302c70", 2));
  pen.shape(head, fur, () => pen.fill(oval(-43, -9, 11, 8), "#ecd2a8b0", 2));
  pen.rim(head, 0, -1.6, "#ffe2b0");
  pen.line("M-57 -21 q4 4 8 1 M-37 -20 q4 3 8 -1 M-45 -14 l2 2 l2 -2", "#4a2c28", 1.4);
  // The tail is stroked twice, 14 wide in dark fur and then 11 wide and two rows higher in a
  // lighter tone, which leaves a dark edge below it.
  pen.line("M56 -8 C48 10 4 10 -24 4", "#6c4238", 14);
  pen.line("M56 -10 C48 8 4 8 -24 2", "#bc7c4a", 11);
}

function shell(pen, foot) {
  wall(pen, foot);
  curtain(pen);
  // Column x lands on 720 - x, while `scaleY` keeps the rows upright.
  pen.placed({ x: 720, scale: -1, scaleY: 1 }, () => curtain(pen));
}

/**
 * Painted from back to front. The window's frame reaches 12 rows below its foot, to 892, exactly
 * the board's back row, so the two numbers have to move together. The figure comes after the
 * notebook and before the chair, whose back therefore stands in front of it.
 */
export function drawStudy(brush, who) {
  const pen = penFor(brush);
  shell(pen, 880);
  rug(pen, 1130);
  pen.fill(box(0, 1000, 720, 280), pen.ramp(0, 1000, 0, 1280, "#171320e0", "#17132050"));
  for (const x of [34, 664]) pen.fill(box(x, 1000, 22, 250), "#2c2028");
  board(pen, 892, 1000, 440);
  books(pen, 62, 944);
  plant(pen, 102, 906);
  lamp(pen, 432, 906);
  notebook(pen);
  pen.fill("M100 990 L200 930 L380 960 L392 1000 H100Z", "#2a182070", 6);
  drawWriting(pen, who);
  chair(pen);
}

/**
 * The frame's foot, at 890 + 12 = 902, is covered by the board, which starts at 896. The cushions
 * come before the figure and the cat after it, so the cat lies in front.
 */
export function drawWindowSeat(brush, who) {
  const pen = penFor(brush);
  shell(pen, 890);
  rug(pen, 1060);
  board(pen, 896, 946, 440);
  plant(pen, 104, 922);
  lantern(pen, 440, 924);
  cushion(pen, { x: 610, y: 1040, degrees: 5 }, ["#1e3640", "#4c7a70"]);
  cushion(pen, { x: 76, y: 1076, degrees: -9 }, ["#3c2430", "#80484a"]);
  drawResting(pen, who);
  pen.placed({ x: 548, y: 1150 }, () => sleepingCat(pen));
}
