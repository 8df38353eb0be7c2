// Joins still WebP patches into one animation. ffmpeg's encoder knows only whole frames of one length.

function chunk(name, ...parts) {
  const body = Buffer.concat(parts);
  const head = Buffer.from(`${name}\0\0\0\0`);
  head.writeUInt32LE(body.length, 4);
  return Buffer.concat([head, body, Buffer.alloc(body.length % 2)]);
}

const triples = (...numbers) => Buffer.from(numbers.flatMap((n) => [n & 255, (n >> 8) & 255, n >> 16]));

/** A still file's colours and transparency, without its headers. */
function pictureChunks(file) {
  const kept = [];
  for (let start = 12; start < file.length;) {
    const size = file.readUInt32LE(start + 4);
    const end = start + 8 + size + (size % 2);
    if (["ALPH", "VP8 "].includes(file.toString("ascii", start, start + 4)))
      kept.push(file.subarray(start, end));
    start = end;
  }
  return kept;
}

const [HAS_ALPHA, IS_ANIMATED] = [0x10, 0x02];
/** A patch replaces what lies under it, so that a hand that has moved on leaves nothing behind. */
const REPLACES = Buffer.from([0x02]);

/** The first patch is the whole picture; alone, it makes a still. */
export function animatedWebp(patches, { loops = false }) {
  const [{ width, height }] = patches;
  const pixels = ({ webp }) => pictureChunks(Buffer.from(webp, "base64"));
  const file = (flags, ...chunks) =>
    chunk(
      "RIFF",
      Buffer.from("WEBP"),
      chunk("VP8X", Buffer.from([flags, 0, 0, 0]), triples(width - 1, height - 1)),
      ...chunks,
    );
  if (patches.length === 1) return file(HAS_ALPHA, ...pixels(patches[0]));
  return file(
    HAS_ALPHA | IS_ANIMATED,
    chunk("ANIM", Buffer.from([0, 0, 0, 0, loops ? 0 : 1, 0])),
    ...patches.map((patch) =>
      chunk(
        "ANMF",
        triples(patch.x / 2, patch.y / 2, patch.width - 1, patch.height - 1, patch.ms),
        REPLACES,
        ...pixels(patch),
      ),
    ),
  );
}
