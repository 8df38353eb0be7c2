/*
 * Hands `atWindow` a figure and a picture name; the studio loads the scene it returns.
 */
import { atWindow } from "../companions.mjs";

export default atWindow("woman", "rain_woman_seamless_v2");
