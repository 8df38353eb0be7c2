import { type ReactNode, useEffect, useState } from "react";
import { StyleSheet } from "react-native";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { useSignal } from "@/core/state/signal";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import { TonalButton } from "@/rooms/people/TonalButton";
import { ownTable, type TableSession } from "./ownTable";

const texts = focusRoomsStrings.table;

interface Props {
  session: TableSession;
  /** Stands here where the service has no tables, or none for the user. */
  children?: ReactNode;
}

/** Leads to the table of a session that is on or about to begin. */
export function TableDoor({ session, children }: Props) {
  const { code, startsAt } = session;
  const [isThere, setThere] = useState<boolean | null>(null);
  const isSeated = useSignal(ownTable, (own) => own?.session.startsAt === startsAt);
  useEffect(() => {
    let isCurrent = true;
    focusRoomsApi.table(code, startsAt).then(
      () => isCurrent && setThere(true),
      () => isCurrent && setThere(false),
    );
    return () => void (isCurrent = false);
  }, [code, startsAt]);

  if (!isThere) return isThere === false ? children : null;
  return (
    <TonalButton
      accessibilityHint={texts.openHint}
      compact
      contentStyle={styles.content}
      onPress={() => {
        selectionFeedback();
        ownTable.set({ session, isOpen: true });
      }}
    >
      {isSeated ? texts.backTo : texts.open}
    </TonalButton>
  );
}

const styles = StyleSheet.create({ content: { minHeight: 44 } });
