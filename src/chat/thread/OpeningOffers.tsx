/*
 * Chooses what to offer around the conversation from the moment, the restrictions and whether
 * there are lines yet. An empty thread gets the page's topics as rows and the full set of starter
 * chips; a thread with lines gets a short set, unless the last answer brings its own. During a
 * focus round or a break, a switch for the companion can follow. Each part reads its own signals,
 * and taps go back through the chat's actions.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { DueCardsChip } from "@/chat/cards/DueCardsChip";
import { useChat, useChatRule } from "@/chat/host/ChatContext";
import { isRestricted, momentOf } from "@/chat/host/chatRules";
import { Chip } from "@/chat/look/Chip";
import { QuietLink } from "@/chat/look/QuietLink";
import { wylaStarters } from "@/chat/offers/wylaStarters";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { Starters } from "./Starters";

const texts = appStrings.smartWyla;
/** Under a conversation, the due cards among them. */
const MOST_CHIPS = 2;

/**
 * Handed down from above, so the count and the record of its having been shown stay with the
 * owner; this code just calls markShown when the chip reports itself shown.
 */
export interface DueCards {
  due: number;
  markShown(): void;
}

interface Props {
  dueCards: DueCards;
  /** The last answer has chips of its own. */
  withoutChips: boolean;
}

/** What he offers when the chat has just been opened. */
export function OpeningOffers({ dueCards, withoutChips }: Props) {
  const { engine, thread, explain, startTask } = useChat();
  const isEmpty = useSignal(thread.state, (state) => state.lines.length === 0);
  const topics = useSignal(engine.state, (chat) => chat.page?.topics);
  const hasPrices = useSmartWyla((wyla) => wyla.pricing === "points");
  const moment = useChatRule(momentOf);
  // An intention of nothing but spaces counts as missing, so the link to write one is still
  // offered.
  const lacksIntention = useSignal(engine.round, (round) => round.intention.trim() === "");
  const restricted = useChatRule(isRestricted);
  // Topics may be absent when the chat has no page; the list is then empty and Starters draws
  // nothing.
  const rows = (topics ?? []).map(({ key, label }) => ({
    key,
    icon: "help-circle-outline",
    title: label,
    free: hasPrices,
    onPress: () => explain(key),
  }));
  return (
    <>
      {isEmpty && moment === "ready" && lacksIntention && !restricted ? (
        <View style={styles.row}>
          <QuietLink
            label={texts.starters.writeIntention.title}
            onPress={() => startTask("writeIntention")}
          />
        </View>
      ) : null}
      {isEmpty ? <Starters rows={rows} /> : null}
      {withoutChips || restricted ? null : <StarterChips dueCards={dueCards} showsAll={isEmpty} />}
      {moment === "focusRound" || moment === "break" ? <CompanionSwitch /> : null}
    </>
  );
}

function StarterChips({ dueCards: { due, markShown }, showsAll }: { dueCards: DueCards; showsAll: boolean }) {
  const { engine, sheet, chooseStarter } = useChat();
  const moment = useChatRule(momentOf);
  const companion = useSignal(engine.state, (chat) => chat.focusCompanion);
  const parkedCount = useSignal(engine.state, (chat) => chat.parked.length);
  const cardsEnabled = useSignal(sheet, (state) => state.cardsEnabled);
  // The starters depend on the moment and on what is possible now: whether the companion can
  // encourage, how many thoughts are parked, and whether cards are enabled.
  const all = wylaStarters(moment, {
    canEncourage: Boolean(companion?.encourage),
    parkedCount,
    cardsEnabled,
  });
  // Encouragement goes first, so the cut below does not drop it while there is room for a starter.
  // The others compare as 0 and keep their order, and the copy leaves the list from wylaStarters
  // as it was.
  const ordered = [...all].sort(
    (one, other) => Number(other.kind === "encourage") - Number(one.kind === "encourage"),
  );
  // The due cards chip takes one of the two places: with 3 due, slice(0, 1) leaves one starter,
  // and with none due, slice(0, 2) leaves two. An empty thread is not cut.
  const starters = showsAll ? ordered : ordered.slice(0, MOST_CHIPS - Number(due > 0));
  return (
    <View style={styles.row}>
      {due > 0 ? (
        <DueCardsChip
          count={due}
          onPress={() => engine.onOpenLink({ at: "cards-due", to: "cards", kind: "result" })}
          onShown={markShown}
        />
      ) : null}
      {starters.map((starter) => {
        // While the companion is speaking, the same chip gets a stop icon and label. The tap still
        // goes through chooseStarter with the same starter.
        const stops = starter.kind === "encourage" && companion?.speaking;
        return (
          <Chip
            icon={stops ? "stop" : starter.icon}
            key={starter.key}
            label={stops ? texts.stopEncouragement : texts.starters[starter.key].title}
            onPress={() => chooseStarter(starter)}
          />
        );
      })}
    </View>
  );
}

/** Only for a companion who also speaks unasked. */
function CompanionSwitch() {
  const { colors } = useTheme();
  const companion = useSignal(useChat().engine.state, (chat) => chat.focusCompanion);
  // Missing companions end here too, so the fields below can be read without a check.
  if (!companion?.automatic) return null;
  const { muted, setMuted } = companion;
  return (
    <View style={styles.row}>
      <AppText style={{ color: colors.onSurfaceVariant }} variant="bodySmall">
        {muted ? texts.companionOff : texts.companionOn}
      </AppText>
      <QuietLink
        label={muted ? texts.companionUnmute : texts.companionMute}
        onPress={() => setMuted(!muted)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: "center", columnGap: space.xs, flexDirection: "row-reverse", flexWrap: "wrap" },
});
