import { file, stream } from "../reply";
import type { StandIn } from "../standIn";
import uploads, { readProjectFile, sha256 } from "./uploads";

type Language = "ar" | "en";

/** The sizes that the app's catalogue gives. */
const BYTES = { ar: 404_268, en: 328_602 };

const nameOf = (language: Language) => `focus-protection-samsung-${language}-v1.mp4`;

/** What `tools/protection/makeGuides.mts` made, filled up with a box that players skip. */
function readFilm(language: Language): Buffer {
  const film = readProjectFile(`tests/servers/protection/${language}.mp4`);
  const free = Buffer.alloc(BYTES[language] - film.length);
  free.writeUInt32BE(free.length);
  free.write("free", 4);
  return Buffer.concat([film, free]);
}

/** The value of EXPO_PUBLIC_PROTECTION_GUIDE_DIGESTS that goes with these films. */
export function guideDigests(): string {
  return (["ar", "en"] as const)
    .map((language) => `${nameOf(language)}=${sha256(readFilm(language))}`)
    .join(",");
}

/** The permission guide's films for one family of phones. */
export default function protectionGuides(server: StandIn) {
  let damage: "wrong" | "overlong" | null = null;
  const routeOf = (language: Language) => `GET /wp-content/uploads/2026/10/${nameOf(language)}` as const;

  // After the folder of uploads, so that these routes answer first.
  server.service(uploads);
  for (const language of ["ar", "en"] as const) {
    server.on(routeOf(language), () => {
      const film = readFilm(language);
      const kind = damage;
      damage = null;
      if (kind === "overlong") return stream(twice(film), "video/mp4");
      return file(kind === "wrong" ? film.fill(1, film.length - 1) : film, "video/mp4");
    });
  }

  return {
    /** The next film has one wrong byte, or goes on past its size. */
    damageNext: (kind: "wrong" | "overlong") => void (damage = kind),
    /** It stands still halfway, until the returned function is called. */
    stallNext: (language: Language = "ar") => server.stallNext(routeOf(language), "body"),
  };
}

async function* twice(bytes: Buffer) {
  yield bytes;
  yield bytes;
}
