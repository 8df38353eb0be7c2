/*
 * Asks for confirmation before a room gets a new code, is archived or is restored. The three
 * dialogs are built from one list, and the asked kind decides which of them is visible; confirming
 * runs the matching operation through the shared act function.
 */
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import type { ManagedRoom } from "./useManagedRoom";

const { manage: texts, room: roomTexts } = focusRoomsStrings;

export type RoomQuestion = "rotate" | "archive" | "restore";

interface Props extends Pick<ManagedRoom, "room" | "act"> {
  /**
   * Any text that is none of the three kinds, like null, leaves every dialog closed.
   */
  asked: string | null;
  onDismiss(): void;
}

/** Changes that reach everybody in a room ask first. */
export function RoomQuestions({ room: { code }, act, asked, onDismiss }: Props) {
  const operations = {
    rotate: () => focusRoomsApi.rotate(code),
    // The room is fetched again after archiving, so that act is given the result of that request
    // and not the one of archiving.
    archive: () => focusRoomsApi.archive(code).then(() => focusRoomsApi.get(code)),
    restore: () => focusRoomsApi.restore(code),
  };
  return (
    <AppPortal>
      {(["rotate", "archive", "restore"] satisfies RoomQuestion[]).map((kind) => (
        <GlassDialog
          actions={[
            {
              label: texts[kind].confirm,
              tone: kind === "archive" ? "danger" : "primary",
              onPress() {
                // The question closes first and does not wait for the request, whose outcome is
                // left to act.
                onDismiss();
                void act(operations[kind]);
              },
            },
            { label: roomTexts.cancel, tone: "neutral", onPress: onDismiss },
          ]}
          description={texts[kind].description}
          key={kind}
          onDismiss={onDismiss}
          title={texts[kind].title}
          visible={asked === kind}
        />
      ))}
    </AppPortal>
  );
}
