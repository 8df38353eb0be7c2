/*
 * Offers a settings row that opens the news by hand; it neither reads nor writes which revision
 * was seen.
 */
import { useState } from "react";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { appStrings } from "@/core/texts/appStrings";
import { offeredWhatsNewRelease } from "./offeredWhatsNewRelease";
import { WhatsNewDialog } from "./WhatsNewDialog";

/** Shows the whole release again, whatever was seen of it. */
export function WhatsNewSettings() {
  const [isOpen, setOpen] = useState(false);
  const release = offeredWhatsNewRelease();
  // Row and dialog both go when the platform has none of the items, as on the web, whose list
  // excludes the three current ones.
  if (release.items.length === 0) return null;
  return (
    <>
      <SettingsGroup>
        <SettingsRow
          icon="bullhorn-outline"
          onPress={withTick(() => setOpen(true))}
          title={appStrings.whatsNew.settingsAction}
        />
      </SettingsGroup>
      <WhatsNewDialog onDismiss={() => setOpen(false)} release={release} visible={isOpen} />
    </>
  );
}
