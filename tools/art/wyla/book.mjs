// His book, seen from its covers, about its middle.
import { CLAY, GOLD, LINEN } from "./brush.mjs";
import { oval } from "./shapes.mjs";

const WIDTH = 108;
const HALF = 68;

/** A leaf from the spine out to `x`, its outer edge raised by `rise`. */
const leaf = (x, rise, bow = 0) =>
  new Path2D(
    `M0 ${-HALF} Q${x / 2} ${-HALF - rise / 2 - bow} ${x} ${-HALF - rise} V${HALF - rise} L0 ${HALF} Z`,
  );

export function paintBook(brush, { bookOpen, page }) {
  const rise = 20 * bookOpen;
  // The cosine foreshortens the turning cover: its edge is at 108 when bookOpen is 0, at 0 when
  // half open and at -108 when fully open.
  const swung = WIDTH * Math.cos(Math.PI * bookOpen);
  const paper = (shape) => brush.solid(shape, LINEN, { depth: 3, shadow: 0, line: 0.6 });
  const cover = (x, inside) => brush.solid(leaf(x, rise), CLAY, { depth: 10, shadow: 0.25, inside });
  // Shut, the book spans 0 to 108 and is moved by -54; open, it spans both sides and needs no
  // shift.
  brush.at([(-WIDTH / 2) * (1 - bookOpen), 0], {}, () => {
    brush.at([0, -7], {}, () => {
      for (const x of [swung, WIDTH]) paper(leaf(0.93 * x, rise + 4, 24 * bookOpen));
      const lift = Math.sin(Math.PI * page);
      // A page at 0 or 1 lies flat and isn't drawn, so a clip may end on 1 and look as it began.
      if (lift > 0.01) paper(leaf(0.93 * WIDTH * Math.cos(Math.PI * page), rise + 4 + 46 * lift, 24));
    });
    cover(swung, () =>
      brush.stroke(
        `M${0.3 * swung} -22 L${0.75 * swung} -31 M${0.3 * swung} -2 L${0.62 * swung} -8`,
        GOLD.light,
        5,
      ),
    );
    cover(WIDTH, () =>
      brush.at([WIDTH / 2 + 2, -rise / 2 - 14], { turn: -10 * bookOpen }, () => {
        brush.stroke("M-22 6 Q0 34 22 6", GOLD.light, 7);
        brush.fill(oval(0, -4, 9, 9), GOLD.light);
      }),
    );
    brush.stroke(`M0 ${4 - HALF} V${HALF - 4}`, CLAY.deep, 10);
  });
}
