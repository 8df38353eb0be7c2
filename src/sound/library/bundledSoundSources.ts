import brownNoise from "@assets/sounds/ambient/brownNoise.m4a";
import forestBreeze from "@assets/sounds/ambient/forestBreeze.m4a";
import gentleStream from "@assets/sounds/ambient/gentleStream.m4a";
import windowRain from "@assets/sounds/ambient/windowRain.m4a";

/** The loops that ship with the app, by sound id. */
export const bundledSoundSources: Readonly<Record<string, number>> = {
  windowRain,
  forestBreeze,
  gentleStream,
  brownNoise,
};
