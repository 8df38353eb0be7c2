/*
 * Shows what a plan left under a line: a proposal to accept or decline, suggestions that open a
 * page, or receipts that can be undone. The stored link is first brought up to the current day and
 * then split into rows, each with its own target. Decisions and undos share one lock, so a single
 * one runs at a time within this component, while opening a page goes past it.
 */
import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import type { WylaPlace } from "@/chat/commands/wylaPlaces";
import { useChat, useChatRule } from "@/chat/host/ChatContext";
import { isRestricted } from "@/chat/host/chatRules";
import { ActionReceipt } from "@/chat/messages/ActionReceipt";
import { ChoiceCard } from "@/chat/messages/ChoiceCard";
import { ResultCard } from "@/chat/messages/ResultCard";
import { linkShown } from "@/chat/offers/linkPlaces";
import type { WylaLink } from "@/chat/workflow/chatCards";
import { space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { startOfDay } from "@/core/time/days";
import { useToday } from "@/core/time/useToday";
import { currentLink, linkRows } from "./linkRows";

const texts = appStrings.smartWyla;

/**
 * The Record type demands an icon for each place, so a place added to WylaPlace without one fails
 * the type check.
 */
const PLACE_ICONS: Record<WylaPlace, string> = {
  account: "account-outline",
  timer: "timer-outline",
  planning: "calendar-check-outline",
  habits: "sprout-outline",
  library: "bookshelf",
  meditations: "meditation",
  settings: "cog-outline",
  stats: "chart-line",
  readiness: "head-heart-outline",
  breathing: "weather-windy",
  recall: "brain",
  vault: "lightbulb-outline",
  visual: "eye-outline",
  disconnect: "cellphone-off",
  quick: "lightning-bolt-outline",
  protection: "shield-outline",
  atmosphere: "image-filter-hdr",
  cardPacks: "package-variant-closed",
  prayerReminders: "mosque",
  cards: "cards-outline",
  cardDrafts: "cards-outline",
};

const PROPOSAL_OPTIONS = [
  { key: "add", label: texts.addProposal },
  { key: "decline", label: texts.declineProposal },
];

/** The link under that line, as it is to be shown on this page. */
export function useLinkAt(at: string): WylaLink | null {
  const { engine } = useChat();
  // Undefined when no link has this id; callers also pass an empty id when they have no line, so
  // the hook can run on each render.
  const link = useSignal(engine.state, ({ links }) => links.find((other) => other.at === at));
  const page = useSignal(engine.state, (chat) => chat.page?.page);
  return linkShown(link, { page });
}

/** What a plan has left in the conversation: a proposal, a page to open, or receipts. */
export function LinkCards({ link: stored }: { link: WylaLink }) {
  const { engine, thread, scroll } = useChat();
  const mayOpen = !useChatRule(isRestricted);
  const [running, runAlone] = useOneAtATime();
  // Uses the start of the day from useToday, so the link is worked out again when that day
  // changes.
  const link = currentLink(stored, startOfDay(useToday()));

  if (link.kind === "proposal" && link.proposal) {
    const decide = (key: string) => {
      // Whether the proposal is last is asked before the decision is sent, since the answer may
      // add lines below it.
      if (thread.lastLine() === link.at) scroll.toEnd();
      return (key === "add" ? engine.onAcceptProposal : engine.onDeclineProposal)(link.at);
    };
    return (
      <ChoiceCard
        detail={link.proposal.when || undefined}
        disabled={running !== null}
        kicker={texts.suggested}
        onChoose={(key) => runAlone(0, () => decide(key))}
        options={PROPOSAL_OPTIONS}
        question={link.proposal.title || (link.to ? texts.places[link.to] : "")}
      />
    );
  }
  return (
    <View style={styles.cards}>
      {linkRows(link).map(({ to, date, kicker, title, meta, lines, undoable, undone, openLabel }, index) => {
        const label = mayOpen ? openLabel : null;
        // The row's own target and date override those of the link, so each row of a link with
        // several opens its own page.
        const open = () => engine.onOpenLink({ ...link, to, date });
        return link.kind === "suggestion" ? (
          <ResultCard
            action={label}
            icon={to ? PLACE_ICONS[to] : "check"}
            key={index}
            kicker={kicker}
            meta={meta}
            onOpen={open}
            title={title}
          />
        ) : (
          <ActionReceipt
            busy={running === index}
            detail={meta || undefined}
            key={index}
            line={title ? `${kicker} «${title}»` : kicker}
            lines={lines}
            onUndo={undoable ? () => runAlone(index, () => engine.onUndoCard(link.at, index)) : undefined}
            onView={label ? open : undefined}
            undone={undone}
            viewLabel={label ?? undefined}
          />
        );
      })}
    </View>
  );
}

/** Which card's action is running. A second tap does nothing, even before the first has been drawn. */
function useOneAtATime() {
  // Holds the index of the running row, and null when idle. Index 0 is a real row and also serves
  // the proposal, so compare with null and do not test for truth.
  const [running, setRunning] = useState<number | null>(null);
  // The lock itself. The state above is there for drawing and changes only with the next render.
  const isRunning = useRef(false);
  function runAlone(index: number, work: () => Promise<boolean>) {
    if (isRunning.current) return;
    isRunning.current = true;
    setRunning(index);
    // Either boolean releases the lock. The release hangs on the promise resolving, so work has to
    // report failure as false rather than by rejecting.
    void work().then(() => {
      isRunning.current = false;
      setRunning(null);
    });
  }
  return [running, runAlone] as const;
}

const styles = StyleSheet.create({ cards: { gap: space.xs } });
