import { useState } from "react";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { RoomSheet } from "@/rooms/people/RoomSheet";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import type { NamedRoom } from "@/rooms/service/lakeMode";
import { RoomShareCardDialog } from "@/rooms/share/RoomShareCardDialog";
import type { StoryCard } from "@/rooms/share/storyCard";
import { CreateRoomForm } from "./CreateRoomForm";
import { IdentitySheet } from "./IdentitySheet";
import { PreviewEnd } from "./PreviewEnd";
import { RoomCodeEntry } from "./RoomCodeEntry";
import { RoomList, type RoomListWishes } from "./RoomList";

const texts = focusRoomsStrings.roomsSheet;
const TITLES = { list: texts.title, create: texts.createTitle, code: focusRoomsStrings.codeTitle };

/** One showing of the sheet; another `id` starts it afresh. */
export interface RoomsSheetRequest {
  id: number;
  page: "list" | "create" | "code" | "appearance";
  /** From an invitation. */
  code?: string;
}

export interface RoomsSheetProps extends RoomListWishes {
  request: RoomsSheetRequest | null;
  /** False while another page is in front. */
  isAllowed: boolean;
  onDismiss(): void;
}

/** Chooses, makes or enters a room. It stays mounted while hidden, for what follows it: the user's appearance, then the share dialog. */
export function RoomsSheet({ request, isAllowed, onDismiss, ...wishes }: RoomsSheetProps) {
  const { appearanceEntry, available, cancelAppearance, config, enterRoom } = useFocusRooms();
  const [shareCard, setShareCard] = useState<StoryCard | null>(null);
  if (shareCard && !available) setShareCard(null);
  const shown = isAllowed && !appearanceEntry ? request : null;

  function handleCreated(room: NamedRoom) {
    enterRoom(room);
    onDismiss();
    setShareCard({ kind: "invite", ...room });
  }
  function dismissIdentity() {
    setShareCard(null);
    cancelAppearance();
    onDismiss();
  }

  return (
    <>
      <RoomPages
        {...wishes}
        onCreated={handleCreated}
        onDismiss={onDismiss}
        request={shown?.page === "appearance" ? null : shown}
      />
      <IdentitySheet
        entry={appearanceEntry}
        onDismiss={dismissIdentity}
        visible={isAllowed && (appearanceEntry !== null || (available && request?.page === "appearance"))}
      />
      <RoomShareCardDialog
        card={isAllowed && !appearanceEntry ? shareCard : null}
        onDismiss={() => setShareCard(null)}
        shareBaseUrl={config?.shareBaseUrl ?? null}
      />
    </>
  );
}

interface PagesProps extends Omit<RoomsSheetProps, "isAllowed"> {
  onCreated(room: NamedRoom): void;
}

interface Showing {
  id?: number;
  page: keyof typeof TITLES;
  code?: string;
  notice?: string;
  isLeaving?: boolean;
}

function RoomPages({ request, onDismiss, onCreated, ...wishes }: PagesProps) {
  const { available, enterRoom, enterInvitedRoom } = useFocusRooms();
  const [showing, setShowing] = useState<Showing>({ page: "list" });
  if (request && request.page !== "appearance" && request.id !== showing.id)
    setShowing({ ...request, page: request.page });
  const { id, page, code = null, notice = null, isLeaving = false } = showing;
  function turnTo(next: Showing["page"], told?: string) {
    endDoubleTap();
    setShowing({ id, page: next, notice: told });
  }
  const entering = (enter: (room: NamedRoom) => void) => (room: NamedRoom) => {
    selectionFeedback();
    enter(room);
    onDismiss();
  };

  return (
    <RoomSheet
      isFramed={page === "list"}
      isTall={page === "list"}
      // The code page stays without the service, to say that it is missing; the list behind it would not.
      onBack={page !== "list" && available ? () => turnTo("list") : undefined}
      onDismiss={onDismiss}
      onDismissRequest={(proceed) => {
        setShowing((now) => ({ ...now, isLeaving: true }));
        proceed();
      }}
      title={TITLES[page]}
      visible={request !== null && (available || page === "code")}
    >
      {page === "list" ? (
        <RoomList
          {...wishes}
          isCancelled={isLeaving}
          // What the service offers may be another with a preview.
          key={`${id} ${notice}`}
          notice={notice}
          onChoose={entering(enterRoom)}
          onOpenHostOptions={(room) => {
            onDismiss();
            wishes.onOpenHostOptions(room);
          }}
          onOpenPage={turnTo}
        >
          <PreviewEnd onEnded={() => setShowing((now) => ({ ...now, notice: undefined }))} />
        </RoomList>
      ) : page === "create" ? (
        <CreateRoomForm key={id} onCreated={onCreated} />
      ) : (
        <RoomCodeEntry
          initialCode={code}
          isCancelled={isLeaving}
          key={id}
          onEnter={entering((room) => enterInvitedRoom(room, code === null))}
          onPreview={(message) => turnTo("list", message)}
        />
      )}
    </RoomSheet>
  );
}
