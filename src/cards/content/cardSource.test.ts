/*
 * Checks the limits of a card's source and the forms in which a video can be named. Each valid
 * source is also turned back into its columns, which must equal what was read.
 */
import { parseCardSource, parseYouTubeId, sourceColumns } from "./cardSource";

const video = "dQw4w9WgXc_";

test.each([
  ["pdf", "كتاب", 1, true],
  ["pdf", "كتاب", 0, false],
  ["pdf", "كتاب", 10_001, false],
  ["pdf", null, 1, false],
  ["youtube", video, 0, true],
  ["youtube", video, 86_401, false],
  ["youtube", "short", 5, false],
  ["page", "كتاب", 1, false],
])("a source of kind %s, %s at %s", (kind, reference, position, valid) => {
  const source = parseCardSource(kind, reference, position);
  expect(source !== null).toBe(valid);
  if (source) expect(sourceColumns(source)).toEqual([kind, reference, position]);
});

// Host and scheme may be in any letter case, and the scheme may be missing. A host that only
// starts like a known one gives null, as does an unknown path.
test.each([
  [` ${video} `, video],
  [`https://www.youtube.com/watch?x=1&v=${video}&t=5s`, video],
  [`HTTP://M.YouTube.com/shorts/${video}?a=b`, video],
  [`youtu.be/${video}?si=1`, video],
  [`https://www.youtube-nocookie.com/embed/${video}/`, video],
  [`https://youtube.com.evil.example/watch?v=${video}`, null],
  [`https://www.youtube.com/about/${video}`, null],
  ["https://", null],
])("the video of %s", (text, id) => {
  expect(parseYouTubeId(text)).toBe(id);
});
