/*
 * Gathers the settings for privacy and data: the backup, the sharing switch, the rooms' data and
 * the legal documents. The first three are components that look after themselves; only the list of
 * documents is built here.
 */
import { DataBackupSection } from "@/account/file/DataBackupSection";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { appStrings } from "@/core/texts/appStrings";
import { readWebLink } from "@/core/webLink";
import { openOutside } from "@/settings/frame/openOutside";
import { useOutsideLinks } from "@/settings/frame/useOutsideLinks";
import { FocusingNowSharingGroup } from "./FocusingNowSharingGroup";
import { RoomsDataGroup } from "./RoomsDataGroup";

const { legal, settingsNavigation } = appStrings.preferences;
/**
 * `path` serves twice, as the React key and as the input for the web address, so it must differ
 * between entries.
 */
const DOCUMENTS = [
  { icon: "shield-lock-outline", title: legal.privacyPolicy, path: "/privacy/" },
  { icon: "file-document-outline", title: legal.termsOfUse, path: "/terms/" },
];

export function PrivacyDataSettings() {
  // These two belong together: the documents are opened through `open`, and `footer` stands under
  // the same group.
  const { open, footer } = useOutsideLinks();
  return (
    <>
      <DataBackupSection />
      <FocusingNowSharingGroup />
      <RoomsDataGroup />
      <SettingsGroup footer={footer} label={settingsNavigation.privacyData.documentsTitle}>
        {DOCUMENTS.map(({ icon, title, path }) => {
          // Without an address the row is left out, so no entry is drawn that leads nowhere.
          const address = readWebLink(path);
          return address ? (
            <SettingsRow
              accessibilityHint={legal.opensInBrowser}
              accessory="external"
              icon={icon}
              key={path}
              onPress={() => open(() => openOutside(address.href))}
              title={title}
            />
          ) : null;
        })}
      </SettingsGroup>
    </>
  );
}
