/*
 * Hands `atWindow` a figure and a picture name; the studio loads the scene it returns.
 */
import { atWindow } from "../companions.mjs";

export default atWindow("man", "rain_man_seamless_v2");
