/*
 * Lists a room's members page by page and lets a host act on them. The hook reads the pages and
 * guards against late answers; the list leaves out people hidden on this side and opens a menu for
 * the pressed member. The chosen action comes back to run, which either handles it locally or
 * sends a request, then tells the owner of the sheet and reads the list again from its start.
 * Kicking and transferring pass through a second dialog first.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { createLatest } from "@/core/async/latest";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { mixedTitle } from "@/core/texts/direction";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { isNotFound } from "@/rooms/client/RoomApiError";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import type { RoomMember } from "@/rooms/contract/members";
import type { RoomRole } from "@/rooms/contract/vocabulary";
import { displayAuraName, distinctNames } from "@/rooms/labels/auraNames";
import { roomFailureMessage } from "@/rooms/labels/roomErrorMessage";
import { PersonLight } from "@/rooms/lights/PersonLight";
import { PersonRow } from "@/rooms/people/PersonRow";
import { ReportDialog, type ReportTarget } from "@/rooms/people/ReportDialog";
import { RoomSheet, SheetNote } from "@/rooms/people/RoomSheet";
import { useLastSubject } from "@/rooms/people/useLastSubject";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import { type MemberAction, memberActions } from "./memberActions";

const { members: texts, room: roomTexts, roles, joinLabels } = focusRoomsStrings;

interface Props {
  code: string;
  myRole: RoomRole;
  visible: boolean;
  onChanged(): void;
  onDismiss(): void;
}

export function MembersSheet({ visible, onDismiss, ...rest }: Props) {
  return (
    <RoomSheet onDismiss={onDismiss} title={texts.title} visible={visible}>
      <Members {...rest} />
    </RoomSheet>
  );
}

function useMembers(code: string) {
  const [page, setPage] = useState<{ members: RoomMember[]; nextOffset: number | null }>({
    members: [],
    nextOffset: null,
  });
  // Begins as true because the first read starts from an effect that does not go through load;
  // otherwise the list would call itself empty before any answer had come.
  const [isLoading, setLoading] = useState(true);
  const [message, setMessage] = useState<string | null>(null);
  const [begin] = useState(createLatest);
  // Takes a new ticket from begin, which makes earlier reads outdated. An outdated read changes
  // neither the page, the message nor the loading flag, so a slow answer cannot overwrite a newer
  // one.
  function read(offset: number) {
    const isLatest = begin();
    return focusRoomsApi
      .members(code, offset)
      .then(
        ({ members, nextOffset }) => {
          // People who join meanwhile push a row over into the next page.
          const before =
            offset === 0
              ? []
              : page.members.filter(({ pid }) => !members.some((member) => member.pid === pid));
          // Rows that come again are taken from the new page: with A, B, C held and C, D arriving,
          // before is A, B and the list becomes A, B, C, D. A repeated pid would also give two
          // rows the same key. An offset of 0 replaces the whole list.
          if (isLatest()) setPage({ members: [...before, ...members], nextOffset });
        },
        (failure) => isLatest() && setMessage(roomFailureMessage(failure)),
      )
      .then(() => isLatest() && setLoading(false));
  }
  // An effect event sees the values of the latest render without being a dependency, so the effect
  // runs again for a new code but not for a newly loaded page.
  const readFirst = useEffectEvent(() => void read(0));
  useEffect(() => readFirst(), [code]);
  // For reads after the first: shows the loading state and clears an old message before asking.
  // The promise settles even if the request fails, as read turns the failure into a message.
  function load(offset: number) {
    setLoading(true);
    setMessage(null);
    return read(offset);
  }
  return { ...page, isLoading, message, setMessage, load };
}

function Members({ code, myRole, onChanged }: Pick<Props, "code" | "myRole" | "onChanged">) {
  const { colors } = useTheme();
  const { hiddenFor, hideMember } = useFocusRooms();
  const { members, nextOffset, isLoading, message, setMessage, load } = useMembers(code);
  const [selected, setSelected] = useState<RoomMember | null>(null);
  const [report, setReport] = useState<ReportTarget | null>(null);
  const hidden = hiddenFor(code);
  const listed = members.filter(({ pid }) => !hidden.includes(pid));
  // Names are matched to rows by index, so they must be made from the filtered list. Made from
  // members, they would slip by one after the first hidden person.
  const names = distinctNames(listed);

  // Hiding and reporting end early, without a request from here or a new read. The other four
  // actions change the room on the server and share the error handling and the refresh below.
  async function run(action: MemberAction, { pid }: RoomMember) {
    setSelected(null);
    if (action === "hide") return hideMember(code, pid);
    if (action === "report") return setReport({ pid, code });
    // Once hide and report have returned, the type of action is narrowed to these four keys. A new
    // kind of action without an entry here fails the type check at the lookup.
    const changes = {
      kick: () => focusRoomsApi.kick(code, pid),
      promote: () => focusRoomsApi.setRole(code, pid, "moderator"),
      demote: () => focusRoomsApi.setRole(code, pid, "member"),
      transfer: () => focusRoomsApi.transfer(code, pid),
    };
    try {
      await changes[action]();
    } catch (failure) {
      // Not found counts as done, since the member or room is no longer there to change; the
      // refresh then brings the list up to date. Any other failure is shown and leaves the list as
      // it was.
      if (!isNotFound(failure)) return setMessage(roomFailureMessage(failure));
    }
    onChanged();
    // Starts again from the first page, because a change can move or remove rows and so make the
    // held offsets wrong. Further pages have to be loaded again.
    await load(0);
  }

  return (
    <>
      <SheetNote>{hidden.length > 0 ? texts.hiddenCount(hidden.length) : null}</SheetNote>
      <SheetNote isError>{message}</SheetNote>
      <View>
        {listed.map((member, index) => {
          const name = member.self ? `${mixedTitle(names[index]!)} · ${texts.you}` : names[index]!;
          // Someone who has left stays in the list, with a fainter light and a word in place of
          // the minutes.
          const hasLeft = member.state === "left";
          const status = hasLeft ? texts.left : texts.minutes(member.minutes);
          return (
            <Pressable
              accessibilityHint={member.self ? undefined : roomTexts.menu}
              aria-label={joinLabels(name, status)}
              disabled={member.self}
              key={member.pid}
              onPress={() => {
                selectionFeedback();
                setSelected(member);
              }}
              role="button"
              style={({ pressed }) => pressed && styles.pressed}
            >
              <PersonRow
                detail={member.role ? `${status} · ${roles[member.role]}` : status}
                light={<PersonLight light={member.aura.palette} opacity={hasLeft ? 0.4 : 1} size={40} />}
                name={name}
              >
                {member.self ? null : <Icon color={colors.outline} size={20} source="dots-horizontal" />}
              </PersonRow>
            </Pressable>
          );
        })}
      </View>
      {listed.length === 0 && !message ? (
        <View style={styles.empty}>
          <Icon color={colors.onSurfaceVariant} size={32} source="account-group-outline" />
          <SheetNote>{isLoading ? null : texts.empty}</SheetNote>
        </View>
      ) : null}
      {nextOffset === null ? null : (
        <AppButton disabled={isLoading} loading={isLoading} onPress={() => void load(nextOffset)}>
          {texts.loadMore}
        </AppButton>
      )}
      <MemberDialogs
        member={selected}
        myRole={myRole}
        onDismiss={() => setSelected(null)}
        onRun={(action, member) => void run(action, member)}
      />
      <ReportDialog onDismiss={() => setReport(null)} target={report} />
    </>
  );
}

interface DialogsProps {
  member: RoomMember | null;
  myRole: RoomRole;
  onRun(action: MemberAction, member: RoomMember): void;
  onDismiss(): void;
}

/** What can be done with a member; what cannot be taken back asks first. */
function MemberDialogs({ member, myRole, onRun, onDismiss }: DialogsProps) {
  // Keeps the last member after the selection is cleared, so the title and buttons remain while
  // the dialog closes. It is null until somebody has been selected.
  const shown = useLastSubject(member);
  const [asked, setAsked] = useState<"kick" | "transfer" | null>(null);
  const question = useLastSubject(asked) ?? "kick";
  // Clears the question along with the member. Without this, the next member selected would land
  // directly in the confirmation instead of the menu.
  if (!member && asked) setAsked(null);
  if (!shown) return null;
  const cancel = { label: roomTexts.cancel, tone: "neutral", onPress: onDismiss } as const;
  return (
    <AppPortal>
      <GlassDialog
        actions={[
          ...memberActions(myRole, shown).map((action) => ({
            label: texts[action],
            tone: action === "kick" ? ("danger" as const) : ("choice" as const),
            // Setting asked hides the menu and shows the question, as their conditions exclude
            // each other. The other actions run straight away.
            onPress: () =>
              action === "kick" || action === "transfer" ? setAsked(action) : onRun(action, shown),
          })),
          cancel,
        ]}
        onDismiss={onDismiss}
        title={displayAuraName(shown.aura, shown.customName)}
        visible={member !== null && asked === null}
      />
      <GlassDialog
        actions={[
          {
            label: texts[question],
            tone: question === "kick" ? "danger" : "primary",
            onPress: () => onRun(question, shown),
          },
          cancel,
        ]}
        description={question === "kick" ? texts.kickConfirm : texts.transferConfirm}
        onDismiss={onDismiss}
        title={texts[question]}
        visible={asked !== null}
      />
    </AppPortal>
  );
}

const styles = StyleSheet.create({
  pressed: { opacity: 0.7 },
  empty: { alignItems: "center", gap: 8, paddingVertical: 24 },
});
