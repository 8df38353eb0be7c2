import { between, mix } from "../flowers/brush.mjs";

/** The head leads a gesture, and the rest follows this much later. */
const FOLLOW_MS = 90;
const LEADING = new Set(["yaw", "pitch", "roll", "gazeX", "gazeY", "lids", "joy", "brows", "blush", "bow"]);

/** The pose of a clip at a time, eased from key to key. */
export function poseAt({ from, keys = [], blinks = [] }, ms) {
  const pose = { ...from };
  let start = 0;
  for (const [end, changes] of keys) {
    for (const [joint, value] of Object.entries(changes)) {
      const share = between(LEADING.has(joint) ? ms : ms - FOLLOW_MS, start, end);
      pose[joint] = share === 1 ? value : mix(pose[joint], value, share);
    }
    start = end;
  }
  for (const shut of blinks) {
    pose.lids = Math.max(pose.lids, between(ms, shut - 100, shut) - between(ms, shut + 50, shut + 190));
  }
  // A page that has turned looks like one that has not.
  pose.page %= 1;
  return pose;
}
