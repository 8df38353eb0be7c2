/*
 * Offers a room or a session for sharing, as a text with a link or as a picture. The exported
 * component decides only which card is on show and numbers the openings; the inner dialog holds
 * the state of a single showing. A harvest request is fetched first, and both ways of sharing stay
 * disabled until it has become a story. The picture also waits until the drawn card reports its
 * photograph, because the capture is taken from the mounted view behind `cardView`.
 */
import { useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { ActivityIndicator } from "react-native-paper";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import type { GlassDialogAction } from "@/core/dialogs/GlassDialogChoiceList";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { shareViewImage, STORY_IMAGE_SIZE } from "@/core/kit/shareViewImage";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { copyText } from "@/platform/clipboard";
import { useWindowSize } from "@/platform/view/window";
import { fetchRoomHarvest } from "./roomHarvest";
import { roomLink } from "./roomLink";
import { RoomLinkCopyRow } from "./RoomLinkCopyRow";
import { tellOfRooms } from "./roomNotice";
import { roomShareLayout, STORY_CARD } from "./roomShareLayout";
import { RoomStoryCard } from "./RoomStoryCard";
import { shareStoryText } from "./shareRoomText";
import { type StoryCard, storyCardLines } from "./storyCard";

const texts = focusRoomsStrings.invites;

/** A story, or the room whose harvest is to become one. */
export type StoryWish = StoryCard | { kind: "harvest-request"; code: string };

interface Props {
  /** Null hides the dialog. */
  card: StoryWish | null;
  /**
   * Where this gives no link, the copy row and the hint are left out. A room can still be shared
   * as text: an invitation or a harvest then carries the room's code.
   */
  shareBaseUrl: string | null;
  onDismiss(): void;
}

/** Shares a room or a session, as a link or as a picture. Every showing starts afresh. */
export function RoomShareCardDialog({ card, ...rest }: Props) {
  // Keeps the last card after the prop has become null, so that the dialog still has something to
  // draw while it closes.
  const [showing, setShowing] = useState({ card, isOpen: card !== null, number: 0 });
  // State is set during rendering, so React renders again at once with the new value. The
  // condition is false by then, which ends the loop. Opening a closed dialog takes `number` from 0
  // to 1; closing it leaves both the number and the card as they were.
  if ((card !== null) !== showing.isOpen) {
    setShowing({
      card: card ?? showing.card,
      isOpen: card !== null,
      number: showing.number + (card ? 1 : 0),
    });
  }
  const shown = card ?? showing.card;
  // A new number mounts a new dialog, which drops the last showing's error, switch, harvest and
  // ready flag. Closing keeps the number, so nothing is reset in view of the user.
  return shown ? <ShareDialog {...rest} card={shown} key={showing.number} visible={card !== null} /> : null;
}

/**
 * Passes a finished story straight through and fetches only for a request. Hooks must run for
 * every kind of card, so the others give a null code and the effect then does nothing.
 */
function useStory(card: StoryWish): StoryCard | "loading" | "failed" {
  const code = card.kind === "harvest-request" ? card.code : null;
  const [harvested, setHarvested] = useState<StoryCard | "loading" | "failed">("loading");
  useEffect(() => {
    if (!code) return;
    // A failed request and an unusable answer both arrive here as null, so no rejection needs
    // handling.
    void fetchRoomHarvest(code).then((harvest) =>
      setHarvested(harvest ? { kind: "harvest", code, harvest } : "failed"),
    );
  }, [code]);
  return card.kind === "harvest-request" ? harvested : card;
}

function ShareDialog({
  card,
  visible,
  shareBaseUrl,
  onDismiss,
}: Props & { card: StoryWish; visible: boolean }) {
  const found = useStory(card);
  // The two waiting states are strings, so whatever is not a string is a story that can be drawn.
  const story = typeof found === "string" ? null : found;
  const cardView = useRef<View>(null);
  const [isCardReady, setCardReady] = useState(false);
  const [isSharing, setSharing] = useState(false);
  const [hideIntention, setHideIntention] = useState(false);
  const [error, setError] = useState<string | null>(null);
  // A session has a code only if it took place in a room; the other kinds carry one themselves.
  const code = card.kind === "session" ? card.room?.code : card.code;
  const link = code ? roomLink(shareBaseUrl, code) : null;
  const hasToggle = card.kind === "session" && Boolean(card.intention?.trim());
  // The count has to match the actions listed below: link, picture and close with a code, or 3;
  // without one the link action is missing, which leaves 2. A wrong count would give the preview
  // too much or too little height.
  const { scale, stackedLink } = roomShareLayout({
    ...useWindowSize(),
    insets: useSafeAreaInsets(),
    hasLink: link !== null,
    hasToggle,
    actionCount: code ? 3 : 2,
  });

  // The dialog closes first, so the outcome goes to the room notice and not to this dialog's own
  // snackbar.
  function shareLink() {
    onDismiss();
    if (story) void shareStoryText(story, shareBaseUrl).then(tellOfRooms);
  }
  async function shareStory() {
    setSharing(true);
    setError(null);
    // So that it can be pasted beside the picture.
    if (link) await copyText(link);
    // Dismissal is handed over and not called here, since the card has to be mounted when it is
    // captured. A rejection becomes the snackbar's text, and the next line still runs to free the
    // buttons.
    await shareViewImage(cardView.current, texts.shareStory, STORY_IMAGE_SIZE, onDismiss).catch(() =>
      setError(texts.imageError),
    );
    setSharing(false);
  }

  // Enough for the link, which needs only the story's words. The picture asks for `isCardReady`
  // besides.
  const isIdle = story !== null && !isSharing;
  const linkAction: GlassDialogAction = {
    label: texts.shareLink,
    tone: "primary",
    disabled: !isIdle,
    onPress: shareLink,
  };
  return (
    <AppPortal>
      <GlassDialog
        actions={[
          ...(code ? [linkAction] : []),
          {
            label: texts.shareStory,
            accessibilityLabel: link ? `${texts.shareStory}. ${texts.storyHint}` : undefined,
            tone: code ? "choice" : "primary",
            disabled: !isIdle || !isCardReady,
            loading: isSharing,
            onPress: () => void shareStory(),
          },
          { label: texts.close, tone: "neutral", onPress: onDismiss },
        ]}
        description={found === "failed" ? texts.harvestError : link ? texts.storyHint : undefined}
        onDismiss={onDismiss}
        title={
          card.kind === "session"
            ? texts.sessionTitle
            : card.kind === "invite"
              ? texts.storyTitle
              : texts.harvestTitle
        }
        visible={visible}
      >
        <View style={styles.body}>
          {story ? (
            <RoomStoryCard
              cardRef={cardView}
              content={storyCardLines(story, hideIntention)}
              onReady={() => setCardReady(true)}
              scale={scale}
            />
          ) : (
            <View style={[styles.waiting, { height: STORY_CARD.height * scale }]}>
              {found === "loading" ? <ActivityIndicator /> : null}
            </View>
          )}
          {link ? (
            <RoomLinkCopyRow
              disabled={isSharing}
              onFailure={() => setError(texts.copyLinkError)}
              stacked={stackedLink}
              url={link}
            />
          ) : null}
          {hasToggle ? (
            <View style={styles.toggle}>
              <SettingsRow
                accessibilityHint={texts.hideIntentionHint}
                accessory="switch"
                checked={hideIntention}
                onPress={() => {
                  selectionFeedback();
                  setHideIntention(!hideIntention);
                }}
                title={texts.hideIntention}
              />
            </View>
          ) : null}
        </View>
      </GlassDialog>
      <AppSnackbar onDismiss={() => setError(null)} tone="error" visible={visible && error !== null}>
        {error}
      </AppSnackbar>
    </AppPortal>
  );
}

const styles = StyleSheet.create({
  body: { gap: 12 },
  waiting: { justifyContent: "center" },
  toggle: { marginHorizontal: -16, marginVertical: -4 },
});
