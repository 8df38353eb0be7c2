/*
 * Lets the user set how they appear, either as privacy settings or as a step before entering a
 * place. `LoadedForm` gets the profile and mounts the form on it; the form hands its draft back
 * through `foot`, whose button saves it. Saving and deleting both pass through `run`, which lets
 * one job in at a time and keeps the spinner and the failure message. Deletion is offered in the
 * settings alone, and asks first in a dialog over the sheet.
 */
import { useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { hiddenInPlace } from "@/platform/view/viewStyles";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import type { RoomProfile } from "@/rooms/contract/profile";
import { isolatedRoomName } from "@/rooms/labels/isolatedRoomName";
import { roomErrorMessage, roomFailureMessage } from "@/rooms/labels/roomErrorMessage";
import { RoomSheet, SheetNote } from "@/rooms/people/RoomSheet";
import { TonalButton } from "@/rooms/people/TonalButton";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import type { LakeMode } from "@/rooms/service/lakeMode";
import { IdentityForm } from "./IdentityForm";
import { sheetStyles } from "./sheetStyles";

const { appearance, identity, privacy } = focusRoomsStrings;
const deletion = appStrings.preferences.settingsNavigation.privacyData.rooms;
/**
 * Fills the hidden form that holds the sheet's height during loading. It is not a default for the
 * user: the real form is mounted anew with the profile that was read.
 */
const NO_PROFILE: RoomProfile = {
  aura: { adjective: 0, palette: 0, rim: 0, symbol: 0 },
  customName: null,
  hideIntention: false,
  hideName: false,
};

interface Props {
  visible: boolean;
  /** The place that waits for the user's word; without one, these are their privacy settings. */
  entry: LakeMode | null;
  onDismiss(): void;
}

/** How the user appears to others. */
export function IdentitySheet({ visible, entry, onDismiss }: Props) {
  const { colors } = useTheme();
  const { confirmAppearance, deleteRoomData } = useFocusRooms();
  // Names the running job, so that its own button spins while both buttons and the form are
  // disabled.
  const [work, setWork] = useState<"saving" | "deleting" | null>(null);
  const [message, setMessage] = useState<string | null>(null);
  const [isAsked, setAsked] = useState(false);
  // A ref beside `work`, because it changes at once. Two presses before the next render would both
  // still see `work` as null.
  const isBusy = useRef(false);
  // Clears an old failure during render once the sheet is hidden, so that the next showing starts
  // without it. The check on `message` keeps this from setting state on every render.
  if (!visible && message) setMessage(null);
  // Null both for the settings and for an entry without a room. Together with `entry` it picks one
  // of three wordings: settings, a named room, or the shared place.
  const roomName = entry?.room ? isolatedRoomName(entry.room.name) : null;

  // Runs one job and turns its failure into a line for the foot; `word` chooses the text. A second
  // call during a job is dropped, not queued.
  async function run(kind: typeof work, job: () => Promise<void>, word: (failure: unknown) => string) {
    if (isBusy.current) return;
    isBusy.current = true;
    setWork(kind);
    setMessage(null);
    // Both outcomes are handled in this one `then`, so a rejected job still reaches the two lines
    // below that release the lock and the buttons.
    await job().then(
      () => {
        successFeedback();
        // With an entry the sheet is not dismissed from here; the job itself has already confirmed
        // the appearance.
        if (!entry) onDismiss();
      },
      (failure) => setMessage(word(failure)),
    );
    isBusy.current = false;
    setWork(null);
  }
  // The order matters: the place is confirmed with the profile the service returned, so a failed
  // update confirms nothing. A failure of either step ends up as the same kind of message.
  const save = (changes: Partial<RoomProfile>) =>
    run(
      "saving",
      async () => confirmAppearance(entry, await focusRoomsApi.updateProfile(changes)),
      roomFailureMessage,
    );
  // The question is closed before the work starts, which makes the sheet beneath it active again
  // to show the spinner or the failure. The failure text is the same whatever the cause.
  function deleteEverything() {
    setAsked(false);
    void run("deleting", deleteRoomData, () => deletion.failed);
  }

  // The form calls this while rendering, with its current draft, so a press sends what the form
  // shows at that moment.
  const foot = (changes: Partial<RoomProfile>) => (
    <>
      <SheetNote isError>{message}</SheetNote>
      <AppButton
        contentStyle={sheetStyles.mainButton}
        disabled={work !== null}
        loading={work === "saving"}
        mode="contained"
        onPress={() => void save(changes)}
      >
        {!entry ? identity.save : roomName ? appearance.enterRoom : appearance.join}
      </AppButton>
    </>
  );

  return (
    <>
      <RoomSheet
        interactionEnabled={!isAsked}
        isCloseDisabled={work !== null}
        isFramed
        onDismiss={onDismiss}
        onDismissRequest={(proceed) => work === null && proceed()}
        title={!entry ? privacy.title : roomName ? appearance.roomTitle(roomName) : appearance.togetherTitle}
        visible={visible}
      >
        <LoadedForm
          disabled={work !== null}
          foot={foot}
          intro={
            <SheetNote>
              {!entry ? null : roomName ? appearance.room(roomName) : appearance.together}
            </SheetNote>
          }
        >
          {entry ? null : (
            <AppButton
              contentStyle={sheetStyles.mainButton}
              disabled={work !== null}
              loading={work === "deleting"}
              onPress={() => {
                selectionFeedback();
                setAsked(true);
              }}
              textColor={colors.error}
            >
              {deletion.title}
            </AppButton>
          )}
        </LoadedForm>
      </RoomSheet>
      {/* Mounted after the sheet, to lie over it. */}
      {visible && !entry ? (
        <AppPortal>
          <GlassDialog
            actions={[
              { label: deletion.cancel, tone: "primary", onPress: () => setAsked(false) },
              { label: deletion.confirm, tone: "danger", onPress: deleteEverything },
            ]}
            description={deletion.confirmDescription}
            icon="account-remove-outline"
            onDismiss={() => setAsked(false)}
            title={deletion.confirmTitle}
            visible={isAsked}
          />
        </AppPortal>
      ) : null}
    </>
  );
}

/** Reads the profile once for each showing: reading it again after a deletion would make a new identity. */
function LoadedForm(form: Omit<Parameters<typeof IdentityForm>[0], "profile">) {
  const { profile: remembered, rememberProfile } = useFocusRooms();
  // A copy of its own, so that a provider that forgets the profile, as after a deletion, does not
  // send the effect below to read again while this is mounted. With a remembered profile nothing
  // is requested at all.
  const [profile, setProfile] = useState(remembered);
  const [hasFailed, setFailed] = useState(false);
  useEffect(() => {
    // A failure stops here until the retry button clears `hasFailed`, which runs the effect again.
    // Without this check a failed read would repeat itself endlessly.
    if (profile || hasFailed) return;
    let isShown = true;
    focusRoomsApi.profile().then(
      (read) => {
        // An answer that arrives after unmounting is neither shown nor remembered.
        if (!isShown) return;
        setProfile(read);
        rememberProfile(read);
      },
      () => setFailed(true),
    );
    return () => void (isShown = false);
  }, [hasFailed, profile, rememberProfile]);

  // Swapping the framed placeholder for this element mounts a new form, which is what lets its
  // states start from the profile just read.
  if (profile) return <IdentityForm {...form} profile={profile} />;
  return (
    <View style={styles.frame}>
      {/* It gives the sheet its height already. */}
      <View aria-hidden style={styles.unseen}>
        <IdentityForm {...form} disabled profile={NO_PROFILE} />
      </View>
      <View style={styles.waiting}>
        <SheetNote isError={hasFailed}>
          {hasFailed ? roomErrorMessage("network") : appearance.loading}
        </SheetNote>
        {hasFailed ? <TonalButton onPress={() => setFailed(false)}>{appearance.retry}</TonalButton> : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flexShrink: 1 },
  unseen: { ...hiddenInPlace, flexShrink: 1 },
  waiting: { alignItems: "center", gap: space.sm, inset: 0, justifyContent: "center", position: "absolute" },
});
