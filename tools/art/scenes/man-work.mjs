/*
 * Passes a figure's name and a poster file to atWork.
 */
import { atWork } from "../companions.mjs";

export default atWork("man", "man-work-poster.jpg");
