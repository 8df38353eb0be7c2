/** The mix: a sound is on when its value is true. */
export type ActiveSounds = Readonly<Record<string, boolean>>;

/** Each from 0.05 to 1. */
export type SoundLevels = Readonly<Record<string, number>>;
