import { openPage } from "@/core/kit/pageNavigation";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusAtmosphere } from "./FocusAtmosphereProvider";

const texts = appStrings.focusAtmospheres;

/** The `ControlTile` that leads to the atmospheres; `leave` closes the sheet it stands on. */
export function useFocusAtmosphereTile(leave?: () => void) {
  const { effectiveAtmosphereId } = useFocusAtmosphere();
  return {
    icon: "image-filter-hdr",
    title: texts.tileTitle,
    value: texts.options[effectiveAtmosphereId].title,
    accessibilityHint: texts.open,
    onPress: () => {
      leave?.();
      openPage("/focus-atmospheres");
    },
  };
}
