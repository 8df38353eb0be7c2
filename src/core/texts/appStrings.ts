/** Every text of the app outside the tables of its own modules, one group for each feature. */
export * as appStrings from "./appTexts";
