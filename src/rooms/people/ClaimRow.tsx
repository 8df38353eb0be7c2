/*
 * Offers the ownership of a room behind a question. Pressing the row opens the dialog, and onClaim
 * runs once that is confirmed. ClaimRow sends nothing itself, so its caller decides how the claim
 * is made; ClaimOffer is such a caller and adds the request, the busy state and the failure text.
 */
import { useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import { roomFailureMessage } from "@/rooms/labels/roomErrorMessage";
import { SheetNote } from "./RoomSheet";

const { manage, room: roomTexts } = focusRoomsStrings;
const texts = manage.claim;

/** For a room that has lost its owner: without a new one, nobody could ever change it again. */
export function ClaimRow({ disabled, onClaim }: { disabled: boolean; onClaim(): void }) {
  const [isAsked, setAsked] = useState(false);
  // Shared by the cancel button and by dismissing the dialog: both close the question and claim
  // nothing.
  const cancel = () => setAsked(false);
  return (
    <>
      <SettingsGroup>
        <SettingsRow
          description={texts.hint}
          disabled={disabled}
          icon="crown-outline"
          onPress={() => setAsked(true)}
          title={texts.title}
        />
      </SettingsGroup>
      <AppPortal>
        <GlassDialog
          actions={[
            {
              label: texts.confirm,
              tone: "primary",
              onPress() {
                // The question closes before the claim starts, so the dialog does not stay up for
                // the answer; a running claim shows through disabled on the row.
                setAsked(false);
                onClaim();
              },
            },
            { label: roomTexts.cancel, tone: "neutral", onPress: cancel },
          ]}
          description={texts.description}
          onDismiss={cancel}
          title={texts.title}
          visible={isAsked}
        />
      </AppPortal>
    </>
  );
}

/** For a member of a room that has no host left: they have no page to manage it from. */
export function ClaimOffer({ code, onClaimed }: { code: string; onClaimed(): void }) {
  const [isClaiming, setClaiming] = useState(false);
  const [error, setError] = useState<string | null>(null);
  async function claim() {
    setClaiming(true);
    setError(null);
    // Both outcomes are handled within then, so a refused claim does not reject here and the row
    // is freed on the next line. Success leaves no trace in this component: it is up to onClaimed
    // to have the room read again.
    await focusRoomsApi.claim(code).then(onClaimed, (failure) => setError(roomFailureMessage(failure)));
    setClaiming(false);
  }
  return (
    <>
      <ClaimRow disabled={isClaiming} onClaim={() => void claim()} />
      <SheetNote isError>{error}</SheetNote>
    </>
  );
}
