/*
 * Offers the download of the city list and follows it through progress, failure and retry. The
 * state and the download action come from the caller's media object; this component turns them
 * into words and colours.
 */
import { View } from "react-native";
import { useTheme } from "react-native-paper";
import { SettingsFootnote } from "@/core/kit/SettingsRow";
import { space } from "@/core/look/theme";
import { DownloadOfferButton } from "@/core/media/DownloadOfferButton";
import { megabytes } from "@/core/media/remoteMediaCatalog";
import type { RemoteMediaState } from "@/core/media/remoteMediaWatch";
import { CONTENT_API_BASE } from "@/core/settings";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.prayerReminders.cityList;
const spacing = { gap: space.sm };

export function CityListOffer({ media }: { media: RemoteMediaState }) {
  const { colors } = useTheme();
  const { offer, downloading, progress, failed, isFull, download } = media;
  // Without a content address there is nothing to download from, so a note replaces the button.
  // The theme hook stays above this return, since hooks must run in the same order on each render.
  if (!CONTENT_API_BASE) return <SettingsFootnote>{texts.unavailable}</SettingsFootnote>;

  const action = failed ? texts.retry : texts.download;
  // Progress is a fraction: 0.426 is shown as 43 percent. A running download takes precedence over
  // the retry label.
  const label = downloading ? texts.downloading(Math.round(progress * 100)) : action;
  // Stays undefined until the offer is known; the spoken label then leaves the size out.
  const size = offer && texts.size(megabytes(offer.bytes));
  return (
    <View style={spacing}>
      <SettingsFootnote tone={failed ? "error" : "neutral"}>
        {failed ? (isFull ? texts.storageFull : texts.failed) : texts.body}
      </SettingsFootnote>
      <DownloadOfferButton
        accessibilityLabel={size && !downloading ? texts.withSize(label, size) : label}
        colors={{
          ink: colors.onSurface,
          secondary: colors.onSurfaceVariant,
          accent: colors.primary,
          fill: colors.primaryContainer,
        }}
        downloading={downloading}
        label={label}
        onPress={download}
        progress={progress}
        size={size}
      />
    </View>
  );
}
