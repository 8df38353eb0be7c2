/*
 * Lists those who ask to enter a room, with a button to approve and one to decline. The requests,
 * the decision under way and the decide function all come from useJoinRequests, so the rows keep
 * no state.
 */
import { StyleSheet } from "react-native";
import { AppButton } from "@/core/kit/AppButton";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { distinctNames } from "@/rooms/labels/auraNames";
import { PersonLight } from "@/rooms/lights/PersonLight";
import { PersonRow } from "./PersonRow";
import { TonalButton } from "./TonalButton";
import type { useJoinRequests } from "./useJoinRequests";

const texts = focusRoomsStrings.room;

export function JoinRequestRows({ requests, decidingPid, decide }: ReturnType<typeof useJoinRequests>) {
  // Names are worked out for the whole list at once, so that they can differ from one another, and
  // are matched to the requests by index.
  const names = distinctNames(requests ?? []);
  // One decision at a time: while it runs, the buttons of all rows are disabled, and the approve
  // button of the person concerned shows the spinner, even when declining.
  const disabled = decidingPid !== null;
  return requests?.map(({ pid, aura, kind }, index) => (
    <PersonRow
      detail={kind === "appeal" ? texts.appealLabel : null}
      key={pid}
      light={<PersonLight light={aura.palette} size={40} />}
      name={names[index]!}
    >
      <TonalButton
        compact
        contentStyle={styles.button}
        disabled={disabled}
        loading={decidingPid === pid}
        onPress={() => void decide(pid, true)}
      >
        {texts.approve}
      </TonalButton>
      <AppButton
        compact
        contentStyle={styles.button}
        disabled={disabled}
        onPress={() => void decide(pid, false)}
      >
        {texts.decline}
      </AppButton>
    </PersonRow>
  ));
}

const styles = StyleSheet.create({ button: { minHeight: 44, minWidth: 60 } });
