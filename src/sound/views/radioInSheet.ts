import { appStrings } from "@/core/texts/appStrings";
import { isRadioActive, type QuranRadioContext } from "@/sound/radio/quranRadio";

export const RADIO_ICON = "book-open-variant";

/** A paused station counts too, and one that is about to start. */
export function isRadioOn(radio: QuranRadioContext | null): radio is QuranRadioContext {
  return radio !== null && (radio.pendingId !== null || isRadioActive(radio.snapshot));
}

/** After a failed request it is offered too, so that the user can try again. */
export function isRadioOffered(radio: QuranRadioContext | null): boolean {
  return radio !== null && (radio.enabled || radio.catalogError);
}

/** Null while no station can be named. */
export function getStationTitle({ snapshot, stations, pendingId }: QuranRadioContext): string | null {
  return snapshot.station?.title ?? stations.find(({ id }) => id === pendingId)?.title ?? null;
}

export function getRadioName(radio: QuranRadioContext): string {
  return getStationTitle(radio) ?? appStrings.ambientAudio.tabs.quran;
}
