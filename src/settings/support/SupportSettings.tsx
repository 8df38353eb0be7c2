/*
 * Lists the ways to reach support: rating the app, opening the contact page and copying the
 * support code. The first two rows appear only when their address exists, while the code row is
 * always drawn. Both open through one shared hook, whose footer is placed under the group.
 */
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { appStrings } from "@/core/texts/appStrings";
import { readWebLink } from "@/core/webLink";
import { openOutside } from "@/settings/frame/openOutside";
import { useOutsideLinks } from "@/settings/frame/useOutsideLinks";
import { openManualAppReviewAsync } from "@/settings/review/appReview";
import { getManualStoreReviewUrl } from "@/settings/review/manualStoreReviewUrl";
import { SupportCodeRow } from "./SupportCodeRow";

const texts = appStrings.preferences.legal;

export function SupportSettings() {
  // The rows hand open a function to run, not a call already made, so nothing opens while the page
  // is being drawn.
  const { open, footer } = useOutsideLinks();
  const supportPage = readWebLink("/support/");
  return (
    <SettingsGroup footer={footer}>
      {getManualStoreReviewUrl() ? (
        <SettingsRow
          accessibilityHint={texts.opensInStore}
          accessory="external"
          icon="star-outline"
          onPress={() => open(openManualAppReviewAsync)}
          title={texts.rateApp}
        />
      ) : null}
      {supportPage ? (
        <SettingsRow
          accessibilityHint={texts.opensInBrowser}
          accessory="external"
          icon="message-text-outline"
          onPress={() => open(() => openOutside(supportPage.href))}
          title={texts.contactUs}
        />
      ) : null}
      <SupportCodeRow />
    </SettingsGroup>
  );
}
