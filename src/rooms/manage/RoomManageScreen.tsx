/*
 * Shows one room's management page, found by the code in the route. The outer component turns that
 * code into a list of codes and keys the inner one by the first of them; the inner one loads the
 * room, shows failures, loading or a retry button, and leaves the choice of tools to a part that
 * looks at the user's role. When the loaded room comes back with another code, this is reported
 * upwards, the list grows and the route is rewritten, while the key stays the same, so the page
 * keeps its state.
 */
import { useLocalSearchParams, useNavigation } from "expo-router";
import { useEffect, useEffectEvent, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppBackground } from "@/core/background/AppBackground";
import { navigateBack } from "@/core/kit/pageNavigation";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { pageHeader, ScreenHeader } from "@/core/kit/ScreenHeader";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { CalmLoadingState } from "@/core/waiting/CalmLoadingState";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import { normalizeRoomCode } from "@/rooms/contract/identifiers";
import { ClaimRow } from "@/rooms/people/ClaimRow";
import { isHost } from "@/rooms/people/personWords";
import { SheetNote } from "@/rooms/people/RoomSheet";
import { TonalButton } from "@/rooms/people/TonalButton";
import { HostTools } from "./HostTools";
import { OwnerSettings } from "./OwnerSettings";
import { type ManagedRoom, useManagedRoom } from "./useManagedRoom";

const { manage } = texts;
/** An owner's people and settings stand apart: together they would be a page that nobody overlooks. */
type RoomPart = keyof typeof manage.partOf;
const PARTS = (["people", "settings"] satisfies RoomPart[]).map((value) => ({
  value,
  label: manage.partOf[value],
}));

export function RoomManageScreen() {
  const params = useLocalSearchParams<{ code?: string | string[] }>();
  // A route parameter may be a string, a list or absent: the first of a list counts, and an absent
  // one is read as empty text.
  const code = normalizeRoomCode([params.code].flat()[0] ?? "");
  const navigation = useNavigation<{ setParams(params: object): void }>();
  /** All codes that the room in front has had: a new one makes no other room of it. */
  const [codes, setCodes] = useState([code]);
  // Setting state while rendering makes React render again before it shows the children. With the
  // codes [A], a new code B makes [A, B]; the route then changes to B, which is in the list, so
  // nothing is reset. A route to C, which is not in it, starts over with [C].
  if (!codes.includes(code)) setCodes([code]);
  // The first code stays the room's identity here; the last one is what the route should carry.
  const [first = null] = codes;
  useEffect(() => {
    // The old code would find nothing after a reload.
    if (codes.length > 1) navigation.setParams({ code: codes.at(-1) });
  }, [codes, navigation]);
  // The key remounts the page for another room, so no state of the one before is left over. A
  // changed code of the same room keeps the key.
  return <RoomManagement code={first} key={first} onNewCode={(next) => setCodes([...codes, next])} />;
}

interface ManagementProps {
  code: string | null;
  onNewCode: (code: string) => void;
}

function RoomManagement({ code, onNewCode }: ManagementProps) {
  const { colors } = useTheme();
  const managed = useManagedRoom(code);
  const { room, message, refresh } = managed;
  // Until a room is loaded the given code stands in, so that the effect below has nothing to
  // report.
  const codeNow = room?.code ?? code;
  // The callback is a new function on each render and closes over the current list. As an effect
  // event it is called in its latest form without being a dependency that would run the effect
  // again.
  const tellNewCode = useEffectEvent(onNewCode);
  useEffect(() => {
    // The code given from above remains the first one even after a change, so this comparison
    // stays true from then on; the dependencies keep the same new code from being reported on
    // every render.
    if (codeNow && codeNow !== code) tellNewCode(codeNow);
  }, [codeNow, code]);
  // It is also the key of the scroll view, so the other part starts at its top and not at the old
  // scroll position.
  const [part, setPart] = useState<RoomPart>("people");
  const column = [styles.column, { maxWidth: useResponsiveLayout().contentMaxWidth }];
  // Only the owner of a room that is not archived can switch between parts. Otherwise null is
  // passed on as the part, and the role alone decides what is shown.
  const hasParts = room?.role === "owner" && !room.archived;
  return (
    <AppBackground backdrop="canvas">
      <SafeAreaFrame style={styles.fill}>
        <ScreenHeader
          backLabel={appStrings.common.back}
          onBack={() => navigateBack()}
          style={[column, pageHeader]}
          subtitle={room?.name}
          title={texts.roomsSheet.hostOptions}
        />
        {/* Above what scrolls: a failure must be seen from every row. */}
        <View style={[column, styles.top]}>
          <SheetNote isError>{message}</SheetNote>
          {hasParts ? (
            <SegmentedControl
              accessibilityLabel={manage.parts}
              onChange={setPart}
              options={PARTS}
              value={part}
            />
          ) : null}
        </View>
        <ScrollView contentContainerStyle={[column, styles.content]} key={part}>
          {room ? (
            <ManagedPart {...managed} part={hasParts ? part : null} room={room} />
          ) : !message ? (
            <CalmLoadingState
              color={colors.primary}
              message={texts.loading}
              textColor={colors.onSurfaceVariant}
            />
          ) : code && message !== manage.hostsOnly ? (
            <TonalButton onPress={refresh}>{texts.retry}</TonalButton>
          ) : null}
        </ScrollView>
      </SafeAreaFrame>
    </AppBackground>
  );
}

function ManagedPart({ part, ...managed }: ManagedRoom & { part: RoomPart | null }) {
  const { act, isActing, room } = managed;
  const { code, role, archived, canClaim } = room;
  // Someone who is no host but may claim the room passes this line and gets the claim row without
  // any tools. In an archived room the owner still reaches the settings, though the part is null
  // there; another host gets no tools.
  if (!isHost(role) && !canClaim) return <SheetNote>{manage.hostsOnly}</SheetNote>;
  return (
    <>
      {canClaim ? (
        <ClaimRow disabled={isActing} onClaim={() => void act(() => focusRoomsApi.claim(code))} />
      ) : null}
      {archived ? <SheetNote>{texts.errors.archived ?? null}</SheetNote> : null}
      {part === "settings" || (archived && role === "owner") ? (
        <OwnerSettings {...managed} />
      ) : isHost(role) && !archived ? (
        <HostTools {...managed} />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: { alignSelf: "center", width: "100%" },
  top: { gap: space.xs, paddingHorizontal: space.gutter, paddingTop: space.xxs },
  content: { gap: space.lg, padding: space.gutter, paddingTop: space.xs },
});
