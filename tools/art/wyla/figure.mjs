// The whole figure in a pose, on a frame of 720 by 1200.
import { mix } from "../flowers/brush.mjs";
import { armJoints, paintHand, paintSleeve } from "./arm.mjs";
import { paintBook } from "./book.mjs";
import { paintHead, paintScarf } from "./head.mjs";
import { paintRobe } from "./robe.mjs";
import { blend, plus } from "./shapes.mjs";

/** From the neck up to the middle of the face. */
export const FACE_HEIGHT = 120;
const POCKET = [-92, 452];

/** `earlier` is the pose of a moment ago: sleeves and sprout are still on their way from there. */
export function paintFigure(brush, pose, earlier = pose) {
  const { sit, lean, rise, hop, stretch, held } = pose;
  const seat = [mix(350, 263, sit), mix(312, 611, sit) - hop];
  const neck = plus(seat, [5 * lean, -rise]);
  const ground = [mix(353, 304, sit), mix(1131, 1126, sit) - hop + stretch];
  const pocket = plus(seat, plus(POCKET, [30 * sit, 0.25 * stretch]));
  const trail = 2.2 * (earlier.roll - pose.roll) + 40 * (earlier.yaw - pose.yaw) + 0.8 * (hop - earlier.hop);
  const arms = [-1, 1].map((side) => armJoints(pose, side));
  const onTrunk = (paint) => brush.at(neck, { turn: lean }, paint);

  const inHand = plus(plus(neck, arms[0].hand), [pose.bookX - 4.4 * lean, pose.bookY]);
  const book = () =>
    brush.at(
      blend(plus(pocket, [0, -14]), inHand, held),
      { scale: mix(0.68, pose.bookSize, held), turn: mix(5, pose.bookTurn, held) },
      () => paintBook(brush, pose),
    );
  const isOut = held > 0.9;

  paintRobe(brush, pose, { neck, ground, pocket }, isOut ? undefined : book);
  onTrunk(() => {
    for (const arm of arms) {
      const behind = plus(armJoints(earlier, arm.side).cuff, arm.cuff, -1);
      paintSleeve(
        brush,
        arm,
        behind.map((way) => 14 * Math.tanh(way / 50)),
      );
    }
    paintScarf(brush, { ...pose, trail });
    brush.at([0, -20], { turn: pose.roll, scale: pose.headSize }, () =>
      brush.at([0, 20 - FACE_HEIGHT + pose.bow], {}, () => paintHead(brush, { ...pose, trail })),
    );
  });
  if (isOut) book();
  onTrunk(() => arms.forEach((arm) => paintHand(brush, arm)));
}
