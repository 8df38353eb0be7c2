import { appStrings } from "@/core/texts/appStrings";
import { isRadioActive, type QuranRadioContext } from "@/sound/radio/quranRadio";

type Radio = QuranRadioContext | null;

export const RADIO_ICON = "book-open-variant";

/** A paused station counts too, and one that is about to start. */
export function isRadioOn(radio: Radio): boolean {
  return radio !== null && (radio.pendingId !== null || isRadioActive(radio.snapshot));
}

/** After a failed request it is offered too, so that the user can try again. */
export function isRadioOffered(radio: Radio): boolean {
  return radio !== null && (radio.enabled || radio.catalogError);
}

/** Null while no station can be named. */
export function getStationTitle(radio: Radio): string | null {
  const { snapshot, stations = [], pendingId } = radio ?? {};
  return snapshot?.station?.title ?? stations.find(({ id }) => id === pendingId)?.title ?? null;
}

/** Null while the radio is off. */
export function getRadioName(radio: Radio): string | null {
  return isRadioOn(radio) ? (getStationTitle(radio) ?? appStrings.ambientAudio.tabs.quran) : null;
}
