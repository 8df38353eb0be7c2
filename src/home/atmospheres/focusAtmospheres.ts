/*
 * Holds the table of focus scenes and finds one by its id. The lake's film comes with the app,
 * while those of the two companions are asked from `downloadedAtmosphereVideo`, so the same object
 * can answer null now and a file later.
 */
import type { FocusAtmosphereId } from "@/core/background/atmosphereId";
import type { VideoSource } from "@/platform/video";
import lakePoster from "@assets/images/lake-shore-loop-poster.jpg";
import lakeVideo from "@assets/images/lake-shore-loop.mp4";
import manPoster from "@assets/images/man-work-poster.jpg";
import manBreakPoster from "@assets/images/rain_man_seamless_v2-poster.jpg";
import manBreakVideo from "@assets/images/rain_man_seamless_v2.mp4";
import womanBreakPoster from "@assets/images/rain_woman_seamless_v2-poster.jpg";
import womanBreakVideo from "@assets/images/rain_woman_seamless_v2.mp4";
import womanPoster from "@assets/images/woman-work-poster.jpg";
import { downloadedAtmosphereVideo } from "./atmosphereVideos";

export interface FocusAtmosphere {
  id: FocusAtmosphereId;
  poster: number;
  /** None while a companion's film isn't downloaded: looked up anew at every reading. */
  readonly video: VideoSource | null;
  /** The companions rest in a scene of their own. */
  breakPoster?: number;
  breakVideo?: number;
}

const lake: FocusAtmosphere = { id: "lake", poster: lakePoster, video: lakeVideo };

export const FOCUS_ATMOSPHERES: readonly FocusAtmosphere[] = [
  lake,
  {
    id: "lian",
    poster: womanPoster,
    // The table is built once, when the module loads, so a plain value would stay what it was
    // then. Spreading the object into a new one would freeze it in the same way.
    get video() {
      return downloadedAtmosphereVideo("lian");
    },
    breakPoster: womanBreakPoster,
    breakVideo: womanBreakVideo,
  },
  {
    id: "adam",
    poster: manPoster,
    get video() {
      return downloadedAtmosphereVideo("adam");
    },
    breakPoster: manBreakPoster,
    breakVideo: manBreakVideo,
  },
];

/**
 * Accepts any string; an unknown id gives the lake, so callers need no check for undefined.
 */
export function getFocusAtmosphere(id: string): FocusAtmosphere {
  return FOCUS_ATMOSPHERES.find((atmosphere) => atmosphere.id === id) ?? lake;
}
