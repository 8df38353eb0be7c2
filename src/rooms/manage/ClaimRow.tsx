/*
 * Asks for confirmation before the person using it claims a room. Pressing the row raises a local
 * flag, which shows the dialog; cancelling and dismissing share one handler that lowers it without
 * a request. Confirming passes the claim to the act function of the managed room, whose isActing
 * flag in turn disables the row.
 */
import { useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import type { ManagedRoom } from "./useManagedRoom";

const { manage, room: roomTexts } = focusRoomsStrings;
const texts = manage.claim;

/** For a room that has lost its owner: without a new one, nobody could ever change it again. */
export function ClaimRow({ room, act, isActing }: ManagedRoom) {
  const [isAsked, setAsked] = useState(false);
  const cancel = () => setAsked(false);
  return (
    <>
      <SettingsGroup>
        <SettingsRow
          description={texts.hint}
          disabled={isActing}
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
                // Closes the question before the request starts, so it cannot be confirmed a
                // second time while the claim is under way.
                setAsked(false);
                void act(() => focusRoomsApi.claim(room.code));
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
