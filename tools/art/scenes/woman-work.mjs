/*
 * Hands `atWork` a figure and a poster's file name; the studio loads the scene it returns.
 */
import { atWork } from "../companions.mjs";

export default atWork("woman", "woman-work-poster.jpg");
