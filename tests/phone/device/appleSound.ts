/**
 * What an iPhone does with an app's sound. Whichever package sets it last has it its way, and there is a
 * microphone only for "playAndRecord".
 */
export const appleSound = { category: "playback" };
