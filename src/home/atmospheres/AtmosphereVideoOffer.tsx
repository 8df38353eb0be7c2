/*
 * Maps the state of a remote film to the texts and colours of a download button. The state and the
 * download action come from the caller.
 */
import { useTheme } from "react-native-paper";
import { DownloadOfferButton } from "@/core/media/DownloadOfferButton";
import { megabytes } from "@/core/media/remoteMediaCatalog";
import type { RemoteMediaState } from "@/core/media/remoteMediaWatch";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.focusAtmospheres.video;

/** Offers the film of a companion at work. */
export function AtmosphereVideoOffer({ media }: { media: RemoteMediaState }) {
  const { colors } = useTheme();
  const { offer, downloading, progress, failed, download } = media;
  // Stays empty without an offer, and the spoken label then leaves the size out.
  const size = offer && texts.size(megabytes(offer.bytes));
  // A running download wins over an earlier failure. Progress is a fraction: 0.426 becomes 43 for
  // the text.
  const label = downloading
    ? texts.downloading(Math.round(progress * 100))
    : failed
      ? texts.retry
      : texts.download;
  // While downloading, the spoken label carries the percentage alone, though the size is still
  // passed on for display.
  return (
    <DownloadOfferButton
      label={label}
      size={size}
      accessibilityLabel={size && !downloading ? texts.withSize(label, size) : label}
      downloading={downloading}
      progress={progress}
      onPress={download}
      colors={{
        ink: colors.onSurface,
        secondary: colors.onSurfaceVariant,
        accent: colors.primary,
        fill: colors.primaryContainer,
      }}
    />
  );
}
