/*
 * Decides what to offer when a review sitting ends, and supplies the dialogs that show it. The
 * caller renders `element` and calls `afterSitting` with the ids of the reviewed cards. That
 * settles the batch, then tries the exam date, the reminder and the guide in this order and puts
 * the first that applies into `offer`. The dialogs read their visibility from that one state, so
 * two can never be open together.
 */
import { useEffect, useState } from "react";
import { useCardsStore } from "@/cards/CardsProvider";
import { cardCollection } from "@/cards/content/cardCollection";
import type { Deck } from "@/cards/content/types";
import { packShortTitle } from "@/cards/packs/examUnits";
import { FIRST_CARDS } from "@/cards/packs/packSaver";
import { markCardsGuideSeen, readCardsGuideSeen } from "@/cards/review/cardsGuideFlag";
import type { Cards } from "@/cards/store/cards";
import type { ExamHorizon } from "@/cards/subjects/examHorizon";
import { horizonOf } from "@/cards/subjects/horizonOf";
import { examSheetSubject, type Subject } from "@/cards/subjects/subjects";
import { chooseExamScope, markSheet } from "@/cards/subjects/tabState";
import { useCardsTab } from "@/cards/subjects/useTabState";
import type { useSubjects } from "@/cards/useSubjects";
import { returnToTab } from "@/core/kit/pageNavigation";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { CardsGuideDialog } from "@/study/authoring/CardsGuideDialog";
import { ExamDateSheet } from "@/study/authoring/ExamDateSheet";
import { failure, type Notice } from "@/study/kit/NoticeBar";
import { CardReminderDialog } from "@/study/settings/CardReminderDialog";

type Offer = { kind: "exam"; subject: Subject; firstPack: string } | { kind: "reminder" } | { kind: "guide" };

/** The decks that these cards are in, in the cards' order. */
export function decksOfCards({ cards, decks }: Cards, cardIds: readonly string[]): Deck[] {
  // The set keeps the order of first appearance: cards from decks B, A, B give [B, A]. An unknown
  // card yields an undefined id, which matches no deck and is dropped.
  const { byId } = cardCollection(cards);
  const deckIds = new Set(cardIds.map((id) => byId.get(id)?.deckId));
  return [...deckIds].flatMap((deckId) => decks.find(({ id }) => id === deckId) ?? []);
}

/**
 * All four must hold: the reminder is ready, the device supports it, it is not on yet, and its
 * offer has not been used.
 */
function mayOfferReminder({ reminder, reminderReady, reminderState }: Cards): boolean {
  return reminderReady && reminderState !== "unsupported" && !reminder.enabled && !reminder.offerUsed;
}

interface Options {
  subjects: ReturnType<typeof useSubjects>;
  horizon: ExamHorizon | null;
  fromReminder: boolean;
  onNotice: (notice: Notice) => void;
}

/** After a sitting at most one thing is offered: an exam date, the daily reminder, or the guide. */
export function useReviewOffers({ subjects, horizon, fromReminder, onNotice }: Options) {
  const store = useCardsStore();
  const { sheets } = useCardsTab();
  const [offer, setOffer] = useState<Offer | null>(null);
  // Null until the flag has been read. The guide is offered on an exact false, so a sitting that
  // ends before then does not show it.
  const [isGuideSeen, setGuideSeen] = useState<boolean | null>(null);
  useEffect(() => void readCardsGuideSeen().then(setGuideSeen), []);
  const reminderFailed = () => onNotice(failure(cardsStrings.reminder.failed));

  function afterSitting(reviewed: readonly string[]): void {
    // Read from the store at the time of the call, so the offers rest on the cards as they are
    // after the sitting.
    const cards = store.cards.get();
    // Not awaited: the offer appears without waiting for it, and a failure shows as a notice.
    cards.completeReviewBatch().catch(reminderFailed);
    const decks = decksOfCards(cards, reviewed);
    const deckIds = decks.map(({ id }) => id);
    // A sitting opened from the reminder skips the exam date but may still lead to the other two
    // offers.
    const subject = fromReminder
      ? null
      : examSheetSubject(subjects.view, deckIds, reviewed.length, sheets, FIRST_CARDS);
    if (subject) {
      // Marked when the sheet is offered, not when it is answered, so closing it without a date
      // counts too.
      markSheet(subject.id);
      // The short title of a pack names the whole exam, and the date is kept for one subject of it.
      const isPartOfExam = subject.sectionId !== null && subject.id !== subject.sectionId;
      // The pack's short title is used if the subject has no section or is its own section. A
      // subject inside a section, or a first deck without a pack, shows the subject's title
      // instead.
      const firstPack = decks[0]?.pack && !isPartOfExam ? packShortTitle(decks[0]) : subject.title;
      setOffer({ kind: "exam", subject, firstPack });
    } else if (mayOfferReminder(cards)) {
      setOffer({ kind: "reminder" });
      cards.dismissReminderOffer().catch(reminderFailed);
    } else if (isGuideSeen === false) {
      // Set before the write is finished, so another sitting in this mount does not offer the
      // guide again.
      setGuideSeen(true);
      setOffer({ kind: "guide" });
      void markCardsGuideSeen();
    }
  }

  const exam = offer?.kind === "exam" ? offer : null;
  const close = () => setOffer(null);

  // `exam` belongs to the render that made this function, so its subject is still at hand after
  // `close` has cleared the offer. Saving a date is a separate callback; the scope is chosen on
  // closing either way.
  function closeSheet(): void {
    close();
    if (exam) chooseExamScope(exam.subject.id);
    if (store.cards.get().settings.tabEnabled) returnToTab("/cards");
  }

  const element = (
    <>
      <ExamDateSheet
        visible={exam !== null}
        subject={exam?.subject ?? null}
        firstPack={exam?.firstPack}
        horizon={horizonOf(horizon, exam?.subject.id)}
        onSaveDate={(subject, day) => subjects.setSubjectDate(subject.id, day)}
        onClose={closeSheet}
      />
      <CardReminderDialog offer visible={offer?.kind === "reminder"} onDismiss={close} />
      <CardsGuideDialog first visible={offer?.kind === "guide"} onDismiss={close} />
    </>
  );
  return { afterSitting, element };
}
