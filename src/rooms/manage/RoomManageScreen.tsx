import { useLocalSearchParams } from "expo-router";
import { ScrollView, StyleSheet, View } from "react-native";
import { AppBackground } from "@/core/background/AppBackground";
import { navigateBack } from "@/core/kit/pageNavigation";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { pageHeader, ScreenHeader } from "@/core/kit/ScreenHeader";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { CalmLoadingState } from "@/core/waiting/CalmLoadingState";
import { normalizeRoomCode } from "@/rooms/contract/identifiers";
import { isHost } from "@/rooms/people/personWords";
import { SheetNote } from "@/rooms/people/RoomSheet";
import { TonalButton } from "@/rooms/people/TonalButton";
import { HostTools } from "./HostTools";
import { OwnerSettings } from "./OwnerSettings";
import { useManagedRoom } from "./useManagedRoom";

export function RoomManageScreen() {
  useAppLaunchScreenReady(true);
  const params = useLocalSearchParams<{ code?: string | string[] }>();
  const code = normalizeRoomCode([params.code].flat()[0] ?? "");
  return <RoomManagement code={code} key={code} />;
}

function RoomManagement({ code }: { code: string | null }) {
  const managed = useManagedRoom(code);
  const { room, message, refresh } = managed;
  return (
    <AppBackground backdrop="canvas">
      <SafeAreaFrame style={styles.fill}>
        <ScreenHeader
          backLabel={appStrings.common.back}
          onBack={() => navigateBack()}
          style={[styles.column, pageHeader]}
          subtitle={room?.name}
          title={texts.roomsSheet.hostOptions}
        />
        {/* Above what scrolls: a failure must be seen from every row. */}
        <View style={[styles.column, styles.message]}>
          <SheetNote isError>{message}</SheetNote>
        </View>
        <ScrollView contentContainerStyle={[styles.column, styles.content]}>
          {!room ? (
            !message ? (
              <CalmLoadingState label={texts.loading} />
            ) : code ? (
              <TonalButton onPress={refresh}>{texts.retry}</TonalButton>
            ) : null
          ) : isHost(room.role) ? (
            <>
              {room.archived ? (
                <SheetNote>{texts.errors.archived ?? null}</SheetNote>
              ) : (
                <HostTools {...managed} room={room} />
              )}
              {room.role === "owner" ? <OwnerSettings {...managed} room={room} /> : null}
            </>
          ) : (
            <SheetNote>{texts.manage.hostsOnly}</SheetNote>
          )}
        </ScrollView>
      </SafeAreaFrame>
    </AppBackground>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: { alignSelf: "center", maxWidth: 640, width: "100%" },
  message: { paddingHorizontal: space.gutter },
  content: { gap: space.lg, padding: space.gutter, paddingTop: space.xs },
});
